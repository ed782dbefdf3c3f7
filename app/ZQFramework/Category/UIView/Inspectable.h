#pragma once

#include "platform/ui/UIView.h"

// Round shapes for the size that the view has now.
inline void setCornerRadius(UIView* view) { view->setCornerRadius(8); }
inline void setCircle(UIView* view) { view->setCornerRadius(view->width() / 2); }
inline void setRoundedRectangle(UIView* view) { view->setCornerRadius(view->height() / 2); }

// Each corner by itself; the others stay as they are. These follow the view's size.
void setCornerTopLeftRadius(UIView* view, double radius);
void setCornerTopRightRadius(UIView* view, double radius);
void setCornerBottomLeftRadius(UIView* view, double radius);
void setCornerBottomRightRadius(UIView* view, double radius);
double cornerTopLeftRadius(const UIView* view);
double cornerTopRightRadius(const UIView* view);
double cornerBottomLeftRadius(const UIView* view);
double cornerBottomRightRadius(const UIView* view);
