#pragma once

#include "app/ZQFramework/Category/UIView/ViewController.h"

inline UIViewController* parentController(const UIView* view) { return viewController(view); }

// The nearest one that the window shows by itself: its root, or one presented above it.
UIViewController* topMostController(const UIView* view);

// The page that the user is looking at, inside the navigation and tab controllers of the platform.
UIViewController* topViewController();
