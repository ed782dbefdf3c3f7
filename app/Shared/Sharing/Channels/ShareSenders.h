#pragma once

#include "app/Shared/Sharing/ShareChannel.h"
#include "app/Shared/Sharing/ShareInfo.h"

class UIViewController;

// They deliver a record whose link and texts are composed.
namespace ShareSenders {
// To WeChat, its moments, QQ or QZone. A share that is cancelled or fails there ends in silence.
void post(const Ref<ShareInfo>& info, ShareChannel channel, UIViewController* parent);

void bookFriendShare(const Ref<ShareInfo>& info, UIViewController* parent);
// The origin has "title" and "summary" as they were before they were composed.
void bookBarShare(const Ref<ShareInfo>& info, const QVariantMap& origin, UIViewController* parent);
}
