/*
 * Remembers for this run that a login has run out, and lets the next buying tap ask for it.
 */
#include "app/Common/SignInToBuy.h"

#include "app/Common/SignInFirst.h"
#include "app/Common/UserInfo.h"

#include <utility>

static bool isLoginDue = false;

bool isLoginDueToBuy() { return isLoginDue && !UserInfo::isUserLogin(); }

// The mark is cleared before the check, so a second tap goes through even if she hasn't signed in.
bool mayBuyOrLogIn() { return !std::exchange(isLoginDue, false) || isSignedInOrLogIn(); }

void sendBuyersToLogin(bool loginHasRunOut) { isLoginDue = loginHasRunOut; }
