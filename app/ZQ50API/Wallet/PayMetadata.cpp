/*
 * Asks the server to prepare an order for payment through Alipay or WeChat Pay. Both public
 * functions hand their arguments unchanged to preparePayment, which builds the same five
 * parameters for either; only the action and the type of the answer differ.
 */
#include "app/ZQ50API/Wallet/PayMetadata.h"

namespace {
// The total is written with exactly two decimals and never with an exponent: 12.5 becomes "12.50"
// and 1234567 becomes "1234567.00", where QString's default format would give "1.23457e+06".
// isPaperBook goes out as the word "true" or "false".
template <typename Answer>
AsyncTask<Ref<Answer>> preparePayment(const QString& action, const QString& orderId, double totalPrice,
                                      const QString& orderInfo, bool isPaperBook) {
    // No cache key: the answer may hold a private key.
    return ZQAPI::get<Answer>(action, {{"orderId", orderId},
                                       {"totalPrice", QString::number(totalPrice, 'f', 2)},
                                       {"isPaperBook", isPaperBook ? "true" : "false"},
                                       {"version", "2"},
                                       {"orderInfo", orderInfo}});
}
}

AsyncTask<Ref<AliPayMetadata>> ZQ50API::getAliPayMetadataWithOrderID(const QString& orderId,
                                                                     double totalPrice,
                                                                     const QString& orderInfo,
                                                                     bool isPaperBook) {
    return preparePayment<AliPayMetadata>("alipay", orderId, totalPrice, orderInfo, isPaperBook);
}

AsyncTask<Ref<WxPayMetadata>> ZQ50API::getWxPayMetadataWithOrderID(const QString& orderId, double totalPrice,
                                                                   const QString& orderInfo,
                                                                   bool isPaperBook) {
    return preparePayment<WxPayMetadata>("wxPay", orderId, totalPrice, orderInfo, isPaperBook);
}

#include "moc_PayMetadata.cpp"
