#include "platform/core/Timer.h"

#include <QTimer>

#include <cmath>

Timer::Timer(double seconds, bool repeats, const Context& target, Callback callback)
    : seconds(seconds), repeats(repeats), target(target), callback(std::move(callback)), timer(new QTimer) {
    timer->setTimerType(Qt::PreciseTimer);
    timer->setInterval(int(std::ceil(std::max(seconds, 0.0) * 1000)));
    connect(timer, &QTimer::timeout, this, &Timer::fire);
    if (target.object()) connect(target.object(), &QObject::destroyed, this, &Timer::invalidate);
    timer->start();
}

Timer::~Timer() { delete timer; }

Ref<Timer> Timer::every(double seconds, const Context& target, Callback callback) {
    Ref<Timer> timer = adopt(::new Timer(seconds, true, target, std::move(callback)));
    timer->self = timer;
    return timer;
}

Ref<Timer> Timer::once(double seconds, const Context& target, Callback callback) {
    Ref<Timer> timer = adopt(::new Timer(seconds, false, target, std::move(callback)));
    timer->self = timer;
    return timer;
}

void Timer::fire() {
    if (!isValid()) return;
    const Ref<Timer> alive = this;
    const Callback call = callback; // stays whole when it invalidates the timer
    if (!repeats) invalidate();
    if (!target.gone()) call(*this);
}

void Timer::pause() {
    if (timer) timer->stop();
}

void Timer::resume() {
    if (timer) timer->start();
}

void Timer::invalidate() {
    if (!timer) return;
    timer->stop();
    std::exchange(timer, nullptr)->deleteLater();
    callback = nullptr;
    const Ref<Timer> last = std::exchange(self, nullptr);
}

#include "moc_Timer.cpp"
