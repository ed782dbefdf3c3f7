/*
 * Estimates the cost of a painting step before it is painted and books it against one of two
 * allowances that grow with the bitmap's area. What a page can't do without is booked on work by
 * spend, and an answer of false there means only that nothing would show. Blurs, dashes and
 * strokes marked as ornaments go through trySpend on the smaller allowance, whose answer decides
 * whether they are painted.
 */
#include "engine/canvas/PaintLimit.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace engine {

namespace {

// In bitmaps that are filled.
constexpr double AllowedWork = 1000, AllowedOrnaments = 100;
// A smaller bitmap is counted as this large: one of 10 by 10 pixels still gets 1000 * 120,000 =
// 120 million pixels of work.
constexpr double SmallestBitmap = 300 * 400;

// In pixels that are filled.
constexpr double AllowedForByte = 200;
constexpr size_t LargestCountedFile = 8 << 20;
constexpr double CostOfCall = 500, CostOfEdge = 60, CostOfNewPixel = 8, CostOfDash = 200;

constexpr double EdgesAtCorner = 16; // a wide pen fans out
constexpr double FurthestPixel = 1e7;

double areaOf(const QRectF& rect) { return rect.width() * rect.height(); }

double countedArea(QSize bitmap) { return std::max(areaOf({{}, bitmap}), SmallestBitmap); }

// Along the control points, with no piece longer than given.
double lengthOf(const QPainterPath& path, double longestPiece) {
    double length = 0;
    for (int i = 1; i < path.elementCount(); ++i) {
        const QPointF piece = QPointF(path.elementAt(i)) - QPointF(path.elementAt(i - 1));
        if (!path.elementAt(i).isMoveTo()) length += 1 + std::min(piece.manhattanLength(), longestPiece);
    }
    return length;
}

// The painter follows an edge far beyond the bitmap before it cuts it off.
double followedLength(const QPainterPath& path) { return lengthOf(path, 1 << 16); }

// For each pixel of an edge it looks through the edges that the row has already.
double costOfEdges(double length, const QRectF& area) {
    // The length spread over the rows gives the edges that cross a row, and a row can't have more
    // of them than pixels. A length of 10,000 in an area 50 wide and 99 high gives 100, cut to 50,
    // so a pixel of edge costs 60 + 50. The 1 keeps a flat area from dividing by zero.
    const double edgesInRow = std::min(length / (area.height() + 1), area.width());
    return length * (CostOfEdge + edgesInRow);
}

}

PaintLimit::PaintLimit(QSize bitmap)
    : bitmap(bitmap),
      work(AllowedWork * countedArea(bitmap)),
      ornaments(AllowedOrnaments * countedArea(bitmap)) {}

bool PaintLimit::isReckonable(const QRectF& area) {
    // A comparison with NaN is false, so an edge that is no number is refused like one too far
    // out.
    return std::ranges::all_of(std::array{area.left(), area.top(), area.right(), area.bottom()},
                               [](double edge) { return std::abs(edge) < FurthestPixel; });
}

bool PaintLimit::allowsFill(const QRectF& area, const QRect& clip) {
    if (!isReckonable(area)) return false;
    // The margin gives a rectangle without width or height an area, so that it isn't taken for
    // hidden.
    const QRectF shown = area.adjusted(-1, -1, 1, 1) & QRectF(clip);
    if (shown.isEmpty()) return false;
    work.spend(CostOfCall + areaOf(shown));
    return true;
}

bool PaintLimit::allowsFill(const QPainterPath& shape, const QRect& clip) {
    if (!allowsFill(shape.controlPointRect(), clip)) return false;
    work.spend(costOfEdges(followedLength(shape), shape.controlPointRect()));
    return true;
}

bool PaintLimit::allowsStroke(const QPainterPath& line, double width, const QRect& clip, bool isOrnament) {
    const double reach = 4 * width + 1; // of pointed corners
    const QRectF area = line.controlPointRect().adjusted(-reach, -reach, reach, reach);
    if (!isReckonable(area) || !area.intersects(clip)) return false;
    const double widthOnBitmap = std::min<double>(width, bitmap.width() + bitmap.height());
    const double length = followedLength(line) + EdgesAtCorner * line.elementCount() * widthOnBitmap;
    const double covered = std::min(length * width, areaOf(area & QRectF(clip)));
    // A stroke is filled between two outlines, so its length counts twice.
    const double cost = CostOfCall + costOfEdges(2 * length, area) + covered;
    // The allowance of ornaments is a tenth of the other, and so is the price: a cost of 5000
    // takes 500.
    if (isOrnament) return ornaments.trySpend(cost * AllowedOrnaments / AllowedWork);
    work.spend(cost);
    return true;
}

bool PaintLimit::allowsBlur(const QRect& area) { return ornaments.trySpend(areaOf(area)); }

bool PaintLimit::allowsDashes(const QPainterPath& line, double width, double period) {
    // A line of length 1000 with a period of 10 has 100 dashes; at width 2 they cost 100 * 202 =
    // 20,200.
    return ornaments.trySpend(lengthOf(line, FurthestPixel) / period * (CostOfDash + width));
}

void PaintLimit::allowForFile(size_t bytes) {
    work.allow(AllowedForByte * static_cast<double>(std::min(bytes, LargestCountedFile)));
}

void PaintLimit::spendOnClip(const QPainterPath& shape) {
    constexpr double passes = 4; // it is made, joined with the clip before, set and set again
    work.spend(passes * (CostOfEdge * followedLength(shape) + CostOfCall * shape.elementCount()));
}

void PaintLimit::spendOnNewPixels(double count) { work.spend(CostOfNewPixel * count); }

}
