#pragma once

#include "platform/ui/UIView.h"

// Round shapes for the size that the view has now.
inline void setCornerRadius(UIView* view) { view->setCornerRadius(8); }
inline void setCircle(UIView* view) { view->setCornerRadius(view->width() / 2); }
inline void setRoundedRectangle(UIView* view) { view->setCornerRadius(view->height() / 2); }

// What setCornerTopLeftRadius and its kin were told.
inline double cornerTopLeftRadius(const UIView* view) {
    return view->attached("cornerTopLeftRadius").toDouble();
}
inline double cornerTopRightRadius(const UIView* view) {
    return view->attached("cornerTopRightRadius").toDouble();
}
inline double cornerBottomLeftRadius(const UIView* view) {
    return view->attached("cornerBottomLeftRadius").toDouble();
}
inline double cornerBottomRightRadius(const UIView* view) {
    return view->attached("cornerBottomRightRadius").toDouble();
}
