#pragma once

#include "platform/ui/UINavigationController.h"

// Whether a page, or one that it lies in, still has its place among the pages: nobody has gone back from it.
inline bool isStacked(UIViewController& page) {
    const UINavigationController* stack = page.navigationController();
    for (UIViewController* around = &page; stack && around; around = around->parentViewController())
        if (stack->viewControllers().contains(around)) return true;
    return false;
}
