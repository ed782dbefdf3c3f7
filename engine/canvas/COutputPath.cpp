/*
 * Builds and queries a vector outline held in one QPainterPath. Methods that add geometry pass it
 * on to that path and set newFigure, the flag by which joinFigureAt decides for addLine and
 * addBezier whether to open a figure or to connect to the last point. Queries work on data derived
 * from the path: a stroked outline for hits on a line, flattened polygons for a given tolerance,
 * or the upright rectangle recognised from its elements. Rotating, transforming, reversing and
 * widening replace the whole path by a changed one.
 */
#include "engine/canvas/COutputPath.h"

#include "engine/canvas/COutputPen.h"
#include "engine/canvas/QtGeometry.h"

#include <cmath>

#include <QPainterPathStroker>

namespace engine {

namespace {

QPainterPath strokeOutline(const QPainterPath& path, const QPen& pen) {
    return QPainterPathStroker(pen).createStroke(path);
}

// The middle of the pixel that the point rounds to.
QPointF pixelAt(float x, float y) { return {std::round(x) + 0.5, std::round(y) + 0.5}; }

}

std::vector<IZQOutputPath::Step> COutputPath::getSteps() const {
    std::vector<Step> steps;
    auto pointAt = [this](int i) {
        QPointF point = path.elementAt(i);
        return Point{static_cast<float>(point.x()), static_cast<float>(point.y())};
    };
    for (int i = 0; i < path.elementCount(); ++i) {
        if (path.elementAt(i).isCurveTo()) {
            // Qt keeps a cubic as three elements in a row, the curve element and two that hold its
            // data. One step takes all three, so the index skips the other two. Quadratic curves
            // come out as cubics as well, because Qt converts them when they are added.
            steps.push_back({Step::Cubic, {pointAt(i), pointAt(i + 1), pointAt(i + 2)}});
            i += 2;
        } else {
            steps.push_back({path.elementAt(i).isMoveTo() ? Step::Move : Step::Line, {pointAt(i)}});
        }
    }
    return steps;
}

Point COutputPath::getLastPoint() const {
    QPointF last = path.currentPosition();
    return {static_cast<float>(last.x()), static_cast<float>(last.y())};
}

void COutputPath::moveTo(float x, float y) {
    path.moveTo(x, y);
    newFigure = false;
}

void COutputPath::lineTo(float x, float y) {
    path.lineTo(x, y);
    newFigure = false;
}

void COutputPath::quadTo(Point control, Point end) {
    path.quadTo(toQt(control), toQt(end));
    newFigure = false;
}

void COutputPath::cubicTo(Point control1, Point control2, Point end) {
    path.cubicTo(toQt(control1), toQt(control2), toQt(end));
    newFigure = false;
}

void COutputPath::addArc(const Rect& oval, float startAngle, float sweepAngle,
                         const TransformMatrix* transform) {
    if (oval.left >= oval.right || oval.top >= oval.bottom || sweepAngle == 0) return;
    bool isWhole = std::abs(sweepAngle) >= 360;
    // A full turn looks the same from anywhere, so 450 degrees from 90 become 360 from 0, and the
    // direction survives in the sign.
    if (isWhole) startAngle = 0, sweepAngle = sweepAngle > 0 ? 360.0f : -360.0f;
    // Qt's angles run against the clock.
    QPainterPath arc;
    arc.arcMoveTo(toQt(oval), -startAngle);
    arc.arcTo(toQt(oval), -startAngle, -sweepAngle);
    if (isWhole) arc.closeSubpath();
    // The arc is built apart so that the transform reaches it alone and not the earlier figures.
    // It brings its own move, so no line leads to it, but an addLine after it connects to it.
    path.addPath(transform ? toQt(*transform).map(arc) : arc);
    newFigure = false;
}

void COutputPath::reset() {
    path.clear();
    newFigure = true;
}

void COutputPath::startFigure() {
    // This move is a placeholder. Qt lets a move replace the one directly before it, so the origin
    // vanishes when joinFigureAt moves to the real start.
    path.moveTo(0, 0);
    newFigure = true;
}

void COutputPath::closeFigure() {
    path.closeSubpath();
    newFigure = true;
}

// Opens a figure at the point or draws a line to it from the last one. Gaps of at most 0.001 on
// both axes count as touching, which avoids tiny extra lines between pieces that were meant to
// meet.
void COutputPath::joinFigureAt(Point point) {
    Point last = getLastPoint();
    if (newFigure)
        path.moveTo(toQt(point));
    else if (std::abs(last.x - point.x) > 0.001f || std::abs(last.y - point.y) > 0.001f)
        path.lineTo(toQt(point));
    newFigure = false;
}

void COutputPath::addLine(float x1, float y1, float x2, float y2) {
    joinFigureAt({x1, y1});
    path.lineTo(x2, y2);
}

void COutputPath::addBezier(Point start, Point control1, Point control2, Point end) {
    joinFigureAt(start);
    path.cubicTo(toQt(control1), toQt(control2), toQt(end));
}

void COutputPath::addEllipse(float x, float y, float width, float height) {
    path.addEllipse(QRectF(x, y, width, height));
    newFigure = true;
}

void COutputPath::addRectangle(float x, float y, float width, float height) {
    path.addRect(x, y, width, height);
    newFigure = true;
}

void COutputPath::rotate(float degrees) { path = QTransform().rotate(degrees).map(path); }

void COutputPath::addPath(const IZQOutputPath& other) {
    path.addPath(of(other));
    newFigure = true;
}

void COutputPath::setFillMode(int mode) {
    // Values other than 0 and 1 leave the rule as it was.
    if (mode == 0) path.setFillRule(Qt::OddEvenFill);
    if (mode == 1) path.setFillRule(Qt::WindingFill);
}

bool COutputPath::getBounds(float penWidth, Rect& bounds) const {
    if (penWidth < 0) return false;
    float half = penWidth / 2;
    // The box also encloses the control points, so it may be larger than the curves themselves. A
    // pen of width 4 adds 2 on each side; a negative width leaves the caller's bounds untouched.
    bounds = fromQt(path.controlPointRect().adjusted(-half, -half, half, half));
    return true;
}

std::unique_ptr<IZQOutputPath> COutputPath::clone() const { return std::make_unique<COutputPath>(*this); }

void COutputPath::reverse() {
    path = path.toReversed();
    newFigure = true;
}

void COutputPath::widen(const IZQOutputPen& pen) {
    path = strokeOutline(path, static_cast<const COutputPen&>(pen).toQPen());
    // A stroke's outline can overlap itself where the line crosses or bends, and the winding rule
    // keeps those places filled.
    path.setFillRule(Qt::WindingFill);
}

void COutputPath::getPolygons(float tolerance, std::vector<Point>& points, std::vector<int>& starts) const {
    points.clear();
    starts.clear();
    // Qt splits curves until they are within a quarter of a unit.
    double zoom = 0.25 / std::max(tolerance, 0.001f);
    for (const QPolygonF& polygon : path.toSubpathPolygons(QTransform::fromScale(zoom, zoom))) {
        // A polygon runs from its own start up to the next one's, the last up to the end of
        // points.
        starts.push_back(static_cast<int>(points.size()));
        for (const QPointF& point : polygon)
            points.push_back({static_cast<float>(point.x() / zoom), static_cast<float>(point.y() / zoom)});
    }
}

void COutputPath::transform(const TransformMatrix& matrix) { path = toQt(matrix).map(path); }

std::optional<QRectF> COutputPath::toRectangle() const {
    constexpr double tolerance = 1.0 / 4096;
    if (path.elementCount() != 5) return {};
    QPointF corners[5];
    for (int i = 0; i < 5; i++) {
        if (path.elementAt(i).type != (i ? QPainterPath::LineToElement : QPainterPath::MoveToElement))
            return {};
        corners[i] = path.elementAt(i);
    }
    // Equal to neither true nor false, so the first side may run either way.
    int previousAxis = -1;
    for (int i = 0; i < 4; i++) {
        QPointF step = corners[i + 1] - corners[i];
        bool across = std::abs(step.x()) >= tolerance, down = std::abs(step.y()) >= tolerance;
        // Equal flags mean a slanted side or one without length. A side along the same axis as the
        // one before is no corner.
        if (across == down || across == previousAxis) return {};
        previousAxis = across;
    }
    if ((corners[4] - corners[0]).manhattanLength() >= 2 * tolerance) return {};
    // Opposite corners are enough, but the path may have been drawn from any corner and in either
    // direction, hence the ordering.
    return QRectF(corners[0], corners[2]).normalized();
}

bool COutputPath::snapRectangle() {
    std::optional<QRectF> rectangle = toRectangle();
    if (!rectangle) return false;
    // Must be read before the path is cleared. It becomes the current point again, unrounded, so
    // that later pieces continue from where the figure began.
    QPointF start = path.elementAt(0);
    Rect rect = fromQt(*rectangle);
    roundRectToPixels(rect);
    path.clear();
    path.addRect(toQt(rect));
    path.moveTo(start);
    newFigure = false;
    return true;
}

bool COutputPath::containsPoint(float x, float y) const { return path.contains(pixelAt(x, y)); }

bool COutputPath::strokeContainsPoint(const IZQOutputPen* pen, float x, float y) const {
    QPen stroke = pen ? static_cast<const COutputPen*>(pen)->toQPen() : QPen(Qt::black, 1);
    return strokeOutline(path, stroke).contains(pixelAt(x, y));
}

}
