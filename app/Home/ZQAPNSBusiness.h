#pragma once

#include "app/ZQFramework/ComesLater.h"

// Push messages that open screens.
namespace ZQAPNSBusiness {
inline void entryPushWithUserInfo(const QVariantMap&) { comesLater("Push messages"); }
inline void fetchAPNSMsgs() { comesLater("Fetching push messages"); }
}
