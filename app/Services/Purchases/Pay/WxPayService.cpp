/*
 * Passes a payment prepared by the server to WeChat and reads its answer. The first use of
 * defaultService registers the application with the kit. payWithOrderData goes through
 * KitPayment's start to callVendor; the outcome returns as a link, which handleOpenURL turns into
 * a response for onResp.
 */
#include "app/Services/Purchases/Pay/WxPayService.h"

#include "app/ZQ50API/Wallet/PayMetadata.h"
#include "app/ZQFramework/Share/ZQShareConfigure.h"
#include "platform/core/Log.h"

WxPayService& WxPayService::defaultService() {
    static auto* service = new WxPayService; // outlives the program
    return *service;
}

WxPayService::WxPayService() : KitPayment("pay.wxpay") {
    const bool isRegistered = WeChatKit::registerApp(ZQShareConfigure::sharedConfigure().weixinAppID(), "");
    LogInfo("%1", QString(isRegistered ? "微信注册成功" : "微信注册失败"));
}

AsyncTask<QVariant> WxPayService::payWithOrderData(const PayableOrder& order) {
    // The amount also travels as text with two decimals, 12.5 as "12.50", for the kit's request.
    return start(ZQ50API::getWxPayMetadataWithOrderID(order.orderID(), order.onlineAmount(),
                                                      order.orderInfo(), order.isPaperBook()),
                 [this, amount = QString::number(order.onlineAmount(), 'f', 2)](
                     const WxPayMetadata& metadata) { callVendor(metadata, amount); });
}

void WxPayService::callVendor(const WxPayMetadata& metadata, const QString& amount) {
    // Tested once the server's answer is in; without the client the task ends here instead of
    // waiting for a link.
    if (!available()) return fail(-1, "请先安装微信客户端");
    const WeChatKit::PayRequest request{metadata.partnerId,
                                        metadata.prepayId,
                                        metadata.packageValue,
                                        metadata.nonceStr,
                                        quint32(metadata.timeStamp.toLongLong()),
                                        metadata.sign,
                                        amount};
    if (!WeChatKit::sendRequest(request)) fail(-3, "发送失败");
}

bool WxPayService::handleOpenURL(const QUrl& link) {
    // A link is declined unless it mentions a payment and one has been handed over; a link without
    // a response in it is declined below.
    if (!link.toString().contains("pay") || !waitsForKit()) return false;
    const auto response = WeChatKit::responseInLink(link);
    if (response) onResp(*response);
    return response.has_value();
}

void WxPayService::onResp(const WeChatKit::PayResponse& response) {
    static const QMap<int, QString> failures{
        {-1, "未知错误"}, {-2, "用户取消"}, {-3, "发送失败"}, {-4, "授权失败"}, {-5, "微信不支持"}};
    if (response.errCode == 0) return complete(response.returnKey);
    if (!failures.contains(response.errCode)) LogInfo("支付失败， retcode=%1", response.errCode);
    // A code outside the table is logged and keeps the kit's own text.
    fail(response.errCode, failures.value(response.errCode, response.errStr));
}
