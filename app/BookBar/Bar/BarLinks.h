#pragma once

#include "app/Shared/Sharing/ShareInfo.h"
#include "app/ZQ50API/Bar/BarNotification.h"

// How the pages of bars lead to other features, and what they tell them.
namespace BarLinks {
Ref<ShareInfo> shareInfoOf(const BarDetailInfoModel& bar, const QString& name);
void announce(const QString& notification, const Ref<BarDetailInfoModel>& bar, const QString& bookID = {});
}
