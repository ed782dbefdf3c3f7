/*
 * Makes the login page from a storyboard link, without needing its class, and hands over the
 * completion as a parameter named "completion".
 */
#include "app/ZQFramework/Route/LoginPage.h"

#include "app/ZQFramework/Route/UILink.h"
#include "app/ZQFramework/Route/ZQRoute.h"

void openLoginPage() { ZQRoute::route().pushView(loginPage()); }

Ref<UIViewController> loginPage(const Block& completion) {
    const Ref<UIViewController> page = instantiateController("sb://UserCenter/ZQLoginController");
    if (completion) setParams(*page, {{"completion", QVariant::fromValue(completion)}});
    return page;
}
