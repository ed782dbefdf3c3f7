/*
 * Draws simple images from colours, sizes and text. Each function works out a size and gives
 * UIImage::draw a function that paints on a canvas of that size.
 */
#include "app/ZQFramework/Spare/UIImage/Factory.h"

#include "platform/ui/UIColor.h"
#include "platform/ui/text/TextLayout.h"

UIImage imagePureColorWithRect(const QRectF& rect, const QColor& color) {
    return UIImage::draw(
        rect.size(), [&](QPainter& painter) { painter.fillRect(rect, color); }, 1);
}

UIImage imageWithWithColor(const QColor& color, const QSizeF& size, double cornerRadius) {
    return UIImage::draw(size, [&](QPainter& painter) {
        painter.setPen(Qt::NoPen);
        painter.setBrush(color);
        painter.drawRoundedRect(QRectF({}, size), cornerRadius, cornerRadius);
    });
}

UIImage imageWithRadius(double radius, const QColor& color, double borderWidth, const QColor& borderColor) {
    const QRectF area(0, 0, 2 * radius, 2 * radius);
    return UIImage::draw(area.size(), [&](QPainter& painter) {
        // Without a border the pen has to be switched off, since QPainter would otherwise draw
        // with its default one.
        painter.setPen(borderWidth > 0 ? QPen(borderColor, borderWidth) : QPen(Qt::NoPen));
        painter.setBrush(color);
        // Half of the pen lies outside the ellipse, so it is drawn smaller to keep the border
        // uncut: radius 20 with border 2 gives an ellipse 36 wide in an area of 40, and the stroke
        // reaches 38.
        painter.drawEllipse(area.adjusted(borderWidth, borderWidth, -borderWidth, -borderWidth));
    });
}

UIImage clearImageWithSize(const QSizeF& size) {
    // Painting nothing leaves the canvas as it was made.
    return UIImage::draw(size, [](QPainter&) {});
}

UIImage drawStrToImage(const UIImage& image, const QString& caption, int fontSize) {
    constexpr double margin = 10; // below the caption
    TextLayout::Options options;
    options.font = UIFont::systemFontOfSize(fontSize);
    options.color = UIColor::grayColor();
    const TextLayout text(caption, options);
    const QSizeF size(image.size().width(), image.size().height() + text.size().height() + margin);
    return UIImage::draw(size, [&](QPainter& painter) {
        image.drawAtPoint(painter, {});
        // Centres the caption right under the image: with a width of 200 and a caption of 80 it
        // starts at 60. The margin is left over below it.
        text.draw(painter, {(size.width() - text.size().width()) / 2, image.size().height()});
    });
}
