#include "app/Common/SignInToBuy.h"

#include "app/Common/SignInFirst.h"

#include <utility>

static bool isLoginDue = false;

bool mayBuyOrLogIn() { return !std::exchange(isLoginDue, false) || isSignedInOrLogIn(); }

void sendBuyersToLogin(bool loginHasRunOut) { isLoginDue = loginHasRunOut; }
