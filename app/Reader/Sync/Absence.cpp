/*
 * Compares the times of touches to tell when the reader has gone and come back. The clock's
 * notification drives the check, and the window's going to the background or returning decides at
 * once. A beginning is announced once until an end, but an end may be announced without a
 * beginning.
 */
#include "app/Reader/Sync/Absence.h"

#include "app/Reader/Notifications.h"
#include "app/Reader/Pages/ZQClock.h"
#include "app/Services/OpenBooks/AttentionClock.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/input/LastInput.h"

Absence::Absence() : lastTouch(millisecondsSince1970()) {
    ZQClock::sharedClock().startTick();
    const auto observe = [this](const QString& name, void (Absence::*hear)()) {
        NotificationCenter::shared().addObserver(this, name,
                                                 [=, this](const Notification&) { (this->*hear)(); });
    };
    observe(ZQClockTimeChangedNotification, &Absence::noteTouches);
    observe(UIApplicationDidEnterBackgroundNotification, &Absence::begin);
    observe(UIApplicationWillEnterForegroundNotification, &Absence::comeBack);
}

// The time between two touches tells it also when the machine slept meanwhile.
void Absence::noteTouches() {
    constexpr qint64 patience = AttentionClock::patience * 1000;
    const qint64 now = millisecondsSince1970();
    lastTouch = std::min(lastTouch, now); // the device's time may have been set back
    // A return with the window counts as a touch, so an older input must not move the time back.
    // The clamp needs lastTouch to be no later than now, which the line before ensures.
    const qint64 touch = std::clamp(lastInputTime, lastTouch, now);
    const bool isBack = touch - std::exchange(lastTouch, touch) > patience;
    // Ending comes before beginning: a touch after a long gap may itself be long past by now.
    if (isBack) end();
    if (now - touch > patience) begin();
}

void Absence::begin() {
    if (!std::exchange(isNoted, true)) emit hasBegun();
}

void Absence::comeBack() {
    lastTouch = millisecondsSince1970();
    end();
}

void Absence::end() {
    isNoted = false;
    emit hasEnded();
}

#include "moc_Absence.cpp"
