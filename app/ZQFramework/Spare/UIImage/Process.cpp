/*
 * Resizes and cuts images. Most functions only work out where the whole image should lie on a new
 * canvas and leave the drawing to redrawn; clipImage copies pixels directly.
 */
#include "app/ZQFramework/Spare/UIImage/Process.h"

#include "app/ZQFramework/Category/UIImage/Process.h"

namespace {
// Scale 1 makes a point a pixel. What place leaves uncovered is not painted, and what sticks out
// is cut off.
UIImage redrawn(const UIImage& image, const QSizeF& size, const QRectF& place) {
    return UIImage::draw(
        size, [&](QPainter& painter) { image.drawInRect(painter, place); }, 1);
}
}

UIImage resizedImageImageSize(const UIImage& image, const QSizeF& size) {
    return redrawn(image, size, {{}, size});
}

UIImage resizedImageImageInAspectFitWithSize(const UIImage& image, const QSizeF& size) {
    // An image of 200 by 100 in a size of 100 by 100 becomes 100 by 50 and moves down by 25.
    QRectF place({}, image.size().scaled(size, Qt::KeepAspectRatio));
    place.moveCenter(QRectF({}, size).center());
    return redrawn(image, size, place);
}

UIImage clipImageWithOriginalImage(const UIImage& image, const QSizeF& size) {
    // Guards the division by the width below.
    if (image.size().isEmpty()) return {};
    const double height = image.size().height() * size.width() / image.size().width();
    return resizedImageImageSize(image, {size.width(), height});
}

UIImage cutFromRect(const UIImage& image, const QRectF& rect) {
    // Moving the image back by the rectangle's origin brings that corner to 0, 0.
    return redrawn(image, rect.size(), {-rect.topLeft(), image.size()});
}

UIImage clipImage(const UIImage& image, const QRectF& rect, double scale) {
    const QImage pixels = image.pixels();
    // Scales points to pixels and widens to whole ones. The intersection keeps copy from adding
    // pixels beyond the image's edge.
    const QRect part = QRectF(rect.topLeft() * scale, rect.size() * scale).toAlignedRect() & pixels.rect();
    return part.isEmpty() ? UIImage() : UIImage(pixels.copy(part));
}

UIImage resizedImage(const UIImage& image, const QSizeF& size, Qt::TransformationMode quality) {
    // An image that fits in both directions is returned untouched, with its own scale.
    const bool liesWithin = image.size().width() <= size.width() && image.size().height() <= size.height();
    return liesWithin ? image : redrawnUpright(image, size, quality);
}
