/*
 * Covers the root view of a pop-up's window with one button and passes questions about the status
 * bar and turning on to the presenting controller. The button is made at the first request and
 * handed out again after that. The presenter is held weakly, so the answers fall back once it is
 * gone: to the base class for style and orientations, to a visible bar, and to turning being
 * allowed.
 */
#include "app/ZQ50UI/Popup/ZQPopUpContainerViewController.h"

namespace {
// Touches that the panel lets pass are not touches on the background.
class BackgroundButton : public UIButton {
public:
    using UIButton::UIButton;

protected:
    // The panel is a subview of this button; refusing a touch that began on it keeps TouchUpInside
    // from firing.
    bool beginTracking(UITouch* touch, const UIEvent&) override { return touch->view() == this; }
};
}

UIButton* ZQPopUpContainerViewController::backgroundButton() {
    if (background) return background.get();
    background = make<BackgroundButton>(view()->bounds());
    background->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    view()->addSubview(background);
    return background.get();
}

void ZQPopUpContainerViewController::viewWillDisappear(bool animated) {
    UIViewController::viewWillDisappear(animated);
    view()->endEditing();
}

UIStatusBarStyle ZQPopUpContainerViewController::preferredStatusBarStyle() {
    return presentingPopupController ? presentingPopupController->preferredStatusBarStyle()
                                     : UIViewController::preferredStatusBarStyle();
}

bool ZQPopUpContainerViewController::prefersStatusBarHidden() {
    return presentingPopupController && presentingPopupController->prefersStatusBarHidden();
}

bool ZQPopUpContainerViewController::shouldAutorotate() {
    return !presentingPopupController || presentingPopupController->shouldAutorotate();
}

UIInterfaceOrientationMask ZQPopUpContainerViewController::supportedInterfaceOrientations() {
    return presentingPopupController ? presentingPopupController->supportedInterfaceOrientations()
                                     : UIViewController::supportedInterfaceOrientations();
}

#include "moc_ZQPopUpContainerViewController.cpp"
