#pragma once

#include "app/ZQ50API/StoreUp.h"

// Something in a collection.
class StoreUpItem : public ZQModel {
    Q_OBJECT
    Q_PROPERTY(bool isStoreUp READ isStoreUp)
    FIELD(quint64, storeDateLong) // in milliseconds since 1970; the cursor of the next page

    // Set by the list that shows it. The picture and the channel are of the user whose collection it is.
    JSON_FIELD(QString, selfType, "?")
    JSON_FIELD(QString, custImgUrl, "?")
    JSON_FIELD(QString, channelOwner, "?")
    JSON_FIELD(Ref<Deeds>, deeds, "-")

public:
    bool isStoreUp() const { return deeds && deeds->isStoreUp(); }

    // By which it is collected.
    virtual QString storeUpType() const = 0;
    virtual QString targetId() const = 0;
};

class StoreUpModel_Book : public StoreUpItem {
    Q_OBJECT
    Q_CLASSINFO("storeDateLong", "?")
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

public:
    QString storeUpType() const override { return StoreUpType::media; }
    QString targetId() const override { return productId.isEmpty() ? saleId : productId; }
};

class StoreUpModel_BookRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(bool, hasNext, "data.hasNext")
    JSON_FIELD(quint64, totalCount, "data.totalCount")
    JSON_FIELD(QList<Ref<StoreUpModel_Book>>, storeUpList, "data.storeUpList")
};

namespace ZQ50API {
QVariantMap storeUpListFields(const QString& selfType, const QString& type, const QString& pubId,
                              const QString& storeDateLong, int pageSize);

// The books that the user has collected, or that somebody else has: see SelfType.
AsyncTask<Ref<StoreUpModel_BookRequest>> fetchStoreUpBookListWithSelfType(const QString& selfType,
                                                                          const QString& pubId,
                                                                          const QString& storeDateLong,
                                                                          int pageSize);
}
