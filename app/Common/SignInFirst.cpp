/*
 * Asks for the login a second time after opening the page, so the answer reflects the state by
 * then.
 */
#include "app/Common/SignInFirst.h"

#include "app/Common/UserInfo.h"
#include "app/ZQFramework/Route/LoginPage.h"

bool isSignedInOrLogIn() {
    if (!UserInfo::isUserLogin()) openLoginPage();
    return UserInfo::isUserLogin();
}
