/*
 * Names the recognizer class for gestureSignal, so that callers needn't.
 */
#pragma once

#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "platform/ui/UIPanGestureRecognizer.h"

inline Signal<UIPanGestureRecognizer*> panGestureSignal(UIView* view) {
    return gestureSignal<UIPanGestureRecognizer>(view);
}
