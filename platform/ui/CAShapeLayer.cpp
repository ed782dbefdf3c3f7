/*
 * Draws a path with an optional fill and stroke. Values set through change() can be animated,
 * while cap, join and dashes take effect at once through setNeedsDisplay(). The path may reach
 * beyond the bounds, so paintedRect() reports the larger area.
 */
#include "platform/ui/CAShapeLayer.h"

#include <QPainter>
#include <QPainterPathStroker>

// Place goes with Look because a new path can alter the area that is painted; the line width does
// the same.
void CAShapeLayer::setPath(const QPainterPath& path) { change("path", path_, path, Look | Place); }
void CAShapeLayer::setFillColor(const QColor& color) { change("fillColor", fillColor_, color); }
void CAShapeLayer::setStrokeColor(const QColor& color) { change("strokeColor", strokeColor_, color); }
void CAShapeLayer::setLineWidth(qreal width) { change("lineWidth", lineWidth_, width, Look | Place); }
void CAShapeLayer::setStrokeStart(qreal start) { change("strokeStart", strokeStart_, start); }
void CAShapeLayer::setStrokeEnd(qreal end) { change("strokeEnd", strokeEnd_, end); }

void CAShapeLayer::setLineCap(Qt::PenCapStyle cap) {
    lineCap_ = cap;
    setNeedsDisplay();
}

void CAShapeLayer::setLineJoin(Qt::PenJoinStyle join) {
    lineJoin_ = join;
    setNeedsDisplay();
}

void CAShapeLayer::setLineDashPattern(const QList<qreal>& pattern) {
    lineDashPattern_ = pattern;
    setNeedsDisplay();
}

QRectF CAShapeLayer::paintedRect() const {
    // A pen's default miter limit lets a corner reach two line widths out, otherwise half a width
    // is added. Width 4 gives 8 or 2.
    const qreal margin = shown("lineWidth", lineWidth_) * (lineJoin_ == Qt::MiterJoin ? 2 : 0.5);
    return shown("path", path_).controlPointRect().adjusted(-margin, -margin, margin, margin) |
           CALayer::paintedRect();
}

void CAShapeLayer::drawInContext(QPainter& painter, const QRectF&) {
    const QPainterPath path = shown("path", path_);
    if (const QColor fill = shown("fillColor", fillColor_); fill.isValid()) painter.fillPath(path, fill);

    const QColor color = shown("strokeColor", strokeColor_);
    const qreal width = shown("lineWidth", lineWidth_);
    // Besides having nothing to draw, a width of 0 would be divided by below.
    if (!color.isValid() || width <= 0) return;
    QPen pen(color, width, Qt::SolidLine, lineCap_, lineJoin_);
    const qreal start = std::clamp(shown("strokeStart", strokeStart_), 0.0, 1.0);
    const qreal end = std::clamp(shown("strokeEnd", strokeEnd_), 0.0, 1.0);
    if (start >= end) return;
    if (start > 0 || end < 1) {
        // One dash as long as the wanted part; patterns count in line widths.
        const qreal length = path.length() / width;
        // Stroking 0.25 to 0.75 of a path 100 long at width 2 gives a length of 50, a dash of 25
        // and an offset of -12.5. The gap of 100 keeps a second dash off the path.
        pen.setDashPattern({(end - start) * length, 2 * length});
        pen.setDashOffset(-start * length);
    } else if (!lineDashPattern_.isEmpty()) {
        QList<qreal> pattern;
        // Points become line widths, and a lone entry serves as dash and gap: {6} at width 2 gives
        // {3, 3}.
        for (int index = 0; index < lineDashPattern_.size() || index % 2; ++index)
            pattern.append(lineDashPattern_[index % lineDashPattern_.size()] / width);
        pen.setDashPattern(pattern);
    }
    painter.strokePath(path, pen);
}

#include "moc_CAShapeLayer.cpp"
