#pragma once

#include "app/Shared/Sharing/ShareInfo.h"
#include "app/ZQ50API/Post/ShareToBar.h"

// Makes a post of what is shared, in the bar that the record's route has as its target.
namespace ShareToBarBusiness {
ShareToBarInfo postFor(const ShareInfo& info);
// Without a record or a target nothing is sent, and the task is a cancelled one.
AsyncTask<Ref<ShareToBarModel>> shareToBarWithShareInfo(const Ref<ShareInfo>& info);
}
