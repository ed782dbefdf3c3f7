#pragma once

#include "app/Common/ComesLater.h"
#include "app/Common/UserInfo.h"
#include "app/Reader/ZQReadBook.h"

// The user's reading plans.
namespace ZQReaderPlanManager {
inline bool syncReaderPlan() {
    if (UserInfo::isUserLogin()) comesLater("Reading plans");
    return false;
}

// Marks a book that is read for a training of one of the plans. Until there are plans, none is.
inline void existTrainingProgress(ZQReadBook& book) { book.isReadPlanTraining = false; }
}
