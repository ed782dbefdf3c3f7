#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// A book that the user has taken from the monthly channel.
class MonthlyPaymentMediaList : public ZQModel {
    Q_OBJECT
    FIELD(qint64, authStatus)
    FIELD(QString, authorPenname)
    FIELD(QString, categoryIds)
    FIELD(QString, categorys)
    FIELD(QString, channelId)
    FIELD(QString, channelName)
    FIELD(QString, coverPic)
    FIELD(QString, descs)
    FIELD(quint64, downloadTime)
    FIELD(qint64, fileSize)
    FIELD(qint64, freeFileSize)
    FIELD(QString, id)
    FIELD(qint64, isStore)
    FIELD(qint64, isSupportDevice)
    FIELD(QString, mediaId)
    FIELD(qint64, mediaType)
    FIELD(quint64, monthlyEndTime) // of the right to it, in milliseconds since 1970
    FIELD(qint64, shelfStatus)
    FIELD(QString, subTitle)
    FIELD(QString, title)
    FIELD(qint64, wordCnt)
};

class MonthlyPaymentBorrowedBookRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(qint64, hasNextPage, "data.hasNextPage")
    JSON_FIELD(QList<Ref<MonthlyPaymentMediaList>>, mediaList, "data.mediaList")
};

class ChannelHallIdRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, channelHallId, "data.channelHallId?")
};

namespace ZQ50API {
using MonthlyBooks = Ref<MonthlyPaymentBorrowedBookRequest>;

AsyncTask<MonthlyBooks> loadGetUserChannelBookListWithProductIds(const QString& productIds); // null: all
AsyncTask<QString> loadGetUserChannelBookListJSON(); // whatever its status
// Takes the text as an answer that has just come, with its time. Has ended already.
AsyncTask<MonthlyBooks> loadGetUserChannelBookListWithJSONData(const QByteArray& data);
AsyncTask<Ref<ZQ50Request>> returnChannelBookWithProductId(const QString& productId, const QString& cId);
AsyncTask<Ref<ChannelHallIdRequest>> getChannelHallId();
}
