/*
 * Announces the message sign-in through comesLater, and only for a logged-in user.
 */
#pragma once

#include "app/ZQFramework/ComesLater.h"
#include "app/Common/UserInfo.h"

// Messages between users.
namespace ZQIMMsgManager {
inline void baseConfiguration() {
    if (UserInfo::isUserLogin()) comesLater("Signing in for messages");
}
}
