/*
 * Posts the three actions that move money: paying for ebooks, renewing a loan and crediting a
 * receipt from the store. The first two are answered with a PurchaseRequest, the last with a plain
 * ZQ50Request.
 */
#include "app/ZQ50API/Wallet/Payments.h"

AsyncTask<Ref<PurchaseRequest>> ZQ50API::payForEbooks(const QStringList& productIds,
                                                      const QStringList& channelIds, const AgreedPrice& price,
                                                      const QVariantMap& buryPointDict) {
    // buryPointDict goes in first because insert replaces the values of equal keys: a "price" in
    // it can't displace the price that was agreed.
    QVariantMap parameters = buryPointDict;
    parameters.insert({{"productIds", productIds.join(',')},
                       {"channelIds", channelIds.join(',')},
                       {"price", price.bells},
                       {"isPromotion", int(price.isPromotion)}});
    return ZQAPI::post<PurchaseRequest>("payForEbooks", parameters);
}

AsyncTask<Ref<PurchaseRequest>> ZQ50API::renewLoan(const QString& productId, qint64 dayNum, qint64 price,
                                                   const QString& key) {
    // The key is the one that came with the renewal options in GetBorrowRenewOptionsRequest.
    return ZQAPI::post<PurchaseRequest>(
        "renewLoan", {{"productId", productId}, {"dayNum", dayNum}, {"price", price}, {"key", key}});
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::creditReceipt(const QString& receipt, const QString& productId,
                                                   const QString& referer) {
    // Only these two pass through onlyGiven; the receipt is sent apart from them, in the form.
    const QVariantMap parameters =
        ZQNetworkParam::onlyGiven({{"productId", productId}, {"referer", referer}});
    return ZQAPI::postWithParam<ZQ50Request>(
        ZQNetworkParam::paramForAPI("creditReceipt", parameters, {{"receiptData", receipt}}));
}
