/*
 * Draws border lines as sublayers and measures a view by its constraints. The edges are worked out
 * from the view's present size, so lay it out first. Each call adds another line and replaces
 * none.
 */
#include "app/ZQFramework/Category/UIView/ZQBorder.h"

void addBorder(UIView* view, const QColor& color, const QRectF& frame) {
    const auto line = make<CALayer>();
    line->setFrame(frame);
    line->setBackgroundColor(color);
    view->layer()->addSublayer(line);
}

void addTopBorderWithColor(UIView* view, const QColor& color, double width) {
    addBorder(view, color, {0, 0, view->width(), width});
}

void addBottomBorderWithColor(UIView* view, const QColor& color, double width) {
    addBorder(view, color, {0, view->height() - width, view->width(), width});
}

double autoGetHeightWithFiexedViewWidth(UIView* view, double width) {
    return view->systemLayoutSizeFitting({width, 0}, layoutPriorityRequired).height();
}
