#pragma once

#include "platform/ui/UIViewController.h"

// The nearest controller around a view; null when there is none.
UIViewController* viewController(const UIView* view);
inline UIViewController* parentController(const UIView* view) { return viewController(view); }

// The nearest one that the window shows by itself: its root, or one presented above it.
UIViewController* topMostController(const UIView* view);

// The page that the user is looking at, inside the navigation and tab controllers of the platform.
UIViewController* topViewController();
