#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

// A collected book.
class StoreUpModel_Book : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, bookName, "?")
    JSON_FIELD(QString, authorName, "?")
    JSON_FIELD(QString, coverPic, "?")
    JSON_FIELD(QString, editorRecommend, "?")
    JSON_FIELD(QString, productId, "?")
    JSON_FIELD(QString, saleId, "?")
    JSON_FIELD(bool, ebook, "?")
    JSON_FIELD(QString, price, "?")
    JSON_FIELD(QString, publisher, "?")
    JSON_FIELD(quint64, mediaType, "?")
    JSON_FIELD(quint64, storeDateLong, "?") // in milliseconds since 1970; the cursor of the next page
    // Set by the list that shows it.
    JSON_FIELD(QString, selfType, "?")
    JSON_FIELD(bool, isStoreUp, "?")
    JSON_FIELD(QString, custImgUrl, "?")
    JSON_FIELD(QString, channelOwner, "?")
};

class StoreUpModel_BookRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(bool, hasNext, "data.hasNext")
    JSON_FIELD(quint64, totalCount, "data.totalCount")
    JSON_FIELD(QList<Ref<StoreUpModel_Book>>, storeUpList, "data.storeUpList")
};

namespace ZQ50API {
// The books that the user has collected (selfType "0"), or that somebody else has ("1").
AsyncTask<Ref<StoreUpModel_BookRequest>> fetchStoreUpBookListWithSelfType(const QString& selfType,
                                                                          const QString& pubId,
                                                                          const QString& storeDateLong,
                                                                          int pageSize);
}
