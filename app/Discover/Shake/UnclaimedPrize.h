#pragma once

#include "app/Discover/Shake/ShakeBusiness.h"

// What was won, and neither taken nor given up when the application ended. The next start offers it again,
// and so does the page on which it was won.
namespace UnclaimedPrize {
void keep(const QVariantMap& drawn); // as the server has told it
void forget();
Ref<ZQPersonShakeGiftModel> load(); // null when there is none
void offer();                       // once the tabs are in sight
}
