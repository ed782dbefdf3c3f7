#include "app/ZQ50API/Book/BookDetail.h"

#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<EBookDetailRequest>>
ZQ50API::loadEBookDetailWithSaleID(const QString& saleID, const QString& mediaID, const QString& channelID,
                                   const QString& orderSource, const QVariantMap& buryPointDict) {
    QVariantMap parameters{{"saleId", saleID}, {"mediaId", mediaID}, {"orderSource", orderSource}};
    if (!channelID.isEmpty()) parameters["mediaChannelId"] = channelID;
    parameters.insert(buryPointDict);
    const auto param = ZQNetworkParam::paramForAPI("getMedia", ZQNetworkParam::onlyGiven(parameters));
    param->cacheKey = "ebook-" + saleID;
    return ZQAPI::loadWithParam<EBookDetailRequest>(param);
}

AsyncTask<Ref<PaperBookDetailRequest>> ZQ50API::loadPBookDetailWithProductID(const QString& productID,
                                                                             const QString& channelID) {
    const auto param = ZQNetworkParam::paramForAPI(
        "getPaperMedia",
        ZQNetworkParam::onlyGiven({{"productId", productID}, {"mediaChannelId", channelID}}));
    param->cacheKey = QString("paper-book-%1-%2").arg(productID, channelID);
    return ZQAPI::loadWithParam<PaperBookDetailRequest>(param);
}

AsyncTask<QVariant> ZQ50API::fetchClickCountInfoWithMediaID(const QString& mediaID) {
    return ZQAPI::get<QVariant>("getMediaExpand", {{"mediaId", mediaID}});
}

#include "moc_BookDetail.cpp"
