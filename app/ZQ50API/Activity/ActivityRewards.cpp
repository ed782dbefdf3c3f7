/*
 * Asks what an activity on a plan would earn if it began at startTime, which is sent as the caller
 * wrote it.
 */
#include "app/ZQ50API/Activity/ActivityRewards.h"

#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<ActivityRewards>> ZQ50API::getReadingActivityRewardsWithPlanId(const QString& planId,
                                                                             const QString& startTime) {
    return ZQAPI::get<ActivityRewards>("readingActivityRewards",
                                       {{"planId", planId}, {"startTime", startTime}});
}

#include "moc_ActivityRewards.cpp"
