/*
 * Sends the request for one place's activities and stores a good answer in the observed property,
 * so that watchers get the data while the caller's task tells only how it ended.
 */
#include "app/Home/ZQActivityInfoBusiness.h"

AsyncTask<> ZQActivityInfoBusiness::loadGetActivityListWithConfigType(int configType) {
    const auto request = ZQ50API::loadGetActivityListWithConfigType(configType);
    request.then(this,
                 [this](const Ref<ZQGetActivityListRequest>& answer) { setActivityListRequest(answer); });
    return request.withoutValue();
}

#include "moc_ZQActivityInfoBusiness.cpp"
