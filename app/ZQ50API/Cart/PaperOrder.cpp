/*
 * Tells whether a placed order still waits for money, and loads, tracks and cancels orders by
 * their id. Only the cancelling changes something, and only it passes through withRequestId.
 */
#include "app/ZQ50API/Cart/PaperOrder.h"

#include "app/ZQFramework/Category/NSDate/Formatter.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "app/ZQFramework/Network/RequestIds.h"
#include "app/ZQFramework/Network/ZQAPI.h"

bool PaperBookDetailOrderList::awaitsPayment() const {
    // Compares whole cents, so "19.9" and "19.90" are equal and rounding noise doesn't count. An
    // empty paidAmount reads as 0.
    return state() == Placed && payTypename == "网上支付" &&
           qRound64(amount() * 100) != qRound64(paidAmount.toDouble() * 100);
}

// Shows payableAmount, not the online amount that amount() returns.
QString PaperBookDetailOrderList::amountText() const { return ZQ50Formater::yuanText(payableAmount); }

QDateTime orderTimeIn(const QString& text) { return NSDate::dateWithString(text, "yyyy-MM-dd HH:mm:ss"); }

AsyncTask<Ref<PaperBookDetailOrderRequest>> ZQ50API::loadPaperOrderDetailWithOrderId(const QString& orderId) {
    return ZQAPI::get<PaperBookDetailOrderRequest>("getOrderDetailV2", {{"orderId", orderId}});
}

AsyncTask<Ref<PaperBookLogisticsRequest>> ZQ50API::loadOrderLogisticsInfoWithOrderId(const QString& orderId) {
    return ZQAPI::get<PaperBookLogisticsRequest>("getOrderExpress", {{"orderId", orderId}});
}

AsyncTask<> ZQ50API::cancelOrderWithOrderId(const QString& orderId) {
    return ZQAPI::get<ZQ50Request>("cancelOrder", withRequestId({{"orderId", orderId}})).withoutValue();
}

#include "moc_PaperOrder.cpp"
