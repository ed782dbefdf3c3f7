/*
 * Declares a layer that draws a path instead of a plain rectangle. Its path, colours, width and
 * stroke ends are Qt properties, so shownValue() finds them by name when no animated value is on
 * show. Cap, join and dash pattern are not declared as properties and stay outside that route.
 */
#pragma once

#include "platform/ui/CALayer.h"

// Fills and strokes a path, or a part of its length.
class CAShapeLayer : public CALayer {
    Q_OBJECT
    Q_PROPERTY(QPainterPath path READ path WRITE setPath)
    Q_PROPERTY(QColor fillColor READ fillColor WRITE setFillColor)
    Q_PROPERTY(QColor strokeColor READ strokeColor WRITE setStrokeColor)
    Q_PROPERTY(qreal lineWidth READ lineWidth WRITE setLineWidth)
    Q_PROPERTY(qreal strokeStart READ strokeStart WRITE setStrokeStart)
    Q_PROPERTY(qreal strokeEnd READ strokeEnd WRITE setStrokeEnd)
public:
    const QPainterPath& path() const { return path_; }
    void setPath(const QPainterPath& path);
    const QColor& fillColor() const { return fillColor_; }
    void setFillColor(const QColor& color); // an invalid colour: no fill
    const QColor& strokeColor() const { return strokeColor_; }
    void setStrokeColor(const QColor& color);
    qreal lineWidth() const { return lineWidth_; }
    void setLineWidth(qreal width);
    qreal strokeStart() const { return strokeStart_; }
    void setStrokeStart(qreal start);
    qreal strokeEnd() const { return strokeEnd_; }
    void setStrokeEnd(qreal end);
    Qt::PenCapStyle lineCap() const { return lineCap_; }
    void setLineCap(Qt::PenCapStyle cap);
    Qt::PenJoinStyle lineJoin() const { return lineJoin_; }
    void setLineJoin(Qt::PenJoinStyle join);
    const QList<qreal>& lineDashPattern() const { return lineDashPattern_; } // in points
    // Not used while strokeStart or strokeEnd cuts the stroke short, as that part is itself drawn
    // as a dash.
    void setLineDashPattern(const QList<qreal>& pattern);

    void drawInContext(QPainter& painter, const QRectF& dirtyRect) override;

protected:
    // The extent of the path and its stroke, joined with the bounds.
    QRectF paintedRect() const override;

private:
    QPainterPath path_;
    QColor fillColor_{Qt::black};
    // Invalid until set, so a new shape is filled but not stroked.
    QColor strokeColor_;
    qreal lineWidth_ = 1;
    // Parts of the path's length, clamped to 0 to 1 when drawn; a start at or past the end gives
    // no stroke.
    qreal strokeStart_ = 0;
    qreal strokeEnd_ = 1;
    Qt::PenCapStyle lineCap_ = Qt::FlatCap;
    Qt::PenJoinStyle lineJoin_ = Qt::MiterJoin;
    QList<qreal> lineDashPattern_;
};
