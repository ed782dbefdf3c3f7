#pragma once

#include "app/ZQFramework/Controller/ZQTabBarController.h"

// A tab whose contents come later: it says what they will be.
class EmptyTabController : public ZQTabBarViewController {
    Q_OBJECT
public:
    Q_SLOT void gotoBookStore();
};
