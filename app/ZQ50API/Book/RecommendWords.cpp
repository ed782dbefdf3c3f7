#include "app/ZQ50API/Book/RecommendWords.h"

#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<GetMediaRecmdWordsRequest>> ZQ50API::loadGetMediaRecmdWordsWithStart(qint64 start, qint64 end,
                                                                                   const QString& mediaId,
                                                                                   const QString& productId) {
    const auto param = ZQNetworkParam::paramForAPI(
        "getMediaRecmdWords",
        ZQNetworkParam::onlyGiven(
            {{"start", start}, {"end", end}, {"mediaId", mediaId}, {"productId", productId}}));
    param->cacheKey = QString("getMediaRecmdWords-%1-%2-%3-%4").arg(start).arg(end).arg(mediaId, productId);
    return ZQAPI::loadWithParam<GetMediaRecmdWordsRequest>(param);
}

#include "moc_RecommendWords.cpp"
