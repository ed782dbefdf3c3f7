/*
 * Declares the path that the canvas draws, clips and tests with, as a thin layer over
 * QPainterPath. The state is the Qt path and one flag that tells whether the next joined piece
 * opens a figure. Code that needs the Qt object gets it through a static accessor instead of a
 * virtual method.
 */
#pragma once

#include "engine/canvas/IZQOutputPath.h"

#include <optional>

#include <QPainterPath>

namespace engine {

class COutputPath : public IZQOutputPath {
public:
    // Qt's own default is the odd-even rule, under which overlapping figures would cut holes into
    // each other.
    COutputPath() { path.setFillRule(Qt::WindingFill); }

    std::vector<Step> getSteps() const override;
    Point getLastPoint() const override;
    void moveTo(float x, float y) override;
    void lineTo(float x, float y) override;
    void quadTo(Point control, Point end) override;
    void cubicTo(Point control1, Point control2, Point end) override;
    void addArc(const Rect& oval, float startAngle, float sweepAngle,
                const TransformMatrix* transform) override;
    void reset() override;
    void startFigure() override;
    void closeFigure() override;
    void addLine(float x1, float y1, float x2, float y2) override;
    void addBezier(Point start, Point control1, Point control2, Point end) override;
    void addEllipse(float x, float y, float width, float height) override;
    void addRectangle(float x, float y, float width, float height) override;
    void rotate(float degrees) override;
    void addPath(const IZQOutputPath& other) override;
    void setFillMode(int mode) override;
    bool getBounds(float penWidth, Rect& bounds) const override;
    std::unique_ptr<IZQOutputPath> clone() const override;
    void reverse() override;
    void widen(const IZQOutputPen& pen) override;
    void getPolygons(float tolerance, std::vector<Point>& points, std::vector<int>& starts) const override;
    void transform(const TransformMatrix& matrix) override;
    bool snapRectangle() override;
    bool containsPoint(float x, float y) const override;
    bool strokeContainsPoint(const IZQOutputPen* pen, float x, float y) const override;

    // The rectangle that the path is; nothing for any other path or a turned one.
    std::optional<QRectF> toRectangle() const;
    // The cast is unchecked, so the argument must really be a COutputPath. The reference lives as
    // long as that object and shows its later changes.
    static const QPainterPath& of(const IZQOutputPath& path) {
        return static_cast<const COutputPath&>(path).path;
    }

private:
    // Must run before a piece is appended, as it leaves the path's current point where the piece
    // starts.
    void joinFigureAt(Point point);

    QPainterPath path;
    bool newFigure = true; // what is added next opens a figure
};

}
