#pragma once

#include "platform/ui/UINavigationController.h"

// Lets the page on top decide how the phone may be turned.
class ZQNavigationController : public UINavigationController {
    Q_OBJECT
public:
    using UINavigationController::UINavigationController;

    bool shouldAutorotate() override;
    UIInterfaceOrientationMask supportedInterfaceOrientations() override;
};
