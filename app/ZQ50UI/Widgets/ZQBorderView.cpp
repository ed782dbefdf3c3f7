/*
 * Paints a rounded shape and its border, each skipped when its colour is invalid. The view isn't
 * opaque, so what lies behind shows at the corners.
 */
#include "app/ZQ50UI/Widgets/ZQBorderView.h"

#include "platform/core/Classes.h"

#include <QPainter>
#include <QPainterPath>

REGISTER_CLASS(ZQBorderView)

ZQBorderView::ZQBorderView(const QRectF& frame) : UIView(frame) { setOpaque(false); }

ZQBorderView::ZQBorderView(const QRectF& frame, double cornerRadius, double borderWidth)
    : ZQBorderView(frame) {
    this->cornerRadius = cornerRadius;
    this->borderWidth = borderWidth;
    borderColor = {};
}

void ZQBorderView::drawRect(QPainter& painter, const QRectF&) {
    QPainterPath outline;
    outline.addRoundedRect(bounds(), cornerRadius, cornerRadius);
    // The pen runs along the middle of the outline, so of a border of 2 the clip leaves 1.
    painter.setClipPath(outline, Qt::IntersectClip);
    if (innerColor.isValid()) painter.fillPath(outline, innerColor);
    if (borderColor.isValid()) painter.strokePath(outline, QPen(borderColor, borderWidth));
}

#include "moc_ZQBorderView.cpp"
