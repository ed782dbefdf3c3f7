/*
 * Plays touches through the shared TouchDispatcher, at most one at a time for each Finger. The
 * static gestures switch the animation clock to manual and advance it themselves, while press,
 * moveTo and lift leave time to the caller.
 */
#include "platform/ui/input/Finger.h"

#include "platform/ui/UIView.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/input/TouchDispatcher.h"

#include <cmath>

namespace {
constexpr double frameDuration = 1.0 / 60;

// By the real clock, a busy machine would make a long press of a tap and a drag of a flick.
class GestureTime {
public:
    GestureTime() { AnimationClock::shared().setManual(true); }
    ~GestureTime() { AnimationClock::shared().setManual(wasManual); }

private:
    // Read before the constructor's body switches the clock, as members are initialised first; a
    // clock that was already manual stays so afterwards.
    const bool wasManual = AnimationClock::shared().isManual();
};

void passTime(double seconds) { AnimationClock::shared().advance(seconds); }
}

Finger::~Finger() { lift(); }

void Finger::press(const QPointF& point) {
    lift();
    touch = TouchDispatcher::shared().press(point);
    Actor::endClosed(); // each step is a whole event
}

void Finger::moveTo(const QPointF& point) {
    if (touch) TouchDispatcher::shared().move(touch, point);
    Actor::endClosed();
}

void Finger::lift() {
    // The pointer is cleared first, so lifting again, or destroying the finger after a cancel,
    // sends nothing more.
    if (UITouch* lifted = std::exchange(touch, nullptr)) TouchDispatcher::shared().lift(lifted);
    Actor::endClosed();
}

void Finger::cancel() {
    if (UITouch* cancelled = std::exchange(touch, nullptr)) TouchDispatcher::shared().cancel(cancelled);
    Actor::endClosed();
}

void Finger::tap(const QPointF& point) {
    // Declared before the finger and so destroyed after it: the lift in the finger's destructor
    // still falls in manual time.
    const GestureTime time;
    Finger finger;
    finger.press(point);
    passTime(2 * frameDuration);
}

void Finger::tap(const UIView* view) { tap(view->convertPointToView(view->bounds().center(), nullptr)); }

void Finger::glide(const QPointF& from, const QPointF& to, double seconds) {
    press(from);
    // 0.3 seconds make 18 steps and 0.1 make 6; the shortest movement still gets 2.
    const int steps = std::max(2, int(std::lround(seconds / frameDuration)));
    for (int step = 1; step <= steps; ++step) {
        passTime(frameDuration);
        moveTo(from + (to - from) * step / steps);
    }
}

void Finger::drag(const QPointF& from, const QPointF& to, double seconds) {
    const GestureTime time;
    Finger finger;
    finger.glide(from, to, seconds);
    passTime(0.1); // rests
}

void Finger::flick(const QPointF& from, const QPointF& to, double seconds) {
    const GestureTime time;
    Finger finger;
    finger.glide(from, to, seconds);
}
