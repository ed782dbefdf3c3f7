/*
 * Describes two paged lists of channels, one for the user and one for somebody else. To go on, the
 * caller takes the cursor from the last record of a page and hands it to the function that filled
 * that list. The cursors are not interchangeable: the first list goes by subId, the second by
 * createDate.
 */
#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// A channel that the user runs or follows.
class MyChannelModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(qint64, channelId, "?")
    FIELD(QString, createDate)
    JSON_FIELD(QString, brief, "description")
    FIELD(QString, icon)
    FIELD(qint64, shelfStatus)
    FIELD(QString, title)
    FIELD(QString, subId) // the cursor
    FIELD(bool, isMine)
};

class MyChannelInfoRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<MyChannelModel>>, channelList, "data.channelList")
    JSON_FIELD(qint64, count, "data.count")
    JSON_FIELD(QString, total, "data.total")
};

// The same of somebody else.
class PersonalChannelListModel : public ZQModel {
    Q_OBJECT
    FIELD(QString, channelId)
    FIELD(quint64, createDate) // the cursor
    JSON_FIELD(QString, brief, "description")
    JSON_FIELD(QString, imageURL, "icon")
    FIELD(qint64, shelfStatus)
    FIELD(QString, title)
    FIELD(bool, isMine)
};

// Its records hold createDate as a number, so it must be made a string before it goes back as the
// cursor. The total is a number here, but a string in MyChannelInfoRequest.
class PersonalChannelListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<PersonalChannelListModel>>, channelList, "data.channelList")
    JSON_FIELD(qint64, count, "data.count")
    JSON_FIELD(qint64, total, "data.total")
};

// An empty cursor asks for the first page.
namespace ZQ50API {
inline constexpr int channelsPerPage = 20;

AsyncTask<Ref<MyChannelInfoRequest>> loadMyChannelWithSubId(const QString& subId);
AsyncTask<Ref<PersonalChannelListRequest>> fetchChannelListWithCreateDate(const QString& createDate,
                                                                          const QString& userPubId);
}
