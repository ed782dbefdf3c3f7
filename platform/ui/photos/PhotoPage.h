#pragma once

#include "platform/ui/UIButton.h"
#include "platform/ui/UIViewController.h"

// What the pickers and the crop view share: an upright page to be presented, with a dark bar that holds its
// title between "取消" and "完成".
class PhotoPage : public UIViewController {
    Q_OBJECT
public:
    static constexpr double barBottom = 64;

    void viewDidLoad() override;
    UIStatusBarStyle preferredStatusBarStyle() override { return UIStatusBarStyle::LightContent; }
    UIInterfaceOrientationMask supportedInterfaceOrientations() override { return MaskPortrait; }
    bool keyPressed(QKeyEvent& event) override;

protected:
    virtual void cancel() { dismissViewController(true); }
    virtual void confirm() {}

    const Ref<UIButton> doneButton = make<UIButton>();
};
