#include "platform/ui/UIEvent.h"

#include "platform/ui/UIGestureRecognizer.h"
#include "platform/ui/UIWindow.h"

UIView* UITouch::view() const { return view_; }
UIWindow* UITouch::window() const { return window_; }

QPointF UITouch::locationInView(const UIView* view) const {
    return view ? view->convertPointFromView(location, nullptr) : location;
}

QPointF UITouch::previousLocationInView(const UIView* view) const {
    return view ? view->convertPointFromView(previous, nullptr) : previous;
}

UITouches UIEvent::touchesForView(const UIView* view) const {
    UITouches found;
    for (UITouch* touch : touches) {
        if (touch->view() == view) found.append(touch);
    }
    return found;
}

#include "moc_UIEvent.cpp"
