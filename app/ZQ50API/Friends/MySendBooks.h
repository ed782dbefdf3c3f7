#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// A book that the user gave or was given.
class ZQGiftBookItem : public ZQModel {
    Q_OBJECT
    FIELD(QString, title)
    JSON_FIELD(QString, authorName, "?")
    JSON_FIELD(QString, coverPic, "?")
    JSON_FIELD(QString, desc, "?")
    FIELD(double, getDate) // in milliseconds since 1970
    FIELD(quint64, status)
    JSON_FIELD(QString, nickName, "?") // of the other side
    JSON_FIELD(QString, custImg, "?")
    FIELD(QString, saleId)
    FIELD(QString, mediaId)
    FIELD(quint64, mediaType)
};

class ZQMySendBooksRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(quint64, amount, "data.amount") // on all pages
    JSON_FIELD(QString, custImg, "data.custImg?")
    JSON_FIELD(QString, nickname, "data.nickname?")
    JSON_FIELD(QList<Ref<ZQGiftBookItem>>, saleList, "data.saleList?")
};

namespace ZQ50API {
// The rows count from 1.
AsyncTask<Ref<ZQMySendBooksRequest>> loadMySentBooks(quint64 start, quint64 pageSize);
AsyncTask<Ref<ZQMySendBooksRequest>> loadMyReceivedBooks(quint64 start, quint64 pageSize);
}
