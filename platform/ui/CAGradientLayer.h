#pragma once

#include "platform/ui/CALayer.h"

// Runs through colours along a line; the points are parts of the layer's size.
class CAGradientLayer : public CALayer {
    Q_OBJECT
    Q_PROPERTY(QList<QColor> colors READ colors WRITE setColors)
    Q_PROPERTY(QList<qreal> locations READ locations WRITE setLocations)
    Q_PROPERTY(QPointF startPoint READ startPoint WRITE setStartPoint)
    Q_PROPERTY(QPointF endPoint READ endPoint WRITE setEndPoint)
public:
    const QList<QColor>& colors() const { return colors_; }
    void setColors(const QList<QColor>& colors);
    const QList<qreal>& locations() const {
        return locations_;
    } // 0 to 1 for each colour; empty: evenly spread
    void setLocations(const QList<qreal>& locations);
    QPointF startPoint() const { return startPoint_; }
    void setStartPoint(const QPointF& point);
    QPointF endPoint() const { return endPoint_; }
    void setEndPoint(const QPointF& point);

    void drawInContext(QPainter& painter, const QRectF& dirtyRect) override;

private:
    QList<QColor> colors_;
    QList<qreal> locations_;
    QPointF startPoint_{0.5, 0};
    QPointF endPoint_{0.5, 1};
};
