#pragma once

#include "platform/ui/UINavigationController.h"

// Lets the page on top decide how the phone may be turned.
class ZQNavigationController : public UINavigationController {
    Q_OBJECT
public:
    using UINavigationController::UINavigationController;

    QPointer<UIView> upright; // as long as it is there, the phone isn't turned for the page below it

    bool shouldAutorotate() override;
    UIInterfaceOrientationMask supportedInterfaceOrientations() override;
};
