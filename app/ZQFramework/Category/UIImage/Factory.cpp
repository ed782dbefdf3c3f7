/*
 * Fills a canvas at scale 1 with one colour, so the default size gives a single pixel.
 */
#include "app/ZQFramework/Category/UIImage/Factory.h"

UIImage imageWithColor(const QColor& color, const QSizeF& size) {
    return UIImage::draw(
        size, [&](QPainter& painter) { painter.fillRect(QRectF({}, size), color); }, 1);
}
