/*
 * Asks how many items of the two columns are unseen, sending both last-read times as they are
 * given, without a null test.
 */
#include "app/ZQ50API/Discovery.h"

AsyncTask<Ref<DiscoverListRequest>> ZQ50API::getDiscoveryHomePageInfo(const QString& qxdTime,
                                                                      const QString& fpTime) {
    const auto param = ZQNetworkParam::paramForAPI(
        "getDiscoveryHomePageInfo", {{"lastQXDRequestTime", qxdTime}, {"lastFPRequestTime", fpTime}});
    return ZQAPI::loadWithParam<DiscoverListRequest>(param);
}

#include "moc_Discovery.cpp"
