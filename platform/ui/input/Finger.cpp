#include "platform/ui/input/Finger.h"

#include "platform/ui/UIView.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/input/TouchDispatcher.h"

#include <QCoreApplication>
#include <QElapsedTimer>

#include <cmath>

namespace {
constexpr double frameDuration = 1.0 / 60;

void passTime(double seconds) {
    AnimationClock& clock = AnimationClock::shared();
    if (clock.isManual()) return clock.advance(seconds);
    QElapsedTimer time;
    time.start();
    while (time.nsecsElapsed() * 1e-9 < seconds)
        QCoreApplication::processEvents(QEventLoop::AllEvents, 2);
}
}

Finger::~Finger() { lift(); }

void Finger::press(const QPointF& point) {
    lift();
    touch = TouchDispatcher::shared().press(point);
}

void Finger::moveTo(const QPointF& point) {
    if (touch) TouchDispatcher::shared().move(touch, point);
}

void Finger::lift() {
    if (UITouch* lifted = std::exchange(touch, nullptr)) TouchDispatcher::shared().lift(lifted);
}

void Finger::cancel() {
    if (UITouch* cancelled = std::exchange(touch, nullptr)) TouchDispatcher::shared().cancel(cancelled);
}

void Finger::tap(const QPointF& point) {
    Finger finger;
    finger.press(point);
    passTime(2 * frameDuration);
}

void Finger::tap(const UIView* view) { tap(view->convertPointToView(view->bounds().center(), nullptr)); }

void Finger::glide(const QPointF& from, const QPointF& to, double seconds) {
    press(from);
    const int steps = std::max(2, int(std::lround(seconds / frameDuration)));
    for (int step = 1; step <= steps; ++step) {
        passTime(frameDuration);
        moveTo(from + (to - from) * step / steps);
    }
}

void Finger::drag(const QPointF& from, const QPointF& to, double seconds) {
    Finger finger;
    finger.glide(from, to, seconds);
    passTime(0.1); // rests
}

void Finger::flick(const QPointF& from, const QPointF& to, double seconds) {
    Finger finger;
    finger.glide(from, to, seconds);
}
