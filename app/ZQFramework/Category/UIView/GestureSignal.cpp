/*
 * Claims touches exclusively for the view, then attaches a tap recognizer through gestureSignal.
 */
#include "app/ZQFramework/Category/UIView/GestureSignal.h"

Signal<UITapGestureRecognizer*> tapGestureSignal(UIView* view) {
    view->setExclusiveTouch(true);
    return gestureSignal<UITapGestureRecognizer>(view);
}
