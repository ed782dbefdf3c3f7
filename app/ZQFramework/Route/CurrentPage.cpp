/*
 * Finds the page on top of the navigation stack and, if that is the tab bar, goes on to the
 * selected tab's page.
 */
#include "app/ZQFramework/Route/CurrentPage.h"

#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "app/ZQFramework/Route/ZQRoute.h"

UIViewController* currentPage() {
    const UINavigationController* navigation = ZQRoute::route().navigationController();
    UIViewController* top = navigation ? navigation->topViewController() : nullptr;
    const auto* tabs = qobject_cast<ZQTabBarController*>(top);
    return tabs ? tabs->controllerAtIndex(tabs->currentIndex()) : top;
}
