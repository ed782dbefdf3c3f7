/*
 * Waits for the required number of fingers to lie still for minimumPressDuration, then moves from
 * Possible to Began, Changed and Ended. Too many fingers, too much movement or an early lift make
 * it fail instead.
 */
#include "platform/ui/UILongPressGestureRecognizer.h"

#include "platform/core/Classes.h"
#include "platform/ui/animation/AnimationClock.h"

#include <cmath>

REGISTER_CLASS(UILongPressGestureRecognizer)

void UILongPressGestureRecognizer::touchesBegan(const UITouches&, const UIEvent&) {
    if (state() != Possible) return;
    if (numberOfTouches() > numberOfTouchesRequired) return setState(Failed);
    if (numberOfTouches() < numberOfTouchesRequired) return;
    start = locationInView(nullptr);
    patience = AnimationClock::shared().after(minimumPressDuration, this, [this] { setState(Began); });
}

void UILongPressGestureRecognizer::touchesMoved(const UITouches&, const UIEvent&) {
    if (state() != Possible) return setState(Changed);
    const QPointF step = locationInView(nullptr) - start;
    // The length is that of the straight line from the start: a move of (6, 8) gives 10 and
    // passes, (6, 9) gives about 10.8 and fails.
    if (numberOfTouches() == numberOfTouchesRequired && std::hypot(step.x(), step.y()) > allowableMovement)
        setState(Failed);
}

void UILongPressGestureRecognizer::touchesEnded(const UITouches&, const UIEvent&) {
    setState(state() == Possible ? Failed : Ended);
}

void UILongPressGestureRecognizer::reset() { patience.cancel(); }

#include "moc_UILongPressGestureRecognizer.cpp"
