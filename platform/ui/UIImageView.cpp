/*
 * Picks a picture from the resting image, the highlighted one or the animation's frames, and
 * paints it where the content mode puts it. Setting an image, highlighting, starting, stopping and
 * changing window all go through play(), which drops the old clock and returns to the first frame.
 * It asks for a new clock only in a window and with two frames or more. On each tick step() turns
 * the elapsed time into a frame index, and drawRect() paints that frame.
 */
#include "platform/ui/UIImageView.h"

#include "platform/core/Classes.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/drawing/ContentPlace.h"

#include <QPainter>

REGISTER_CLASS(UIImageView)

UIImageView::UIImageView(const QRectF& frame) : UIView(frame) {
    setUserInteractionEnabled(false);
    setOpaque(false);
    setHorizontalHugging(251);
    setVerticalHugging(251);
}

UIImageView::UIImageView(const UIImage& image) : UIImageView(QRectF({}, image.size())) { setImage(image); }

void UIImageView::setImage(const UIImage& image) {
    // Setting an equal image again must not send a running animation back to its first frame.
    if (image == image_) return;
    const bool resized = image.size() != image_.size();
    image_ = image;
    setNeedsDisplay();
    if (resized) invalidateIntrinsicContentSize();
    play();
    emit imageChanged();
}

void UIImageView::setHighlightedImage(const UIImage& image) {
    highlightedImage_ = image;
    setNeedsDisplay();
}

void UIImageView::setHighlighted(bool isHighlighted) {
    if (std::exchange(highlighted, isHighlighted) == isHighlighted) return;
    setNeedsDisplay();
    play();
}

// --- moving pictures

void UIImageView::setAnimationImages(const QList<UIImage>& images) {
    animationImages_ = images;
    // New pictures don't start by themselves; startAnimating() has to be called after them.
    stopAnimating();
}

void UIImageView::startAnimating() {
    animating = !animationImages_.isEmpty();
    play();
}

void UIImageView::stopAnimating() {
    animating = false;
    play();
}

const QList<UIImage>& UIImageView::frames() const {
    return animating ? animationImages_ : resting().images();
}

double UIImageView::framesDuration() const {
    if (!animating) return resting().duration();
    // Without a duration, 12 pictures take 12 / 30 = 0.4 seconds a round.
    return animationDuration > 0 ? animationDuration : animationImages_.size() / 30.0;
}

UIImage UIImageView::shownImage() const {
    return frames().isEmpty() ? resting() : frames().value(shownFrame);
}

void UIImageView::didMoveToWindow() { play(); }

void UIImageView::play() {
    clock.cancel();
    shownFrame = 0;
    setNeedsDisplay();
    if (!window() || frames().size() < 2) return;
    startTime = AnimationClock::shared().now();
    clock = AnimationClock::shared().everyFrame(this, [this](double now) { step(now); });
}

void UIImageView::step(double now) {
    // The lower bound keeps the division below from dividing by zero.
    const double duration = qMax(framesDuration(), 0.01);
    const double rounds = (now - startTime) / duration;
    // The repeat count binds only animationImages; an image that is itself animated plays on.
    if (animating && animationRepeatCount > 0 && rounds >= animationRepeatCount) return stopAnimating();
    // The fraction of the round picks the frame: 4 frames over 2 seconds, 2.5 seconds in, give
    // 1.25 rounds and index 1.
    const int due = int((rounds - std::floor(rounds)) * frames().size());
    if (std::exchange(shownFrame, due) != due) setNeedsDisplay();
}

// --- place

QRectF UIImageView::imageRect() const { return contentPlace(shownImage().size(), bounds(), contentMode()); }

void UIImageView::drawRect(QPainter& painter, const QRectF&) {
    if (const UIImage image = shownImage()) image.drawInRect(painter, imageRect(), tintColor());
}

QSizeF UIImageView::intrinsicContentSize() const {
    return resting() ? resting().size() : QSizeF(noIntrinsicMetric, noIntrinsicMetric);
}

QSizeF UIImageView::sizeThatFits(const QSizeF&) const { return resting().size(); }

#include "moc_UIImageView.cpp"
