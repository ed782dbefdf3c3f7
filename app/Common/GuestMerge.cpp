/*
 * Signs in to the old guest account, then has its property merged into whoever is the current user
 * when that token arrives. The flag is set only after the merge has succeeded.
 */
#include "app/Common/GuestMerge.h"

#include "app/Common/UserInfo.h"
#include "app/ZQ50API/Authority.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/input/ByHand.h"

void GuestMerge::mergeOldGuest() {
    const ByHand byHand(false);
    UserInfo::vertualAccountFix_touristLogin()
        .then(nullptr,
              [](const QString& oldToken) {
                  return ZQ50API::mergAuthority(oldToken, UserInfo::sharedInstance().token);
              })
        .then(nullptr, [](const auto&) { UserDefaults::standard().set("VertualAccountErrorFix", true); });
}
