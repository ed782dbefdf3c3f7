/*
 * Draws a row of stars for a number and turns a finger's position into a new number. The number is
 * stored as it was set and limited only when value() reads it, so drawing and tracking both work
 * with the limited one. A touch goes through continueTracking into setValue, which asks for a
 * redraw, and drawRect then compares the value with each star's index to choose its picture.
 */
#include "platform/ui/components/StarRatingView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(StarRatingView)

StarRatingView::StarRatingView(const QRectF& frame) : UIControl(frame) {
    maximumValue_ = 5;
    spacing_ = 5;
    setContentMode(Redraw);
    for (auto changed : {&StarRatingView::maximumValueChanged, &StarRatingView::minimumValueChanged,
                         &StarRatingView::spacingChanged, &StarRatingView::allowsHalfStarsChanged,
                         &StarRatingView::emptyStarImageChanged, &StarRatingView::halfStarImageChanged,
                         &StarRatingView::filledStarImageChanged}) {
        connect(this, changed, this, [this] {
            invalidateIntrinsicContentSize();
            setNeedsDisplay();
        });
    }
}

// The limits apply on reading: 7 stored under a maximum of 5 reads as 5, and as 7 again once the
// maximum is 10.
double StarRatingView::value() const { return std::min(std::max(value_, minimumValue()), maximumValue()); }

void StarRatingView::setValue(double value) {
    value_ = value;
    setNeedsDisplay();
    emit valueChanged();
}

QSizeF StarRatingView::intrinsicContentSize() const {
    const QSizeF star = filledStarImage().size();
    // The last star has no gap after it: 5 stars of 20 with a spacing of 5 need 5 * 25 - 5 = 120.
    // Without stars this would be -5, hence the 0.
    return {std::max(0.0, starCount() * (star.width() + spacing()) - spacing()), star.height()};
}

// The stars share the width; each is as large as its share and the height allow.
QRectF StarRatingView::starRect(int index) const {
    const double share = (width() + spacing()) / starCount() - spacing();
    const double side = std::min(share, height());
    return {index * (share + spacing()) + (share - side) / 2, (height() - side) / 2, side, side};
}

void StarRatingView::drawRect(QPainter& painter, const QRectF&) {
    for (int index = 0; index < starCount(); index++) {
        // At 2.5, star 1 gets 1.5 and is full, star 2 gets 0.5 and star 3 gets -0.5, which is
        // empty.
        const double part = value() - index;
        if (allowsHalfStars() && part > 0 && part < 1)
            drawHalfStar(painter, starRect(index));
        else
            (part > 0 ? filledStarImage() : emptyStarImage())
                .drawInRect(painter, starRect(index), tintColor());
    }
}

void StarRatingView::drawHalfStar(QPainter& painter, const QRectF& rect) const {
    if (halfStarImage()) return halfStarImage().drawInRect(painter, rect, tintColor());
    emptyStarImage().drawInRect(painter, rect, tintColor());
    painter.save();
    // The clip lets only the left half of the full star cover the empty one; restore() lifts it
    // before the next star is drawn.
    painter.setClipRect(rect.adjusted(0, 0, -rect.width() / 2, 0), Qt::IntersectClip);
    filledStarImage().drawInRect(painter, rect, tintColor());
    painter.restore();
}

bool StarRatingView::beginTracking(UITouch* touch, const UIEvent& event) {
    return continueTracking(touch, event);
}

bool StarRatingView::continueTracking(UITouch* touch, const UIEvent&) {
    const double steps = allowsHalfStars() ? 2 : 1, before = value();
    // Rounding up counts the star under the finger: 50 of 120 points over 5 stars is 2.08, which
    // gives 3, or 2.5 with half stars.
    setValue(std::ceil(touch->locationInView(this).x() / width() * starCount() * steps) / steps);
    // Limited values are compared, so a finger that moves on beyond the last star sends nothing
    // more.
    if (value() != before) sendActions(ValueChanged);
    return true;
}

#include "moc_StarRatingView.cpp"
