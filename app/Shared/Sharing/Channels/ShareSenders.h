#pragma once

#include "app/Shared/Sharing/ShareChannel.h"
#include "app/Shared/Sharing/ShareInfo.h"

class UIViewController;

// They deliver a record whose link and texts are composed.
namespace ShareSenders {
// To WeChat, its moments, QQ or QZone. A share that is cancelled or fails there ends in silence.
void post(const Ref<ShareInfo>& info, ShareChannel channel, UIViewController* parent);
}
