/*
 * Draws borders along a view's left or right edge, placed by the size it has now.
 */
#pragma once

#include "app/ZQFramework/Category/UIView/ZQBorder.h"

inline void addLeftBorderWithColor(UIView* view, const QColor& color, double width) {
    addBorder(view, color, {0, 0, width, view->height()});
}
inline void addRightBorderWithColor(UIView* view, const QColor& color, double width) {
    addBorder(view, color, {view->width() - width, 0, width, view->height()});
}
