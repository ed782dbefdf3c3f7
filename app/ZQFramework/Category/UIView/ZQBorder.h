#pragma once

#include "platform/ui/UIView.h"

// A line along one edge, inside the view. It keeps the length that the view has now.
void addBorder(UIView* view, const QColor& color, const QRectF& line);
void addTopBorderWithColor(UIView* view, const QColor& color, double width);
void addBottomBorderWithColor(UIView* view, const QColor& color, double width);

// The height that the constraints in the view ask for at a width.
double autoGetHeightWithFiexedViewWidth(UIView* view, double width);
