/*
 * Converts between the screens' points and the engine's pixels by one constant factor, the
 * platform's screenScale, multiplying on the way to the engine and dividing on the way back.
 */
#include "app/Services/OpenBooks/Kernel/ScreenPixels.h"

#include "platform/ui/UIImage.h"

namespace {
constexpr double scale = UIImage::screenScale;
}

QPointF pixelPointFromPoint(QPointF point) { return point * scale; }
QSizeF pixelSizeFromPoints(QSizeF size) { return size * scale; }
QSizeF pointSizeFromPixels(QSizeF size) { return size / scale; }

QRectF pointRectFromPixels(const QRectF& rect) {
    return {rect.topLeft() / scale, pointSizeFromPixels(rect.size())};
}

// Cuts off towards zero rather than rounding: at a scale of 3, 10.5 points give 31 pixels, not 32.
int pixelsFromPoints(double length) { return int(length * scale); }
int pointsFromPixels(double length) { return int(length / scale); }

engine::Point enginePoint(QPointF point) {
    const QPointF pixel = pixelPointFromPoint(point);
    return {float(pixel.x()), float(pixel.y())};
}

QRectF pointRect(const engine::Rect& rect) {
    const double width = std::abs(rect.width()), height = std::abs(rect.height());
    return pointRectFromPixels({rect.left, rect.top, width, height});
}

QImage createImageFromPixels(const engine::RenderedBitmap& bitmap) {
    if (bitmap.pixels.empty()) return {};
    // The QImage built here only borrows the bitmap's memory. The copy owns its pixels, so it may
    // outlive the bitmap.
    return QImage(bitmap.pixels.data(), bitmap.width, bitmap.height, bitmap.rowBytes, QImage::Format_RGB32)
        .copy();
}
