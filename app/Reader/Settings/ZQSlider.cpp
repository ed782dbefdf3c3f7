/*
 * Adds a marker to a slider at the value it had before its first drag, and a tap on the marker
 * takes it back there. beginTracking() remembers the value and shows the marker, which stays
 * through later drags until resetPreviosValue(). When an end of the range changes, the remembered
 * value is scaled with it, so the marker keeps its place. The tap recogniser and the tracking
 * share one test for touches on the marker.
 */
#include "app/Reader/Settings/ZQSlider.h"

#include "platform/core/Classes.h"
#include "platform/ui/UITapGestureRecognizer.h"

REGISTER_CLASS(ZQSlider)
REGISTER_CLASS(ZQReadingProgressSlider)

ZQSlider::ZQSlider(const QRectF& frame)
    : UISlider(frame),
      marker(make<UIImageView>(QRectF(0, 0, 22, 22))),
      markerTap(make<UITapGestureRecognizer>(this, [this](auto&) { previosValueThumbClicked(); })) {
    marker->setContentMode(Center);
    marker->setHidden(true);
    // Where the two overlap, the thumb covers the marker.
    insertSubviewBelow(marker, thumbView());
    markerTap->setDelegate(this);
    addGestureRecognizer(markerTap);
}

void ZQSlider::addActionForPreviosValueThumb(QObject* target, std::function<void()> action) {
    markerTarget = target;
    markerAction = std::move(action);
}

void ZQSlider::resetPreviosValue() {
    remembered.reset();
    marker->setHidden(true);
}

void ZQSlider::setMinimumValue(double value) {
    // Has to come before the base class takes the new end, because partOfRange() must still work
    // with the old range.
    carryPreviosValue(value, maximumValue());
    UISlider::setMinimumValue(value);
}

void ZQSlider::setMaximumValue(double value) {
    carryPreviosValue(minimumValue(), value);
    UISlider::setMaximumValue(value);
}

double ZQSlider::partOfRange(double value) const {
    // An empty range, such as 0 to 0, is divided by 1 and gives 0 for its only value.
    return (value - minimumValue()) / std::max(maximumValue() - minimumValue(), 1.0);
}

void ZQSlider::carryPreviosValue(double newMinimum, double newMaximum) {
    // With a range of 0 to 100, a remembered 50 becomes 100 when the maximum goes to 200.
    if (remembered) remembered = newMinimum + partOfRange(*remembered) * (newMaximum - newMinimum);
}

QRectF ZQSlider::thumbViewFrameForValue(double value) const {
    const QSizeF size = thumbView()->size();
    return {{(width() - size.width()) * partOfRange(value), (height() - size.height()) / 2}, size};
}

void ZQSlider::layoutSubviews() {
    UISlider::layoutSubviews();
    if (remembered) marker->setFrame(thumbViewFrameForValue(*remembered));
}

// Only a finger on the thumb is a drag: one on the marker must not change what is remembered.
bool ZQSlider::beginTracking(UITouch* touch, const UIEvent& event) {
    if (gestureRecognizerShouldReceiveTouch(markerTap.get(), touch)) return false;
    if (!UISlider::beginTracking(touch, event)) return false;
    // Taken anew at each drag, whereas remembered is set only at the first one after a reset.
    valueBeforeTracking = value();
    if (remembered) return true;
    remembered = value();
    marker->setFrame(thumbViewFrameForValue(value()));
    marker->setHidden(false);
    return true;
}

bool ZQSlider::gestureRecognizerShouldReceiveTouch(UIGestureRecognizer*, UITouch* touch) {
    const QPointF point = touch->locationInView(this);
    // The thumb wins where it overlaps the marker. Otherwise it couldn't be dragged again while it
    // still stands on the place it started from.
    return remembered && marker->frame().contains(point) && !thumbView()->frame().contains(point);
}

// The way back is a move like a drag: it starts where the thumb stands.
void ZQSlider::previosValueThumbClicked() {
    if (!remembered) return;
    valueBeforeTracking = value();
    setValue(*remembered);
    if (markerTarget && markerAction) markerAction();
}

QRectF ZQReadingProgressSlider::thumbRectForBounds(const QRectF& bounds, const QRectF& trackRect,
                                                   double value) const {
    QRectF thumb = UISlider::thumbRectForBounds(bounds, trackRect, value);
    // The left edge runs from 0 to the width less the thumb: with a width of 320 and a thumb of
    // 20, the value 50 of 100 puts it at 150. A maximum of 0 puts it at the left, with no
    // division.
    thumb.moveLeft(maximumValue() > 0 ? value * (bounds.width() - thumb.width()) / maximumValue() : 0);
    return thumb;
}

#include "moc_ZQSlider.cpp"
