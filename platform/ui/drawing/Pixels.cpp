/*
 * Rounds edges, rectangles and line widths to whole pixels of the canvas, and leaves them as they
 * are where the transform turns them.
 */
#include "platform/ui/drawing/Pixels.h"

#include <cmath>

namespace {
struct Pixels {
    int first, count;
};

Pixels pixelsBetween(double start, double end, double border) {
    // From 10.2 to 10.9 the middle is 10.55, so pixel 10 is taken; a tenth of a pixel or less gets
    // none.
    if (end - start < 1) return {int(std::floor((start + end) / 2)), end - start > 0.1};
    const int first = int(std::floor(start + border / 2));
    return {first, int(std::floor(end - border / 2)) + 1 - first};
}
}

int nearestPixel(double edge) { return int(std::floor(edge + 0.5)); }

QRect pixelsOf(const QRectF& rect, double border) {
    const Pixels across = pixelsBetween(rect.left(), rect.right(), border);
    const Pixels down = pixelsBetween(rect.top(), rect.bottom(), border);
    return {across.first, down.first, across.count, down.count};
}

QRectF onPixels(const QRectF& rect, const QTransform& transform, double border) {
    if (!isUpright(transform) || !transform.isInvertible()) return rect;
    const double borderPixels = border * std::abs(transform.m11());
    const QRectF exact = transform.mapRect(rect);
    // Without a border 1 is passed, which rounds both edges as nearestPixel does: 10.4 to 20.4
    // becomes pixels 10 to 19.
    QRect pixels = pixelsOf(exact, borderPixels > 0 ? std::min(1.0, borderPixels) : 1);
    const bool isSquare = std::abs(exact.width() - exact.height()) < 1e-3;
    if (isSquare) pixels.setHeight(pixels.width()); // a circle stays one
    return transform.inverted().mapRect(QRectF(pixels));
}

double inWholePixels(double lineWidth, const QTransform& transform) {
    const double scale = std::abs(transform.m11());
    if (!isUpright(transform) || scale == 0) return lineWidth;
    // A width of 1 at scale 1.5 becomes 2 pixels, which is 1.33 in the caller's coordinates.
    return std::max(1.0, std::round(lineWidth * scale)) / scale;
}
