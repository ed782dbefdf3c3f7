#include "app/UserCenter/Login/ZQLoginController.h"

#include "app/ZQFramework/ComesLater.h"
#include "app/Common/UserInfo.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQLoginController)

void ZQLoginController::viewDidAppear(bool animated) {
    ZQViewController::viewDidAppear(animated);
    if (UserInfo::isUserLogin() && !UserInfo::isUserTokenInvalid()) return goBack();
    comesLater("Signing in with an account");
}

void ZQLoginController::goBack() { ZQRoute::route().dismissView(); }

#include "moc_ZQLoginController.cpp"
