#pragma once

#include "platform/ui/UINavigationController.h"

// The application's stack of pages: a clear bar with white writing, behind which each page lays its own
// background.
class ZQ50NavigationController : public UINavigationController {
    Q_OBJECT
public:
    void viewDidLoad() override;
    bool shouldAutorotate() override;
    UIInterfaceOrientationMask supportedInterfaceOrientations() override;
};
