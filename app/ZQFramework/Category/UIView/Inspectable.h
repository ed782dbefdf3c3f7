#pragma once

#include "platform/ui/UIView.h"

// Each corner by itself; the others stay as they are. These follow the view's size.
void setCornerTopLeftRadius(UIView* view, double radius);
void setCornerTopRightRadius(UIView* view, double radius);
void setCornerBottomLeftRadius(UIView* view, double radius);
void setCornerBottomRightRadius(UIView* view, double radius);
