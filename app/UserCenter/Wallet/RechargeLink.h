/*
 * Pushes the recharge page with a needMoney of 0, for which no option is too small.
 */
#pragma once

#include "app/ZQFramework/Route/ZQRoute.h"

// With all options.
inline void openRechargePage() {
    ZQRoute::route().pushViewWithURL("xib://RechargeViewController", {{"needMoney", 0}});
}
