#include "app/ZQ50API/Home/RewardActivities.h"

#include "app/ZQFramework/Network/RequestIds.h"
#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<ZQActivityRequest>> ZQ50API::checkCurrentActivity() {
    return ZQAPI::get<ZQActivityRequest>("getActivitys");
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::receiveActivityReward(const QString& activityId) {
    return ZQAPI::get<ZQ50Request>("userAttendActivityReward",
                                   withRequestId({{"attachAccountActivityId", activityId}}));
}

AsyncTask<QVariant> ZQ50API::receiveBellWithActivityId(const QString& activityId) {
    return ZQAPI::post<QVariant>(
        "userAttendActivityReward",
        withRequestId({{"deviceType", ZQNetworkParam::commonParameters().value("deviceType")},
                       {"attachAccountActivityId", activityId}}));
}

#include "moc_RewardActivities.cpp"
