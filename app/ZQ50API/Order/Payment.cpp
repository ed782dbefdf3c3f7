/*
 * Chooses the picture and text for each payment vendor and sends the payment requests. Options are
 * fetched for a way of shipping and one order, a choice is saved, and a finished order is
 * reported. The last two return no value, only a task that ends.
 */
#include "app/ZQ50API/Order/Payment.h"

#include "app/ZQ50API/CacheKeys.h"
#include "app/ZQFramework/Network/AskTwice.h"

QString PaymentVendor::image() const {
    if (key == Alipay) return available ? "pay_alipay" : "pay_alipaygrey";
    if (key == WeChatPay) return available ? "pay_wechat" : "pay_wechatgrey";
    return {};
}

QString PaymentVendor::status() const {
    // Unknown vendors must be sorted out first, or an unavailable one would be told to install a
    // client.
    if (key != Alipay && key != WeChatPay) return {};
    if (!available) return "需要安装客户端";
    return key == Alipay ? "支付宝钱包支付" : "微信支付";
}

AsyncTask<Ref<GetPaymentOptionsRequest>>
ZQ50API::getPaymentOptionsWithShipType(qint64 shipType, const QString& orderSequenceId) {
    // The request is wrapped in a function so that it can be made anew. It captures copies,
    // because the references passed in may be gone by the time it runs.
    return askTwice([=] {
        return ZQAPI::get<GetPaymentOptionsRequest>(
            "getPaymentOptions", {{"shipType", shipType}, {"orderSequenceId", orderSequenceId}},
            QString("getPaymentOptions-%1-%2").arg(shipType).arg(orderSequenceId));
    });
}

AsyncTask<> ZQ50API::savePaymentWithCartId(const QString& cartId, qint64 shipType, qint64 payId,
                                           qint64 payType, const QString& orderSequenceId) {
    const QVariantMap parameters{{"cartId", cartId},
                                 {"shipType", shipType},
                                 {"payId", payId},
                                 {"payType", payType},
                                 {"order_sequence_id", orderSequenceId},
                                 {"version", "2"}};
    // The key covers all parameters, so another payId or payType gives other input to cacheKeyOf.
    return ZQAPI::get<ZQ50Request>("savePayment", parameters, cacheKeyOf("savePayment", parameters))
        .withoutValue();
}

AsyncTask<Ref<GetPaymentPatternRequest>> ZQ50API::getPaymentPattern() {
    // Takes no parameters, so one fixed key is enough.
    return ZQAPI::get<GetPaymentPatternRequest>("getPaymentPattern", {}, "getPaymentPattern-");
}

AsyncTask<> ZQ50API::recordOrder(const QString& orderId) {
    return ZQAPI::get<ZQ50Request>("recordOrder", {{"orderNo", orderId}}, "recordOrder-" + orderId)
        .withoutValue();
}

#include "moc_Payment.cpp"
