#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"

// One priced edition of a sale.
class MediaList : public ZQModel {
    Q_OBJECT
    FIELD(QString, mediaId)
    FIELD(QString, productId)
    FIELD(QString, saleId)
    FIELD(QString, title)
    FIELD(QString, authorPenname)
    FIELD(QString, publisher)
    FIELD(quint64, publishDate)
    FIELD(QString, isbn)
    FIELD(QString, coverPic)
    FIELD(QString, descs)
    FIELD(QString, content)
    FIELD(QString, recommandWords)
    FIELD(QString, paperWordCnt)
    FIELD(qint64, mediaType)
    FIELD(double, price)               // fen for an e-book, yuan for a paper book, else bells
    JSON_FIELD(qint64, priceUnit, "?") // bells for a thousand characters, or for an episode
    FIELD(qint64, isFull)              // it is sold whole
    FIELD(QString, promotionId)
    FIELD(double, salePrice)
    FIELD(double, lowestPrice)
    FIELD(qint64, originalPrice)
    FIELD(qint64, score)
    FIELD(qint64, bookReviewCount)
    FIELD(qint64, displayStatus)
    FIELD(qint64, hasEbook)
    FIELD(qint64, isAuthorized)
    FIELD(qint64, isStore)
    FIELD(qint64, isSupportCod)
    FIELD(qint64, supportSevenDays)
    FIELD(qint64, stockQuantity)
    FIELD(qint64, stockStatus)
public:
    bool isGivenAway() const { return promotionId.toInt() == 3; }
};

class SaleList : public ZQModel {
    Q_OBJECT
    FIELD(QString, saleId)
    FIELD(QList<Ref<MediaList>>, mediaList)
    FIELD(qint64, type)
    FIELD(qint64, price)
    FIELD(qint64, isStore)
    FIELD(qint64, isSupportFullBuy)
};

class GetMediaPriceRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<SaleList>>, saleList, "data.saleList")
};
