#include "app/ZQFramework/NewDay.h"

#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "platform/core/Timer.h"

// Waiting for midnight would be too long by what the machine sleeps.
void announceNewDays() {
    constexpr double interval = 30; // seconds
    // Not the callback's own: a timer calls a copy of it each time.
    static QDate day = currentDateTime().date();
    static const auto watch = Timer::every(interval, nullptr, [](Timer&) {
        const QDate today = currentDateTime().date();
        if (std::exchange(day, today) != today) NotificationCenter::shared().post(NewDayNotification);
    });
}
