#pragma once

#include "app/ZQ50API/Wallet/Account.h"
#include "app/ZQ50API/Wallet/Purchase.h"

class BorrowEbookRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(quint64, createDate, "data.createDate") // when the loan starts, in milliseconds since 1970
};

// More days for a loan, and what they cost.
class BorrowRenewOption : public ZQModel {
    Q_OBJECT
    FIELD(QString, ruleId)
    FIELD(qint64, dayNum)
    FIELD(double, price) // in bells
    FIELD(double, priceFactor)
    FIELD(double, priceRatio)
    FIELD(qint64, status)
    JSON_FIELD(QString, operatorName, "operator")
    FIELD(QString, creationDate)
    JSON_FIELD(QString, updateDate, "?")
public:
    QString borrowDuration() const { return QString("续借%1天").arg(dayNum); }
    QString cost() const { return QString("%1铃铛").arg(qint64(price)); }
};

// The ways to renew a loan, beside the prices of the book itself.
class GetBorrowRenewOptionsRequest : public EbookOrderFlowV2Request {
    Q_OBJECT
    JSON_FIELD(Ref<Account>, account, "data.account")
    JSON_FIELD(qint64, price, "data.iosPrice")
    JSON_FIELD(QString, key, "data.key") // goes back with the renewal
    JSON_FIELD(QList<Ref<BorrowRenewOption>>, options, "data.rules")
    JSON_FIELD(qint64, isExistPromotion, "data.isExistPromotion")
};

namespace ZQ50API {
AsyncTask<Ref<BorrowEbookRequest>> borrowEbookWithMedia(const QString& mediaId);
AsyncTask<Ref<GetBorrowRenewOptionsRequest>> getBorrowRenewOptionsWithMedia(const QString& mediaId);
}
