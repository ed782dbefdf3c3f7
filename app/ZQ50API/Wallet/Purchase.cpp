/*
 * Gets the order details for one or more ebooks, and buys a single medium or a reading plan. The
 * purchases send the price that the caller passes in and are answered with a plain ZQ50Request.
 */
#include "app/ZQ50API/Wallet/Purchase.h"

AsyncTask<Ref<EbookOrderFlowV2Request>> ZQ50API::getEbookOrderFlowV2(const QStringList& productIds) {
    // Products 3 and 7 are asked for together, as "3,7".
    return ZQAPI::get<EbookOrderFlowV2Request>("getEbookOrderFlowV2", {{"productIds", productIds.join(',')}});
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::buyMedia(const QString& saleId, const QString& mediaId,
                                              const QString& cId, quint64 price,
                                              const QVariantMap& buryPointDict) {
    QVariantMap parameters{{"consumeType", "1"}, {"saleId", saleId}, {"mediaId", mediaId},
                           {"cId", cId},         {"price", price},   {"fromPaltform", "rd_ios"}};
    // insert replaces the values of equal keys, so an entry of buryPointDict takes the place of a
    // field above with the same name.
    parameters.insert(buryPointDict);
    return ZQAPI::get<ZQ50Request>("buyMedia", parameters);
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::buyReadPlan(qint64 planId, qint64 price) {
    return ZQAPI::get<ZQ50Request>("buyReadPlan", {{"planId", planId}, {"price", price}});
}

#include "moc_Purchase.cpp"
