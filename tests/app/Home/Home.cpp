/*
 * Replaces the first controller of the running application's tab bar, then taps that tab.
 */
#include "tests/app/Home/Home.h"

#include "app/ZQFramework/Route/UILink.h"

void Home::launchWithFirstTab(const QString& link) {
    launch();
    TabBadgeBusiness::currentTabBarController()->viewControllers[0] = instantiateController(link);
    tap("首页");
}
