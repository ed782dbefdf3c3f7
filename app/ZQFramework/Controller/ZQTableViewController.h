#pragma once

#include "platform/ui/UITableViewController.h"

// The base of pages that are nothing but a table: the look of ZQViewController without its prompts. The table
// lies in a plain view, so that other views can lie over it.
class ZQTableViewController : public UITableViewController {
    Q_OBJECT
public:
    ~ZQTableViewController() override;

    // Called in this order when the view has been loaded. Overrides call the base's first.
    virtual void buildData() {}
    virtual void buildUI();

    virtual void layoutUI() {}        // on every layout
    virtual void buildAccessbility(); // for pages to call

    virtual UIView* navigationBarBackground(); // null for a page without a navigation bar

    void viewDidLoad() override;
    void viewWillLayoutSubviews() override;
    UIStatusBarStyle preferredStatusBarStyle() override { return UIStatusBarStyle::LightContent; }
    UIInterfaceOrientationMask supportedInterfaceOrientations() override { return MaskPortrait; }

private:
    Ref<UIView> barBackground;
};
