#pragma once

#include "app/Common/ComesLater.h"
#include "app/Common/UserInfo.h"

// The user's reading plans.
namespace ZQReaderPlanManager {
inline bool syncReaderPlan() {
    if (UserInfo::isUserLogin()) comesLater("Reading plans");
    return false;
}
}
