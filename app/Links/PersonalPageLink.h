#pragma once

#include "app/Common/UserInfo.h"
#include "app/ZQFramework/Route/ZQRoute.h"

// Somebody else's page; nothing happens for the user's own id.
inline void openPersonalPage(const QString& pubId) {
    if (pubId.isEmpty() || UserInfo::isMe(pubId)) return;
    ZQRoute::route().pushViewWithURL("sb://UserCenter/TheirsUserCenterController", {{"userPubID", pubId}});
}
