/*
 * Keeps one shared time, renews it from the system clock every five seconds and posts a
 * notification after each renewal. Going to the background drops the timer, and coming back starts
 * a new one.
 */
#include "app/Reader/Pages/ZQClock.h"

#include "app/Reader/Notifications.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIApplication.h"

namespace {
constexpr double tickInterval = 5; // seconds
}

ZQClock& ZQClock::sharedClock() {
    static auto* clock = ::new ZQClock; // its timer can't end after the application
    return *clock;
}

ZQClock::ZQClock() : time_(QDateTime::currentDateTime()) {
    NotificationCenter& center = NotificationCenter::shared();
    center.addObserver(this, UIApplicationWillEnterForegroundNotification, [this](const Notification&) {
        // Ticks at once, or the old time would stand until the first interval has passed.
        tick();
        startTick();
    });
    center.addObserver(this, UIApplicationDidEnterBackgroundNotification,
                       [this](const Notification&) { stopTick(); });
    startTick();
}

void ZQClock::startTick() {
    // Starting twice is harmless, as a running timer is kept.
    if (!timer) timer = Timer::every(tickInterval, this, [this](Timer&) { tick(); });
}

void ZQClock::stopTick() {
    if (timer) std::exchange(timer, nullptr)->invalidate();
}

// Counting ticks would fall behind whenever the machine sleeps.
void ZQClock::tick() {
    time_ = QDateTime::currentDateTime();
    NotificationCenter::shared().post(ZQClockTimeChangedNotification);
}

#include "moc_ZQClock.cpp"
