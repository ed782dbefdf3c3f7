/*
 * Describes how an order can be paid and by whom. PayIds are the ways of payment offered for an
 * order, of which the chosen one's pay_id and pay_type go to savePaymentWithCartId. PaymentVendor
 * stands for an online payment service and turns its key and availability into a picture and a
 * line of text.
 */
#pragma once

#include "app/ZQ50UI/Options/OptionGroup.h"
#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

// A way to pay for an order: online, on delivery …
class PayIds : public ZQModel, public ZQCheckableTableViewCellViewModel {
    Q_OBJECT
    OPTION_ITEM
    FIELD(QString, name)
    FIELD(qint64, pay_id)
    FIELD(qint64, pay_type)
};

// Its entries can be ticked as options.
class GetPaymentOptionsRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<PayIds>>, payIds, "data.payIds?")
};

// Who takes a payment online.
class PaymentVendor : public ZQModel {
    Q_OBJECT
    FIELD(quint64, key)
    FIELD(QString, value)
    JSON_FIELD(bool, available, "-")
    Q_PROPERTY(QString image READ image)
    Q_PROPERTY(QString status READ status)
public:
    // The values are compared with the key in the answer, so they must match the server's numbers.
    enum Key : quint64 { Alipay = 1004, WeChatPay = 1005 };

    // Both depend on available, so set it before they are read.
    QString image() const; // both null for one that is unknown
    QString status() const;
};

class GetPaymentPatternRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<PaymentVendor>>, paymentPatten, "data.paymentPatten")
};

namespace ZQ50API {
AsyncTask<Ref<GetPaymentOptionsRequest>> getPaymentOptionsWithShipType(qint64 shipType,
                                                                       const QString& orderSequenceId);
AsyncTask<> savePaymentWithCartId(const QString& cartId, qint64 shipType, qint64 payId, qint64 payType,
                                  const QString& orderSequenceId);
// The answer lists the vendors.
AsyncTask<Ref<GetPaymentPatternRequest>> getPaymentPattern();
AsyncTask<> recordOrder(const QString& orderId); // tells that it is complete
}
