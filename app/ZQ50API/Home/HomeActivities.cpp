#include "app/ZQ50API/Home/HomeActivities.h"

#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<ZQGetActivityListRequest>> ZQ50API::loadGetActivityListWithConfigType(int configType) {
    return ZQAPI::get<ZQGetActivityListRequest>("getActivityList", {{"configType", configType}},
                                                QString("getActivityList-%1").arg(configType));
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::channelBatchSubscribe(const QString& channelIds) {
    return ZQAPI::post<ZQ50Request>("channelBatchSub", {{"cIds", channelIds}});
}

#include "moc_HomeActivities.cpp"
