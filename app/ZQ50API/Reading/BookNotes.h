#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

// The user's notes as the cloud has them. Times are in seconds since 1970.

class NotedBook : public ZQModel {
    Q_OBJECT
    FIELD(QString, productId)
    FIELD(QString, bookTitle)
    FIELD(QString, bookAuthor)
    FIELD(QString, bookCoverPic)
    FIELD(QString, imgUrl)
    FIELD(QString, custId)
    FIELD(qint64, modifyTime)
};

// A book that has notes.
class BookNoteListModel : public NotedBook {
    Q_OBJECT
    FIELD(qint64, count)
    JSON_FIELD(QString, channelOwner, "?")
};

// A note, or an underline.
class BookNoteDetailModel : public NotedBook {
    Q_OBJECT
    FIELD(qint64, chaptersIndex)
    FIELD(qint64, characterStartIndex)
    FIELD(qint64, characterEndIndex)
    FIELD(QString, callOutInfo)        // what is marked
    JSON_FIELD(QString, noteInfo, "?") // empty for an underline
    FIELD(qint64, clientOperateTime)
    FIELD(qint64, status)
};

class BookNoteListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(qint64, bookNo, "data.bookNo")
    JSON_FIELD(QList<Ref<BookNoteListModel>>, bookNoteList, "data.bookNoteInfoList")
    JSON_FIELD(qint64, versionTime, "data.versionTime")
};

class BookNoteCountRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(qint64, bookNoteInfoNo, "data.bookNoteInfoNo")
};

class GetPersonalBookNoteInfoRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<BookNoteDetailModel>>, bookNoteInfo, "data.bookNoteInfo")
    JSON_FIELD(qint64, count, "data.count")
    JSON_FIELD(qint64, versionTime, "data.versionTime")
};

// Pages count from 1.
namespace ZQ50API {
AsyncTask<Ref<BookNoteListRequest>> loadGetPersonalBookNoteInfoListWithPageNo(int pageNo, int pageSize);
AsyncTask<Ref<BookNoteCountRequest>> fetchNoteTotalCount();
AsyncTask<Ref<GetPersonalBookNoteInfoRequest>>
loadGetPersonalBookNoteInfoWithVersionTime(qint64 versionTime, const QString& productId, int pageNo,
                                           int pageSize);
// The two lists are JSON, of marks as they go to the cloud.
AsyncTask<Ref<ZQ50Request>> deletePersonalBookNoteInfoWithProductId(const QString& productId,
                                                                    const QString& markInfo,
                                                                    const QString& noteInfo,
                                                                    qint64 versionTime);
}
