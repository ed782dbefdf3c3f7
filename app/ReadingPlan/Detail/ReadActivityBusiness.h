/*
 * Passes the activity requests of a plan's page on to the server API.
 */
#pragma once

#include "app/ZQ50API/Activity/ActivityActions.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// How a plan's page reaches the activities.
class ReadActivityBusiness : public ZQBusiness {
public:
    using Task = AsyncTask<Ref<ActivityListRequest>>;

    Task fetchRecommendActivityListWithPlanId(const QString& planId, const QString& index,
                                              const QString& pageSize) {
        return ask(ZQ50API::fetchRecommendActivityListWithPlanId(planId, index, pageSize));
    }
    Task fetchMyActivityListWithPage(const QString& page, const QString& pageSize) {
        return ask(ZQ50API::fetchMyActivityListWithPage(page, pageSize));
    }
    // Any type other than 0 joins: 1 and 5 both send "1".
    Task joinReadActivityWithMediaDigestId(const QString& postId, quint64 type) { // 0 quits
        // Returned directly, while the two lists above go through ask().
        return ZQ50API::joinReadActivityWithMediaDigestId(postId, type ? "1" : "0");
    }
};
