/*
 * Answers where a touch is, turning its stored screen position into a view's coordinates on
 * request.
 */
#include "platform/ui/UIEvent.h"

#include "platform/ui/UIGestureRecognizer.h"
#include "platform/ui/UIWindow.h"

UIView* UITouch::view() const { return view_; }
UIWindow* UITouch::window() const { return window_; }

QPointF UITouch::locationInView(const UIView* view) const {
    return view ? view->convertPointFromView(location, nullptr) : location;
}

#include "moc_UIEvent.cpp"
