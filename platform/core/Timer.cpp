/*
 * Times callbacks by delayed calls on the main queue, where each round of a repeating timer queues
 * the next. The timer holds a reference to itself from its creation until invalidate(), which
 * keeps it alive and is what isValid() asks about.
 */
#include "platform/core/Timer.h"

#include "platform/core/Queue.h"

Timer::Timer(double seconds, bool repeats, const Context& target, Callback callback)
    : seconds(seconds), repeats(repeats), target(target), callback(std::move(callback)) {
    if (target.object()) connect(target.object(), &QObject::destroyed, this, &Timer::invalidate);
}

Ref<Timer> Timer::every(double seconds, const Context& target, Callback callback) {
    Ref<Timer> timer = adopt(::new Timer(seconds, true, target, std::move(callback)));
    timer->self = timer;
    timer->resume();
    return timer;
}

Ref<Timer> Timer::once(double seconds, const Context& target, Callback callback) {
    Ref<Timer> timer = adopt(::new Timer(seconds, false, target, std::move(callback)));
    timer->self = timer;
    timer->resume();
    return timer;
}

void Timer::fire() {
    if (!isValid()) return;
    const Callback call = callback; // stays whole when it invalidates the timer
    if (!repeats) invalidate();
    if (!target.gone()) call(*this);
}

void Timer::pause() { nextCall.cancel(); }

void Timer::resume() {
    if (!isValid()) return;
    pause();
    nextCall = mainQueueAfter(seconds, this, [this] {
        // Queues the next round before the callback runs, so that pausing or invalidating from
        // within it cancels that round.
        if (repeats) resume();
        fire();
    });
}

void Timer::invalidate() {
    pause();
    callback = nullptr;
    self = nullptr;
}

#include "moc_Timer.cpp"
