#include "app/ZQ50API/MyScore.h"

AsyncTask<Ref<ZQMyScoreRequest>> ZQ50API::loadUserScore(quint64 lastId, quint64 pageSize) {
    const auto param = ZQNetworkParam::paramForAPI("getIntegralItemList", {{"pageSize", pageSize}});
    if (lastId) param->parameters["lastIntegralItemsId"] = lastId;
    return ZQAPI::loadWithParam<ZQMyScoreRequest>(param);
}

#include "moc_MyScore.cpp"
