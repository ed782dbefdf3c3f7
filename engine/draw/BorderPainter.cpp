/*
 * Strokes the borders of a box along the middle of their width, with the rectangle and the corner
 * radii computed once in the constructor. For each side that isn't left out, a single line or the
 * two of a double border become paths, and the shared pen is set anew before each is stroked.
 * Sides run clockwise, and each one draws its own half of a rounded corner, so neighbours with
 * other colours meet on the diagonal.
 */
#include "engine/draw/BorderPainter.h"

#include "engine/css/CSSStyle.h"
#include "engine/css/Colours.h"
#include "engine/draw/BoxPainter.h"
#include "engine/readers/BaseReader.h"

#include <cmath>
#include <utility>

namespace engine {

namespace {

Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
Point operator*(float factor, Point p) { return {factor * p.x, factor * p.y}; }

// The way along a side, clockwise around the box, and from there into the box.
constexpr Point Along[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};
// Along turned by a quarter: side 1 runs {1, 0}, so the box lies at {0, 1} from it, with y growing
// downwards.
Point inwards(int side) { return {-Along[side].y, Along[side].x}; }

// Corners count from the top left one clockwise, as the radii do.
int startCorner(int side) { return (side + 3) % 4; }
int endCorner(int side) { return side; }
int sideBefore(int side) { return (side + 3) % 4; }
int sideAfter(int side) { return (side + 1) % 4; }

Point cornerOf(const Rect& box, int corner) {
    return {corner == 0 || corner == 3 ? box.left : box.right, corner < 2 ? box.top : box.bottom};
}

// Half of a rounded corner's arc: where its middle lies, and the control point towards the side.
constexpr float ArcMiddle = 0.293f, ArcControl = 0.586f;

}

BorderPainter::BorderPainter(PageCanvas& canvas, const BaseLabel& label, const CSSStyle& style,
                             const Rect& rect)
    : canvas(canvas),
      label(label),
      style(style),
      box(insetByBorders(rect, style)),
      radii(cornerRadii(rect, style)) {}

void BorderPainter::draw(int leftOut) {
    for (int side : {SideTop, SideRight, SideBottom, SideLeft})
        if (!(leftOut >> side & 1)) drawSide(side);
}

float BorderPainter::widthOf(int side) const {
    float width = style.resolveLength(style.border[side].width, 0);
    return width < 0 ? 1 : width;
}

void BorderPainter::drawSide(int side) {
    const BorderSide& border = style.border[side];
    if (border.style == BorderStyle::None || std::abs(border.width.value) <= 0.001f) return;
    float width = widthOf(side);
    // Thirds give line, gap, line: a width of 6 makes two strokes of 2 with 2 between them. Below
    // 3 they would get thinner than 1, so one line of the full width is drawn.
    if (border.style == BorderStyle::Double && width >= 3) {
        drawLine(side, Line::Outer, width / 3);
        drawLine(side, Line::Inner, width / 3);
    } else {
        drawLine(side, Line::Single, width);
    }
}

void BorderPainter::drawLine(int side, Line line, float width) {
    auto path = linePath(side, line, width);
    setUpPen(side, width);
    canvas.output.strokePath(*path);
}

std::unique_ptr<IZQOutputPath> BorderPainter::linePath(int side, Line line, float width) const {
    Point along = Along[side], inside = inwards(side);
    Point start = cornerOf(box, startCorner(side)), end = cornerOf(box, endCorner(side));
    // The two lines of a double border lie on both sides of the middle.
    float offset = line == Line::Outer ? -width : line == Line::Inner ? width : 0;
    // The outer line also gets longer at both ends and the inner one shorter, so that they meet
    // those of the next sides: from a top left corner at (10, 10) with width 2 they start at (8,
    // 8) and (12, 12).
    start = start + offset * inside + offset * along;
    end = end + offset * inside - offset * along;

    auto path = canvas.output.createPath();
    if (style.border[side].hasCornerLengths) {
        addEndPieces(*path, side, start, end);
        return path;
    }
    float startRadius = line == Line::Inner ? 0 : radii[startCorner(side)];
    float endRadius = line == Line::Inner ? 0 : radii[endCorner(side)];
    // Square corners are filled by the lines that meet there.
    auto reach = [&](int neighbour) {
        // A neighbour 4 wide reaches 2 beyond the corner point, and so must this line.
        return line == Line::Single ? style.getBorderWidth(neighbour) / 2 : width / 2;
    };
    if (startRadius > 0) {
        // The arc's middle at 45 degrees lies 1 - 0.707 of the radius from both sides, and its
        // tangent meets the side at twice that. Radius 10: from 2.93 along and in, by way of 5.86
        // along, to 10 along.
        Point middle = start + ArcMiddle * startRadius * (along + inside);
        path->moveTo(middle.x, middle.y);
        path->quadTo(start + ArcControl * startRadius * along, start + startRadius * along);
    } else {
        Point first = start - reach(sideBefore(side)) * along;
        path->moveTo(first.x, first.y);
    }
    Point last = endRadius > 0 ? end - endRadius * along : end + reach(sideAfter(side)) * along;
    path->lineTo(last.x, last.y);
    if (endRadius > 0) {
        Point middle = end + ArcMiddle * endRadius * (inside - along);
        path->quadTo(end - ArcControl * endRadius * along, middle);
        Point overlap = middle + 0.5f * (along + inside); // no seam between the sides
        path->lineTo(overlap.x, overlap.y);
    }
    return path;
}

void BorderPainter::addEndPieces(IZQOutputPath& path, int side, Point start, Point end) const {
    float length = std::abs(end.x - start.x) + std::abs(end.y - start.y);
    // The style counts from the left or the top, the line runs clockwise.
    CSSLength atStart = style.border[side].startLength, atEnd = style.border[side].endLength;
    // A bottom border's start length counts from the left, where this line ends.
    if (side == SideBottom || side == SideLeft) std::swap(atStart, atEnd);
    Point first = start + style.resolveLength(atStart, length) * Along[side];
    Point second = end - style.resolveLength(atEnd, length) * Along[side];
    path.moveTo(start.x, start.y);
    path.lineTo(first.x, first.y);
    path.moveTo(second.x, second.y);
    path.lineTo(end.x, end.y);
}

void BorderPainter::setUpPen(int side, float width) {
    IZQOutputPen& pen = canvas.output.getPen();
    pen.setWidth(width);
    const bool isInverted = canvas.isInverted(label);
    constexpr int32_t none = -1, white = 0xFFFFFF;
    int32_t text = style.getTextColor(canvas.defaultTextColour(label), isInverted, canvas.animationTime);
    if (text == none) text = white;
    pen.setColor(canvas.shownLine(style.getBorderColor(side, text, isInverted, canvas.animationTime), label));
    int borderStyle = style.border[side].style;
    bool isDashed = borderStyle == BorderStyle::Dotted || borderStyle == BorderStyle::Dashed;
    float dash = borderStyle == BorderStyle::Dashed ? 3 * width : width;
    float pattern[] = {dash, dash};
    if (isDashed) pen.setDashPattern(pattern, 2, 0);
    // Set for solid lines too, as the pen may still be dashed from the side before.
    pen.setDashStyle(isDashed ? IZQOutputPen::Dashed : IZQOutputPen::Solid);
}

}
