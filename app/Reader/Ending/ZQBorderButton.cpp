/*
 * Paints its own fill and outline.
 */
#include "app/Reader/Ending/ZQBorderButton.h"

#include "platform/core/Classes.h"

#include <QPainter>

REGISTER_CLASS(ZQBorderButton)

void ZQBorderButton::drawRect(QPainter& painter, const QRectF&) {
    // With a borderWidth of 2, a pen 1 wide runs 0.5 inside the bounds, so its outer side just
    // meets the edge.
    const double inset = borderWidth / 4;
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(borderColor, borderWidth / 2));
    painter.setBrush(innerColor);
    painter.drawRoundedRect(bounds().adjusted(inset, inset, -inset, -inset), cornerRadius, cornerRadius);
}

#include "moc_ZQBorderButton.cpp"
