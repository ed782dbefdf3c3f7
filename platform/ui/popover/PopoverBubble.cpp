/*
 * Places and draws a popover with an arrow. pointAt() chooses the side, fits the size into the
 * superview, sets the content's frame and computes the outline; the shadow and drawRect() then
 * both use that outline. The bubble must already be in a superview when pointAt() is called.
 */
#include "platform/ui/popover/PopoverBubble.h"

#include <QPainter>

namespace {
constexpr double bubbleMargin = 6; // from the screen's edges

// Where there is too little room, the lower limit holds.
double keptBetween(double value, double lowest, double highest) {
    return std::max(lowest, std::min(value, highest));
}
}

PopoverBubble::PopoverBubble(const PopoverTheme& theme) : theme(theme) {
    setOpaque(false);
    content->setCornerRadius(theme.cornerRadius);
    addSubview(content);
    if (!theme.shadowColor.isValid()) return;
    setShadowColor(theme.shadowColor);
    setShadowOpacity(1);
    setShadowOffset({0, 0});
    layer()->setShadowRadius(theme.shadowBlurRadius / 2);
}

void PopoverBubble::pointAt(const QRectF& target, const QSizeF& contentSize, PopoverArrow arrow) {
    const QRectF room = superview()->bounds().marginsRemoved(QMarginsF() + bubbleMargin);
    QSizeF size = contentSize.grownBy(theme.contentInsets) + QSizeF(0, theme.arrowHeight);
    const double above = target.top() - room.top();
    const double below = room.bottom() - target.bottom();
    // With equal room on both sides the arrow points down and the popover lies above.
    const bool pointsUp = arrow == PopoverArrow::UpOrDown ? below > above : arrow == PopoverArrow::Up;
    size = size.boundedTo(room.size());

    // In a superview 375 wide, a bubble 200 wide for a target centred at 350 would start at 250;
    // the limit of 369 - 200 makes it 169.
    const double x =
        keptBetween(target.center().x() - size.width() / 2, room.left(), room.right() - size.width());
    const double y = keptBetween(pointsUp ? target.bottom() : target.top() - size.height(), room.top(),
                                 room.bottom() - size.height());
    setFrame({QPointF(std::round(x), std::round(y)), size});

    const QRectF body = pointsUp ? bounds().adjusted(0, theme.arrowHeight, 0, 0)
                                 : bounds().adjusted(0, 0, 0, -theme.arrowHeight);
    content->setFrame(insetRect(body, theme.contentInsets));
    // The tip is given in the bubble's own coordinates: 350 - 169 = 181 in that example.
    outline = outlineAround(body, target.center().x() - frame().x(), pointsUp);
    setShadowPath(outline);
    setNeedsDisplay();
}

QPainterPath PopoverBubble::outlineAround(const QRectF& body, double tipX, bool pointsUp) const {
    QPainterPath shape;
    shape.addRoundedRect(body, theme.cornerRadius, theme.cornerRadius);
    if (theme.arrowHeight <= 0) return shape;
    const double half = theme.arrowBase / 2;
    // Keeps the arrow's foot off the rounded corners, even if the tip then misses the target's
    // centre.
    const double x = keptBetween(tipX, theme.cornerRadius + half, width() - theme.cornerRadius - half);
    const double foot = pointsUp ? body.top() : body.bottom();
    QPainterPath arrow;
    // Reaches into the middle of the body, so that the two shapes overlap and unite into one
    // outline without a line at the foot.
    arrow.addPolygon(QPolygonF({{x - half, foot},
                                {x, pointsUp ? 0 : height()},
                                {x + half, foot},
                                {x, body.center().y()},
                                {x - half, foot}}));
    return shape.united(arrow);
}

void PopoverBubble::drawRect(QPainter& painter, const QRectF&) {
    painter.fillPath(outline, theme.fillColor);
    if (!theme.strokeColor.isValid() || theme.strokeColor == theme.fillColor) return;
    painter.strokePath(outline, QPen(theme.strokeColor, 1));
}

#include "moc_PopoverBubble.cpp"
