#pragma once

#include "app/ZQFramework/Controller/ZQTabBarController.h"

// The application's first page, with the five main tabs. It opens on the shelf.
class ZQ50TabBarController : public ZQTabBarController {
    Q_OBJECT
public:
    void buildUI() override;
    void setSelectedItem();

    UIViewController* childViewControllerForStatusBar() override { return nullptr; }
    bool shouldAutorotate() override { return true; }
    UIInterfaceOrientationMask supportedInterfaceOrientations() override { return MaskPortrait; }
};
