#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

// When an activity on a plan would end, and what it would earn.
class ActivityRewards : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, endTime, "data.endTime?") // "2016-05-01"
    JSON_FIELD(QString, rewards, "data.rewards?")
};

namespace ZQ50API {
AsyncTask<Ref<ActivityRewards>> getReadingActivityRewardsWithPlanId(const QString& planId,
                                                                    const QString& startTime);
}
