#pragma once

#include "platform/ui/UIViewController.h"

// The steps by which a container takes a page in and lets it go.
inline void embedChild(UIViewController& parent, const Ref<UIViewController>& child, UIView& place) {
    parent.addChildViewController(child);
    child->view()->setFrame(place.bounds());
    child->view()->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    place.addSubview(child->view());
    child->didMoveToParentViewController(&parent);
}

inline void removeChild(const Ref<UIViewController>& child) {
    child->willMoveToParentViewController(nullptr);
    child->view()->removeFromSuperview();
    child->removeFromParentViewController();
}
