#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"

// Where people will sign in with their account. Until then it says that they can't yet.
class ZQLoginController : public ZQViewController {
    Q_OBJECT
public:
    void viewDidAppear(bool animated) override;
    Q_SLOT void goBack();
};
