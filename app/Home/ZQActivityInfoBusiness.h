#pragma once

#include "app/ZQ50API/Home/HomeActivities.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The campaigns that the seller shows in one place of the application.
class ZQActivityInfoBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(Ref<ZQGetActivityListRequest>, activityListRequest,
             setActivityListRequest) // the last good answer
public:
    AsyncTask<> loadGetActivityListWithConfigType(int configType);
};
