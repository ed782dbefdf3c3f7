#pragma once

#include "platform/ui/UIView.h"

// A filled shape with round corners and a border, of whose width the inner half is seen.
class ZQBorderView : public UIView {
    Q_OBJECT
    // The base's properties of these names belong to the layer.
    Q_PROPERTY(double cornerRadius MEMBER cornerRadius)
    Q_PROPERTY(double borderWidth MEMBER borderWidth)
    Q_PROPERTY(QColor borderColor MEMBER borderColor)
    Q_PROPERTY(QColor innerColor MEMBER innerColor)
public:
    ZQBorderView() : ZQBorderView(QRectF()) {}
    explicit ZQBorderView(const QRectF& frame);
    ZQBorderView(const QRectF& frame, double cornerRadius, double borderWidth); // without colours

    // Call setNeedsDisplay() after a change.
    double cornerRadius = 4;
    double borderWidth = 2;
    QColor borderColor{Qt::black};
    QColor innerColor;

    void drawRect(QPainter& painter, const QRectF& rect) override;
};
