#pragma once

#include "app/ZQFramework/Controller/ZQNavigationController.h"

// The application's stack of pages: a clear bar with white writing, behind which each page lays its own
// background.
class ZQ50NavigationController : public ZQNavigationController {
    Q_OBJECT
public:
    ZQ50NavigationController();
    explicit ZQ50NavigationController(const Ref<UIViewController>& root);
};
