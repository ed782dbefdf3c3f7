#pragma once

#include "platform/ui/UIButton.h"

// A button in a rounded outline, of whose width the inner half is seen.
class ZQBorderButton : public UIButton {
    Q_OBJECT
    // The base's properties of these names belong to the layer.
    Q_PROPERTY(double cornerRadius MEMBER cornerRadius)
    Q_PROPERTY(double borderWidth MEMBER borderWidth)
    Q_PROPERTY(QColor borderColor MEMBER borderColor)
    Q_PROPERTY(QColor innerColor MEMBER innerColor)
public:
    // Call setNeedsDisplay() after a change.
    double cornerRadius = 5;
    double borderWidth = 1 / UIImage::screenScale;
    QColor borderColor{Qt::black};
    QColor innerColor{Qt::transparent};

    void drawRect(QPainter& painter, const QRectF& rect) override;
};
