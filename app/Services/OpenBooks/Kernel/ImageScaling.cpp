/*
 * Makes pictures of one colour and brings others to a wanted size, stretched or fitted onto a
 * transparent ground.
 */
#include "app/Services/OpenBooks/Kernel/ImageScaling.h"

#include <QPainter>

QImage imageWithColor(const QColor& color, QSizeF size) {
    if (size.isNull()) return {};
    QImage image(size.toSize(), QImage::Format_ARGB32_Premultiplied);
    image.fill(color);
    return image;
}

QImage scaleToSize(const QImage& image, QSizeF size) {
    return image.scaled(size.toSize(), Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
}

QImage scaleTo(const QImage& image, QSizeF size) {
    QImage result = imageWithColor(Qt::transparent, size);
    if (image.isNull() || result.isNull()) return result;
    // A picture of 200 × 100 for a size of 100 × 100 is fitted to 100 × 50 and starts at (0, 25).
    const QSizeF fitted = image.size().toSizeF().scaled(size, Qt::KeepAspectRatio);
    const QPoint corner(int((size.width() - fitted.width()) / 2), int((size.height() - fitted.height()) / 2));
    QPainter(&result).drawImage(corner, scaleToSize(image, fitted));
    return result;
}
