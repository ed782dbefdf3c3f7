#include "app/Common/SignInFirst.h"

#include "app/Common/UserInfo.h"
#include "app/ZQFramework/Route/ZQRoute.h"

bool isSignedInOrLogIn() {
    if (!UserInfo::isUserLogin()) ZQRoute::route().pushViewWithURL("sb://UserCenter/ZQLoginController");
    return UserInfo::isUserLogin();
}
