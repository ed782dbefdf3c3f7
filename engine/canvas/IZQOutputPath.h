#pragma once

#include "engine/base/Geometry.h"

#include <memory>
#include <vector>

namespace engine {

class IZQOutputPen;

// A list of figures made of lines and curves. A move opens a figure; what is added joins the open one.
class IZQOutputPath {
public:
    virtual ~IZQOutputPath() = default;

    struct Step {
        enum Kind { Move, Line, Cubic } kind;
        Point points[3]; // of a curve both control points and the end
    };
    virtual std::vector<Step> getSteps() const = 0;

    virtual Point getLastPoint() const = 0;
    virtual void moveTo(float x, float y) = 0;
    virtual void lineTo(float x, float y) = 0;
    virtual void quadTo(Point control, Point end) = 0;
    virtual void cubicTo(Point control1, Point control2, Point end) = 0;
    // Degrees from the x axis towards the y axis.
    virtual void addArc(const Rect& oval, float startAngle, float sweepAngle,
                        const TransformMatrix* transform = nullptr) = 0;
    virtual void reset() = 0;
    virtual void startFigure() = 0;
    virtual void closeFigure() = 0;
    virtual void addLine(float x1, float y1, float x2, float y2) = 0;
    virtual void addBezier(Point start, Point control1, Point control2, Point end) = 0;
    virtual void addEllipse(float x, float y, float width, float height) = 0;
    virtual void addRectangle(float x, float y, float width, float height) = 0;
    virtual void rotate(float degrees) = 0;
    virtual void addPath(const IZQOutputPath& other) = 0;
    // 0 even-odd, 1 winding.
    virtual void setFillMode(int mode) = 0;
    // Grown by half the pen's width; false for a negative width.
    virtual bool getBounds(float penWidth, Rect& bounds) const = 0;
    virtual std::unique_ptr<IZQOutputPath> clone() const = 0;
    virtual void reverse() = 0;
    // Becomes the outline of its stroke.
    virtual void widen(const IZQOutputPen& pen) = 0;
    // The corners of the path with its curves split into lines, and where among them each figure starts.
    virtual void getPolygons(float tolerance, std::vector<Point>& points, std::vector<int>& starts) const = 0;
    virtual void transform(const TransformMatrix& matrix) = 0;
    // An upright rectangle moves to whole pixels; false, and nothing changes, for any other path.
    virtual bool snapRectangle() = 0;
    virtual bool containsPoint(float x, float y) const = 0;
    // Null: a hairline.
    virtual bool strokeContainsPoint(const IZQOutputPen* pen, float x, float y) const = 0;
};

}
