/*
 * Counts taps until the required number is reached and then ends. A timer fails the gesture when a
 * finger stays down too long or the next tap comes too late; a new tap replaces the timer of the
 * pause before it.
 */
#include "platform/ui/UITapGestureRecognizer.h"

#include "platform/core/Classes.h"
#include "platform/ui/UIView.h"
#include "platform/ui/animation/AnimationClock.h"

#include <cmath>

REGISTER_CLASS(UITapGestureRecognizer)

namespace {
constexpr double longestTap = 0.75;
constexpr double longestPause = 0.35;
constexpr double widestStep = 15;
}

void UITapGestureRecognizer::failAfter(double seconds) {
    patience.cancel();
    patience = AnimationClock::shared().after(seconds, this, [this] { setState(Failed); });
}

QPointF UITapGestureRecognizer::locationInView(const UIView* view) const {
    return view ? view->convertPointFromView(place, nullptr) : place;
}

void UITapGestureRecognizer::touchesBegan(const UITouches&, const UIEvent&) {
    const QPointF point = UIGestureRecognizer::locationInView(nullptr);
    if (numberOfTouches() > numberOfTouchesRequired) return setState(Failed);
    // Fingers may come off one at a time, so the highest number seen is kept for touchesEnded.
    fingers = std::max(fingers, numberOfTouches());
    place = point;
    failAfter(longestTap);
}

void UITapGestureRecognizer::touchesMoved(const UITouches&, const UIEvent&) {
    const QPointF step = UIGestureRecognizer::locationInView(nullptr) - place;
    if (std::hypot(step.x(), step.y()) > widestStep) setState(Failed);
}

void UITapGestureRecognizer::touchesEnded(const UITouches&, const UIEvent&) {
    if (numberOfTouches() > 1) return; // the other fingers are still to come off
    if (std::exchange(fingers, 0) < numberOfTouchesRequired) return setState(Failed);
    // With two taps required, the first makes taps 1 and starts the wait; the second makes it 2
    // and goes on to Ended.
    if (++taps < numberOfTapsRequired) return failAfter(longestPause);
    patience.cancel();
    setState(Ended);
}

void UITapGestureRecognizer::reset() {
    patience.cancel();
    taps = fingers = 0;
}

#include "moc_UITapGestureRecognizer.cpp"
