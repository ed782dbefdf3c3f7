#pragma once

// For a tap that buys. Guests may, too; but whose login has run out is sent to the login page first, once, as
// her bells are on her account.
//     if (!mayBuyOrLogIn()) return;
bool mayBuyOrLogIn();
bool isLoginDueToBuy(); // whether that would open the login page

void sendBuyersToLogin(bool loginHasRunOut); // from now on, or no more
