/*
 * Draws a short text in a pill and keeps it centred on an anchor of its parent. Whatever changes
 * the text, the font, the alignment, the least side or the parent's geometry ends in settle(),
 * which works out size and place anew. A drag touches only the transform, so the place from
 * settle() remains. A tap or a long enough drag emits dismissed(), and the text stays until the
 * owner changes it.
 */
#include "platform/ui/components/BadgeView.h"

#include "platform/ui/Look.h"
#include "platform/ui/UIPanGestureRecognizer.h"
#include "platform/ui/UITapGestureRecognizer.h"

#include <QPainter>

namespace {
constexpr double tearingDistance = 40;
constexpr double badgePadding = 4; // beside the text

// Where on its parent a badge has its centre, as parts of the parent's size.
QPointF anchor(BadgeView::Alignment alignment) {
    switch (alignment) {
    case BadgeView::TopLeft:
        return {0, 0};
    case BadgeView::TopRight:
        return {1, 0};
    case BadgeView::TopCenter:
        return {0.5, 0};
    case BadgeView::CenterLeft:
        return {0, 0.5};
    case BadgeView::CenterRight:
        return {1, 0.5};
    case BadgeView::BottomLeft:
        return {0, 1};
    case BadgeView::BottomRight:
        return {1, 1};
    case BadgeView::BottomCenter:
        return {0.5, 1};
    case BadgeView::Center:
        break;
    }
    // Also the answer for a value outside the enum.
    return {0.5, 0.5};
}
}

BadgeView::BadgeView(UIView* parent, Alignment alignment) : place(alignment) {
    setTextColor(Qt::white);
    setTextAlignment(NSTextAlignment::Center);
    // This already calls settle(), before there is a parent; only the size is set then.
    setFont(UIFont::systemFontOfSize(Look::badgeSize));
    parent->addSubview(this);
    connect(parent, &UIView::geometryChanged, this, &BadgeView::settle);
    settle();
}

void BadgeView::setAlignment(Alignment alignment) {
    place = alignment;
    settle();
}

void BadgeView::setLeastSide(double side) {
    leastSide = side;
    settle();
}

void BadgeView::makeDismissible() {
    setUserInteractionEnabled(true);
    addGestureRecognizer(
        make<UITapGestureRecognizer>(this, [this](UIGestureRecognizer&) { emit dismissed(); }));
    addGestureRecognizer(
        make<UIPanGestureRecognizer>(this, [this](UIGestureRecognizer& drag) { followDrag(drag); }));
}

void BadgeView::followDrag(UIGestureRecognizer& gesture) {
    // Measured in the parent, which does not move along with the badge.
    const QPointF way = static_cast<UIPanGestureRecognizer&>(gesture).translationInView(superview());
    if (gesture.state() == UIGestureRecognizer::Began || gesture.state() == UIGestureRecognizer::Changed)
        return setTransform(QTransform::fromTranslate(way.x(), way.y()));
    // A way of (30, 30) is 42.4 long and tears the badge off; (24, 32) is exactly 40 and does not.
    // A cancelled drag never tears it.
    const bool isTorn =
        gesture.state() == UIGestureRecognizer::Ended && std::hypot(way.x(), way.y()) > tearingDistance;
    // The transform is taken back in both cases, so that the next text appears in the usual place.
    animate(isTorn ? 0 : 0.2, [this] { setTransform({}); });
    if (isTorn) emit dismissed();
}

void BadgeView::setText(const QString& text) {
    // Comes first, as settle() measures the stored text.
    UILabel::setText(text);
    settle();
}

void BadgeView::setFont(const UIFont& font) {
    UILabel::setFont(font);
    settle();
}

void BadgeView::settle() {
    const QSizeF text = boundingSize(this->text(), font());
    const double side = std::max(leastSide, text.height());
    // Never narrower than high: with a least side of 15, a text of 7 by 12 gives a circle of 15,
    // and one 20 wide a pill of 28 by 15.
    setBounds({0, 0, std::max(side, text.width() + 2 * badgePadding), side});
    if (!superview()) return;
    const QRectF parent = superview()->bounds();
    const QPointF part = anchor(place);
    // At TopRight of a parent of 100 by 40 the centre is (100, 0), so three quarters of the badge
    // lie outside the parent.
    setCenter({parent.x() + part.x() * parent.width(), parent.y() + part.y() * parent.height()});
}

void BadgeView::drawRect(QPainter& painter, const QRectF& rect) {
    // The bounds keep their least size even without a text, so the pill must be left out here.
    if (text().isEmpty()) return;
    painter.setPen(Qt::NoPen);
    painter.setBrush(Look::accent());
    // Half the height as radius makes the ends round.
    painter.drawRoundedRect(bounds(), height() / 2, height() / 2);
    UILabel::drawRect(painter, rect);
}

#include "moc_BadgeView.cpp"
