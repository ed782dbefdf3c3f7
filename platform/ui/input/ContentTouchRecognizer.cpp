/*
 * Decides whether a touch goes to the content of a scroll view or is taken from it. Failing lets
 * the content have it, beginning keeps it, and staying Possible holds it back for a moment.
 */
#include "platform/ui/input/ContentTouchRecognizer.h"

#include "platform/ui/UIPanGestureRecognizer.h"
#include "platform/ui/UIPinchGestureRecognizer.h"
#include "platform/ui/animation/AnimationClock.h"

namespace {
constexpr double holdBack = 0.12; // seconds
}

void ContentTouchRecognizer::touchesBegan(const UITouches&, const UIEvent&) {
    if (state() != Possible) return;
    // A touch that stops a movement does only that and is no tap on the content.
    if (stopMovement()) return setState(Began);
    if (!delays) return setState(Failed);
    delaysTouchesBegan = true;
    waiting.cancel();
    waiting = AnimationClock::shared().after(holdBack, this, [this] { setState(Failed); });
}

// The finger moves, but does not scroll: it may be about to turn a slider.
void ContentTouchRecognizer::touchesMoved(const UITouches&, const UIEvent&) {
    if (state() == Possible && (!view() || pan.state() >= Ended)) setState(Failed);
}

void ContentTouchRecognizer::touchesEnded(const UITouches& touches, const UIEvent&) {
    // Only the last finger decides: with two down and one lifted, 2 is more than 1 and nothing
    // happens. A quick tap is still Possible here and fails, which hands it on.
    if (numberOfTouches() <= touches.size()) setState(state() == Possible ? Failed : Ended);
}

void ContentTouchRecognizer::touchesCancelled(const UITouches& touches, const UIEvent& event) {
    touchesEnded(touches, event);
}

void ContentTouchRecognizer::reset() {
    waiting.cancel();
    if (view()) released(); // a finger may outlast the scroll view
}

// Pans and pinches may still begin after this one has, so the finger that stopped a movement can
// go on to scroll.
bool ContentTouchRecognizer::canPreventGestureRecognizer(UIGestureRecognizer* other) const {
    return !qobject_cast<UIPanGestureRecognizer*>(other) && !qobject_cast<UIPinchGestureRecognizer*>(other) &&
           !qobject_cast<ContentTouchRecognizer*>(other);
}

#include "moc_ContentTouchRecognizer.cpp"
