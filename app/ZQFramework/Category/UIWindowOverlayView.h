#pragma once

#include "platform/ui/UIWindow.h"

// The view that lies over all of a window, as the reader's brightness layer does. The window does not own it.
inline UIView* overlayView(const UIWindow* window) {
    return window->attached("overlayView").value<QPointer<UIView>>();
}
inline void setOverlayView(UIWindow* window, UIView* view) {
    window->attach("overlayView", QVariant::fromValue(QPointer(view)));
}
