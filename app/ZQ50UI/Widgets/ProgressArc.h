#pragma once

#include "platform/ui/CAShapeLayer.h"

// A circle that is stroked clockwise from its top, as far as its strokeEnd says.
class ProgressArc : public CAShapeLayer {
public:
    ProgressArc(const QColor& color, qreal lineWidth) {
        setFillColor({});
        setStrokeColor(color);
        setLineWidth(lineWidth);
        setLineCap(Qt::RoundCap);
        setLineJoin(Qt::RoundJoin);
    }

    void setCircle(const QPointF& center, qreal radius) {
        const QRectF square(center - QPointF(radius, radius), QSizeF(2 * radius, 2 * radius));
        QPainterPath circle;
        circle.arcMoveTo(square, 90);
        circle.arcTo(square, 90, -360);
        setPath(circle);
    }

    // Grows from nothing to the share, in place of a growth that runs.
    void growTo(qreal share, double duration, const TimingCurve& timing, const QString& key = "growth") {
        const auto growth = make<CABasicAnimation>("strokeEnd", 0.0, share);
        growth->duration = duration;
        growth->timing = timing;
        setStrokeEnd(share);
        addAnimation(growth, key);
    }
};
