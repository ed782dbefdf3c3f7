/*
 * Passes questions about turning the phone to the top page, and to the base class when the stack
 * is empty.
 */
#include "app/ZQFramework/Controller/ZQNavigationController.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQNavigationController)

bool ZQNavigationController::shouldAutorotate() {
    return topViewController() ? topViewController()->shouldAutorotate()
                               : UINavigationController::shouldAutorotate();
}

UIInterfaceOrientationMask ZQNavigationController::supportedInterfaceOrientations() {
    // A view that is hidden or taken out of its superview no longer counts; a deleted one leaves
    // the pointer null.
    if (upright && upright->superview() && !upright->isHidden()) return MaskPortrait;
    return topViewController() ? topViewController()->supportedInterfaceOrientations()
                               : UINavigationController::supportedInterfaceOrientations();
}

#include "moc_ZQNavigationController.cpp"
