/*
 * Turns rectangles and paths into sets of whole pixels and answers questions about them. Shapes
 * are first rounded by the regionOf functions, and QRegion then does the set arithmetic.
 */
#include "engine/canvas/COutputRegion.h"

#include "engine/canvas/COutputPath.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// Bounds the coordinates so that widths, up to twice this and one more, still fit an int.
constexpr int Far = 1 << 29;

int roundedEdge(float value) {
    // A value that is not a number would pass through the clamp and has no defined rounding.
    if (std::isnan(value)) return 0;
    return static_cast<int>(std::lround(std::clamp(value, -1.0f * Far, 1.0f * Far)));
}

}

QRegion regionOf(const Rect& rect) {
    Rect ordered = rect;
    normalizeRect(ordered);
    QPoint topLeft(roundedEdge(ordered.left), roundedEdge(ordered.top));
    QPoint bottomRight(roundedEdge(ordered.right), roundedEdge(ordered.bottom));
    // QRect includes its bottom right pixel, while a Rect ends before it. Edges at 0.4 and 10.6
    // round to 0 and 11 and cover the pixels 0 to 10.
    return QRect(topLeft, bottomRight - QPoint(1, 1));
}

QRegion regionOf(const QPainterPath& path) {
    return QRegion(path.toFillPolygon().toPolygon(), path.fillRule());
}

QRegion COutputRegion::everything() { return QRect(QPoint(-Far, -Far), QPoint(Far, Far)); }

void COutputRegion::intersectPath(const IZQOutputPath& path) { region &= regionOf(COutputPath::of(path)); }

void COutputRegion::unionPath(const IZQOutputPath& path) { region |= regionOf(COutputPath::of(path)); }

bool COutputRegion::containsPoint(float x, float y) const {
    return region.contains(QPoint(roundedEdge(x), roundedEdge(y)));
}

Rect COutputRegion::getBounds() const {
    // Stands for an unlimited region, whereas an empty one yields four zeros.
    if (region == everything()) return {0, 0, -1, -1};
    QRect bounds = region.boundingRect();
    return {static_cast<float>(bounds.left()), static_cast<float>(bounds.top()),
            static_cast<float>(bounds.left() + bounds.width()),
            static_cast<float>(bounds.top() + bounds.height())};
}

}
