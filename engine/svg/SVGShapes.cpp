/*
 * Builds the labels for a drawing's basic shapes and turns each into a path. makeShapeLabel picks
 * the class by tag kind. The constructors read the attributes once into numbers and set the
 * bounds; addToPath later works from these alone and says whether it added anything. For
 * rectangles, circles and ellipses the bounds are the geometry itself, while lines and polygons
 * keep their points as well.
 */
#include "engine/canvas/IZQOutputPath.h"
#include "engine/svg/CSVGPathLabel.h"
#include "engine/svg/SVGNumbers.h"
#include "engine/text/Numbers.h"

#include <algorithm>

namespace engine {

namespace {

// A rectangle, with round corners only when both radii are above zero.
class CSVGRectLabel : public CSVGShapeLabel {
public:
    CSVGRectLabel(int startIndex, SharedAttributes attributes)
        : CSVGShapeLabel(TagKind::SvgRect, startIndex, std::move(attributes)),
          rx(numberOf("rx")),
          ry(numberOf("ry")) {
        float x = numberOf("x"), y = numberOf("y");
        bounds = {x, y, x + numberOf("width"), y + numberOf("height")};
        // One radius stands for both, and no corner is larger than half a side.
        if (textOf("rx").empty()) rx = ry;
        if (textOf("ry").empty()) ry = rx;
        // The limits come after the copying, so each radius is cut to its own side. With a width
        // of 100, a height of 20 and only ry = 30, rx stays 30 and ry becomes 10.
        rx = std::min(rx, bounds.width() / 2);
        ry = std::min(ry, bounds.height() / 2);
    }

    bool addToPath(IZQOutputPath& path) const override {
        auto [left, top, right, bottom] = bounds;
        if (rx > 0 && ry > 0) {
            addRounded(path);
            return true;
        }
        path.moveTo(left, top);
        path.lineTo(right, top);
        path.lineTo(right, bottom);
        path.lineTo(left, bottom);
        path.closeFigure();
        return true;
    }

private:
    // Goes round from behind the top left corner: top, right, bottom, left, with a curve after
    // each side. Each piece must begin where the last one ended.
    void addRounded(IZQOutputPath& path) const {
        auto [left, top, right, bottom] = bounds;
        constexpr float reach = 0.4477f; // of a circle's control points from the corner
        // Measured from the corner, not from where the curve begins: a radius of 10 puts the
        // control points 4.477 from the corner, so 5.523 along from the curve's ends.
        const float a = reach * rx, b = reach * ry;
        path.moveTo(left + rx, top);
        path.lineTo(right - rx, top);
        path.cubicTo({right - a, top}, {right, top + b}, {right, top + ry});
        path.lineTo(right, bottom - ry);
        path.cubicTo({right, bottom - b}, {right - a, bottom}, {right - rx, bottom});
        path.lineTo(left + rx, bottom);
        path.cubicTo({left + a, bottom}, {left, bottom - b}, {left, bottom - ry});
        path.lineTo(left, top + ry);
        path.cubicTo({left, top + b}, {left + a, top}, {left + rx, top});
        path.closeFigure();
    }

    float rx;
    float ry;
};

class CSVGCircleLabel : public CSVGShapeLabel {
public:
    CSVGCircleLabel(int startIndex, SharedAttributes attributes)
        : CSVGShapeLabel(TagKind::SvgCircle, startIndex, std::move(attributes)) {
        float x = numberOf("cx"), y = numberOf("cy"), r = numberOf("r");
        // The path is drawn from these bounds, so widening them, say for a stroke, would make the
        // circle itself larger.
        bounds = {x - r, y - r, x + r, y + r};
    }

    bool addToPath(IZQOutputPath& path) const override {
        path.addArc(bounds, 0, 360);
        return true;
    }
};

class CSVGEllipseLabel : public CSVGShapeLabel {
public:
    CSVGEllipseLabel(int startIndex, SharedAttributes attributes)
        : CSVGShapeLabel(TagKind::SvgEllipse, startIndex, std::move(attributes)) {
        float x = numberOf("cx"), y = numberOf("cy"), rx = numberOf("rx"), ry = numberOf("ry");
        // As with the circle, the centre and radii aren't kept; addToPath has only these bounds.
        bounds = {x - rx, y - ry, x + rx, y + ry};
    }

    bool addToPath(IZQOutputPath& path) const override {
        path.startFigure();
        path.addEllipse(bounds.left, bounds.top, bounds.width(), bounds.height());
        return true;
    }
};

// Keeps its two ends apart from the bounds, because those also reckon with the stroke width and
// can't give the line back.
class CSVGLineLabel : public CSVGShapeLabel {
public:
    CSVGLineLabel(int startIndex, SharedAttributes attributes)
        : CSVGShapeLabel(TagKind::SvgLine, startIndex, std::move(attributes)),
          start{numberOf("x1"), numberOf("y1")},
          end{numberOf("x2"), numberOf("y2")} {
        float width = stringToFloat(textOf("stroke-width"), 1);
        bounds = {start.x - width, start.y - width, end.x + width, end.y + width};
    }

    bool addToPath(IZQOutputPath& path) const override {
        path.moveTo(start.x, start.y);
        path.lineTo(end.x, end.y);
        return true;
    }

private:
    Point start;
    Point end;
};

// Lines from point to point; a polygon's last one leads back to the first.
class CSVGPolyLineLabel : public CSVGShapeLabel {
public:
    CSVGPolyLineLabel(TagKind kind, int startIndex, SharedAttributes attributes)
        : CSVGShapeLabel(kind, startIndex, std::move(attributes)) {
        std::vector<float> numbers = readSVGNumbers(textOf("points"));
        // Numbers count in pairs, and an odd one at the end is dropped: "1,2 3,4 5" gives two
        // points.
        for (size_t i = 0; i + 1 < numbers.size(); i += 2) {
            Point point{numbers[i], numbers[i + 1]};
            // The first point starts the bounds, so that they don't also take in whatever they
            // held before.
            if (points.empty()) bounds = {point.x, point.y, point.x, point.y};
            widen(bounds, point);
            points.push_back(point);
        }
    }

    bool addToPath(IZQOutputPath& path) const override {
        // Without a point there is no front() to begin at, and the caller learns that nothing was
        // added.
        if (points.empty()) return false;
        path.moveTo(points.front().x, points.front().y);
        for (size_t i = 1; i < points.size(); ++i)
            path.lineTo(points[i].x, points[i].y);
        // The only difference between the two kinds that share this class.
        if (getKind() == TagKind::SvgPolygon) path.closeFigure();
        return true;
    }

private:
    std::vector<Point> points;
};

}

// Passes the attributes on to the new label. Every kind without a case of its own becomes an image
// label, so a new shape needs a case here.
std::unique_ptr<CSVGShapeLabel> makeShapeLabel(TagKind kind, int startIndex, SharedAttributes attributes) {
    switch (kind) {
    case TagKind::SvgRect:
        return std::make_unique<CSVGRectLabel>(startIndex, std::move(attributes));
    case TagKind::SvgCircle:
        return std::make_unique<CSVGCircleLabel>(startIndex, std::move(attributes));
    case TagKind::SvgEllipse:
        return std::make_unique<CSVGEllipseLabel>(startIndex, std::move(attributes));
    case TagKind::SvgLine:
        return std::make_unique<CSVGLineLabel>(startIndex, std::move(attributes));
    case TagKind::SvgPolyline:
    case TagKind::SvgPolygon:
        return std::make_unique<CSVGPolyLineLabel>(kind, startIndex, std::move(attributes));
    case TagKind::SvgPath:
        return std::make_unique<CSVGPathLabel>(startIndex, std::move(attributes));
    default:
        return std::make_unique<CSVGImageLabel>(startIndex, std::move(attributes));
    }
}

}
