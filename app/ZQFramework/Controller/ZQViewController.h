#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"
#include "platform/ui/UIViewController.h"

// The base of all pages: gives them the order in which they build themselves, and the look that they share.
class ZQViewController : public UIViewController {
    Q_OBJECT
    FIELD(Ref<ZQBusiness>, business)
public:
    // Called in this order when the view has been loaded. Overrides call the base's first.
    virtual void enableInteractiveGesture() {}
    virtual void buildData() {}
    virtual void buildUI();
    virtual void buildErrorHandler() {}
    virtual void buildAccessbility();

    virtual void layoutUI() {} // on every layout
    virtual void loadData(const QVariant& /*cursor*/) {}

    // Lies behind the navigation bar, which has no background of its own. Null for a page without such a bar.
    UIView* navigationBarBackground();

    void viewDidLoad() override;
    void viewWillLayoutSubviews() override;
    UIStatusBarStyle preferredStatusBarStyle() override { return UIStatusBarStyle::LightContent; }
    UIInterfaceOrientationMask supportedInterfaceOrientations() override { return MaskPortrait; }

private:
    Ref<UIView> barBackground;
};
