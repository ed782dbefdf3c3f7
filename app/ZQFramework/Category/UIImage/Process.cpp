/*
 * Resizes images and turns their pixels upright. Two ways lead there: scaleToSize and the limit
 * methods draw the image into a new canvas, while redrawnUpright picks a transform and a
 * transposition by the orientation and hands both to resizedImage. These two choices must agree,
 * or the pixels miss the canvas. Images that already fit or stand upright come back as they are.
 */
#include "app/ZQFramework/Category/UIImage/Process.h"

#include "platform/core/Log.h"

namespace {
// Both sides must fit, and an equal side counts as fitting.
bool liesWithin(const UIImage& image, const QSizeF& limit) {
    return image.size().width() <= limit.width() && image.size().height() <= limit.height();
}

bool liesOnItsSide(const UIImage& image) {
    const auto orientation = image.orientation();
    return orientation == UIImage::Left || orientation == UIImage::LeftMirrored ||
           orientation == UIImage::Right || orientation == UIImage::RightMirrored;
}
}

UIImage thumbnailImageWithWidth(const UIImage& image, int width) {
    // The image goes through JPEG and back before it is shrunk, so transparency is lost. A failed
    // encoding or decoding shows up here as a null image.
    const UIImage copy = UIImage::imageWithData(scaleToSize(image, image.size()).jpegData(0.9));
    if (!copy) {
        LogWarning("Image source is NULL.");
        return {};
    }
    // A width of 100 at a screen scale of 2 makes a limit of 200 for both sides. A smaller picture
    // is not enlarged, as scaleToLimitSize returns it unchanged.
    const int side = int(width * UIImage::screenScale);
    const UIImage thumbnail = scaleToLimitSize(copy, QSizeF(side, side));
    if (!thumbnail) LogWarning("Thumbnail image not created from image source.");
    return thumbnail;
}

UIImage resizedImage(const UIImage& image, const QSizeF& size, const QTransform& transform,
                     bool drawTransposed, Qt::TransformationMode quality) {
    // Rounds outwards to whole pixels: 100.2 by 50 becomes 101 by 50. For a transposed drawing the
    // pixels are scaled to the swapped size, which the transform then turns back to the canvas.
    const QSize whole = QRectF({}, size).toAlignedRect().size();
    const QImage pixels =
        image.pixels().scaled(drawTransposed ? whole.transposed() : whole, Qt::IgnoreAspectRatio, quality);
    const auto paint = [&](QPainter& painter) {
        // The pixels have their final size by now, so smoothing would only blur them a second
        // time.
        painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform, false);
        painter.setTransform(transform, true);
        painter.drawImage(QRectF(pixels.rect()), pixels);
    };
    return UIImage::draw(whole, paint, 1, !image.hasAlpha());
}

UIImage redrawnUpright(const UIImage& image, const QSizeF& size, Qt::TransformationMode quality) {
    return resizedImage(image, size, transformForOrientation(image, size), liesOnItsSide(image), quality);
}

UIImage fixOrientation(const UIImage& image) {
    if (image.orientation() == UIImage::Up) return image;
    return redrawnUpright(image, image.size(), Qt::SmoothTransformation);
}

UIImage scaleToSize(const UIImage& image, const QSizeF& size) {
    return UIImage::draw(
        size,
        [&](QPainter& painter) {
            image.drawInRect(painter, {{}, size});
        },
        image.scale());
}

// An image of 400 by 200 with a limit of 100 by 100 becomes 100 by 50.
UIImage scaleToLimitSize(const UIImage& image, const QSizeF& limit) {
    if (liesWithin(image, limit)) return image;
    return scaleToSize(image, image.size().scaled(limit, Qt::KeepAspectRatio));
}

// The same 400 by 200 image becomes 200 by 100 here. Since the shorter side has to reach the limit
// as well, one of 400 by 50 grows to 800 by 100.
UIImage scaleToLimitSize2(const UIImage& image, const QSizeF& limit) {
    if (liesWithin(image, limit)) return image;
    return scaleToSize(image, image.size().scaled(limit, Qt::KeepAspectRatioByExpanding));
}

// QTransform takes m11, m12, m21, m22, dx, dy, so x' = m11 x + m21 y + dx and y' = m12 x + m22 y +
// dy. The offsets bring flipped pixels back onto the canvas: UpMirrored at a width of 100 sends x
// = 30 to 70. The last four cases swap x and y and expect pixels h wide and w high. For Left at
// 300 by 200, the corner (200, 300) lands on (300, 0).
QTransform transformForOrientation(const UIImage& image, const QSizeF& size) {
    const double w = size.width(), h = size.height();
    switch (image.orientation()) {
    case UIImage::Up:
        return {};
    case UIImage::UpMirrored:
        return {-1, 0, 0, 1, w, 0};
    case UIImage::Down:
        return {-1, 0, 0, -1, w, h};
    case UIImage::DownMirrored:
        return {1, 0, 0, -1, 0, h};
    case UIImage::Left:
        return {0, -1, 1, 0, 0, h};
    case UIImage::LeftMirrored:
        return {0, 1, 1, 0, 0, 0};
    case UIImage::Right:
        return {0, 1, -1, 0, w, 0};
    case UIImage::RightMirrored:
        return {0, -1, -1, 0, w, h};
    }
    return {};
}
