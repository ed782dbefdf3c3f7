#pragma once

#include "platform/ui/UIViewController.h"

// The one page that also the floors below the links open. What needs an account asks isSignedInOrLogIn first.
void openLoginPage();

// To be shown in another way than on the stack. The completion runs after a login.
Ref<UIViewController> loginPage(const Block& completion = nullptr);
