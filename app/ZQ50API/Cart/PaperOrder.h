/*
 * Describes a placed paper order, its parcel's progress and the calls on them. The detail record
 * is both a parsed answer and a PayableOrderExt, so it can be handed to payment code without
 * conversion. Its overrides mostly pass on fields, and the state is derived from the server's code
 * on each read.
 */
#pragma once

#include "app/ZQ50API/Cart/BoughtBooks.h"
#include "app/ZQ50API/Cart/PayableOrder.h"

// One order of paper books, once it has been placed. Amounts are yuan.

class PaperBookOrder : public OrderItemList {
    Q_OBJECT
    FIELD(qint64, isPreSale)
};

// The amounts come partly as numbers and partly as texts. A text that isn't a number, an empty one
// included, turns into 0 when an override converts it.
class PaperBookDetailOrderList : public ZQModel, public PayableOrderExt {
    Q_OBJECT
    FIELD(bool, succ)
    FIELD(double, couponAmount)
    FIELD(QString, couponApplyId) // empty: a gift card has paid that
    FIELD(QString, pointDeductionAmount)
    FIELD(QString, custId)
    FIELD(qint64, errorCode)
    FIELD(QString, expectedDeliveryTimePromise)
    FIELD(QString, orderCancelDate) // unless it is paid by then
    FIELD(QString, orderCreationDate)
    FIELD(QString, orderId)
    FIELD(QString, orderStatus)     // in the server's words
    FIELD(QString, orderStatusCode) // a State
    FIELD(QString, payId)
    FIELD(QString, payTypename)
    FIELD(QString, payableAmountOrder) // online
    FIELD(double, payableAmount)
    JSON_FIELD(QString, presentBellStr, "presentBell")
    FIELD(double, productTotal)
    JSON_FIELD(QList<Ref<PaperBookOrder>>, paperBookOrders, "products")
    FIELD(QString, receiverAddress)
    FIELD(QString, receiverMobilePhone)
    FIELD(QString, receiverTel)
    FIELD(QString, receiverName)
    FIELD(QString, sendCompany)
    FIELD(double, shippingFee)
    JSON_FIELD(QString, orderTypeText, "orderType")
    FIELD(QString, sendOrderDesc)
    FIELD(QString, paidAmount)
    FIELD(qint64, statusCode)
public:
    // The values rise with the order's progress, and isPaid depends on that. A new state must keep
    // its place in the sequence.
    enum State {
        Cancelled = -100,
        Placed = 0,
        Packing = 100,
        Packed = 200,
        Shipped = 300,
        Arriving = 400,
        Delivered = 1000,
        Closed = 1100
    };
    // An empty or unreadable code becomes 0, which is Placed. A number without a name here is kept
    // as it is.
    State state() const { return State(orderStatusCode.toInt()); }
    bool awaitsPayment() const;
    // A range, not a list: a code of 350, between Shipped and Arriving, counts as paid, while
    // Closed at 1100 does not.
    bool isPaid() const { return state() >= Packing && state() <= Delivered; } // or will be on delivery

    QString orderID() const override { return orderId; }
    QString orderName() const override { return orderId; }
    bool isMultiOrder() const override { return false; }
    bool isMultiPackage() const override { return false; }
    bool isPaperBook() const override { return true; }
    double amount() const override { return payableAmountOrder.toDouble(); }
    // The whole amount is charged online; nothing is split off.
    double onlineAmount() const override { return amount(); }
    // Uses the server's text, not the converted number, so its decimals survive: order 7 with
    // "35.50" gives "7,35.50".
    QString orderInfo() const override { return orderId + ',' + payableAmountOrder; }
    QString payMethod() const override { return payTypename; }
    QString amountText() const override;
    // Zero marks paper books, as the interface has it.
    qint64 orderType() const override { return 0; }
    QString deliverVendor() const override { return sendOrderDesc; }
    qint64 presentBell() const override { return presentBellStr.toLongLong(); }
    // The single entry is this record itself. The pointer is valid only as long as the record
    // lives, and a caller must not delete it.
    QList<const PayableOrder*> subOrders() const override { return {this}; }
};

class PaperBookDetailOrderRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<PaperBookDetailOrderList>, resultObject, "data.result")
};

// One step of a parcel's way.
class PaperBookLogisticsModel : public ZQModel {
    Q_OBJECT
    FIELD(QString, info) // what happened
    FIELD(QString, location)
    FIELD(QString, name)
    FIELD(QString, time)
};

class PaperBookLogisticsRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<PaperBookLogisticsModel>>, paperBookLogisticsList,
               "data.result?") // the latest first
};

// Expects the form "2020-01-31 08:05:00", with a 24-hour clock.
QDateTime orderTimeIn(const QString& text); // as the server writes an order's times

namespace ZQ50API {
AsyncTask<Ref<PaperBookDetailOrderRequest>> loadPaperOrderDetailWithOrderId(const QString& orderId);
AsyncTask<Ref<PaperBookLogisticsRequest>> loadOrderLogisticsInfoWithOrderId(const QString& orderId);
AsyncTask<> cancelOrderWithOrderId(const QString& orderId);
}
