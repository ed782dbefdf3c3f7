#include "app/ZQ50UI/Labels/ZQ50Label.h"

#include "app/ZQFramework/Category/FontHacker.h"
#include "app/ZQFramework/Category/NSString/Insets.h"
#include "platform/core/Classes.h"

#include <QPainter>

REGISTER_CLASS(ZQ50Label)
REGISTER_CLASS(ZQ50PriceLabel)

void ZQ50Label::setFont(const UIFont& font) {
    ZQLabel::setFont(font ? FontHacker::getNormalFont(font.lineHeight()) : font);
}

QSizeF ZQ50Label::intrinsicContentSize() const {
    const UIEdgeInsets room = insetsValue(insets);
    return ZQLabel::intrinsicContentSize() + QSizeF(room.left() + room.right(), 0);
}

void ZQ50PriceLabel::setStrikeColor(const QColor& color) {
    lineColor = color;
    setNeedsDisplay();
}

void ZQ50PriceLabel::drawRect(QPainter& painter, const QRectF& rect) {
    ZQ50Label::drawRect(painter, rect);
    const QRectF line(bounds().left() + strikeInserts.left(), bounds().center().y() - strikeHeight() / 2,
                      width() - strikeInserts.left() - strikeInserts.right(), strikeHeight());
    painter.fillRect(line, strikeColor());
}

#include "moc_ZQ50Label.cpp"
