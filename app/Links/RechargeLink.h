#pragma once

#include "app/ZQ50UI/Controller/ZQ50NavigationController.h"
#include "app/ZQFramework/Route/UILink.h"
#include "app/ZQFramework/Route/ZQRoute.h"

// With all options.
inline void openRechargePage() {
    ZQRoute::route().pushViewWithURL("xib://RechargeViewController", {{"needMoney", 0}});
}

// The same over a page, such as a reader, that stays below it.
inline void presentRechargePage(UIViewController* page) {
    const auto recharge = instantiateController("xib://RechargeViewController");
    if (page && recharge) page->presentViewController(make<ZQ50NavigationController>(recharge), true);
}
