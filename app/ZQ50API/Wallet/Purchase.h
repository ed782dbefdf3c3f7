#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// The two parts of what is payable, in bells.
class PromotionPriceModel : public ZQModel {
    Q_OBJECT
    FIELD(qint64, promotionProductPrice) // for the books of a promotion: gold bells only
    FIELD(qint64, generalProductPrice)   // for the others
};

// What e-books cost now, in bells.
class EbookOrderFlowV2Request : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(qint64, totalPrice, "data.totalPrice") // without any promotion
    JSON_FIELD(qint64, payable, "data.payable")
    JSON_FIELD(Ref<PromotionPriceModel>, promotionPrices, "data.promotionPrices")
    JSON_FIELD(qint64, promotionSwitch, "data.promotionSwitch")
    Q_PROPERTY(qint64 hasPromotionPrice READ hasPromotionPrice)
public:
    qint64 hasPromotionPrice() const { return totalPrice != payable; }
    bool offersTwoPrices() const { return promotionSwitch && hasPromotionPrice(); }
};

// The answer to a payment with bells.
class PurchaseRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(qint64, totalPrice, "data.totalPrice") // what was paid
    JSON_FIELD(QStringList, productIds, "data.productIds?")
    // Of a loan, in milliseconds.
    JSON_FIELD(qint64, createDate, "data.createDate?")
    JSON_FIELD(qint64, borrowDuration, "data.borrowDuration?")
    Q_PROPERTY(QString totalCost READ totalCost)
public:
    QString totalCost() const { return QString::number(totalPrice); }
};

namespace ZQ50API {
AsyncTask<Ref<EbookOrderFlowV2Request>> getEbookOrderFlowV2(const QStringList& productIds);
// The server refuses any other price than the one that the user has agreed to.
// One chapter, those in the further parameter "chapterIds", or else the whole serial.
AsyncTask<Ref<ZQ50Request>> buyMedia(const QString& saleId, const QString& mediaId, const QString& cId,
                                     quint64 price, const QVariantMap& buryPointDict);
AsyncTask<Ref<ZQ50Request>> buyReadPlan(qint64 planId, qint64 price);
}
