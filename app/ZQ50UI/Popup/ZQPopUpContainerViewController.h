#pragma once

#include "platform/ui/UIButton.h"
#include "platform/ui/UIViewController.h"

// The root of a pop-up's window. About the status bar and turning it says what the presenter says.
class ZQPopUpContainerViewController : public UIViewController {
    Q_OBJECT
public:
    QPointer<UIViewController> presentingPopupController;

    UIButton* backgroundButton(); // fills the view; the panel lies on it

    void viewWillDisappear(bool animated) override;
    UIStatusBarStyle preferredStatusBarStyle() override;
    bool prefersStatusBarHidden() override;
    bool shouldAutorotate() override;
    UIInterfaceOrientationMask supportedInterfaceOrientations() override;

private:
    Ref<UIButton> background;
};
