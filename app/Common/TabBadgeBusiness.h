#pragma once

#include "platform/core/Object.h"

class UIView;
class ZQTabBarController;

// Red dots on the main tabs.
namespace TabBadgeBusiness {
void showTabbarBadgeAtIndex(int index); // never on the tab that is shown
void hideTabbarBadgeAtIndex(int index);
Ref<UIView> badgeImageOfIndex(int index);
ZQTabBarController* currentTabBarController(); // null when the window shows something else
}
