/*
 * Keeps a list of notifications in the user defaults and hands each to one callback when its date
 * comes. The stored list is what lasts: a change writes it whole and starts the wait afresh for
 * the earliest date. When a wait ends, what is due leaves the list or, if daily, moves to a later
 * day; then the callback gets it and the next wait begins. Until startDelivering has set the
 * callback no wait runs, so what is scheduled before it is only stored.
 */
#include "platform/services/LocalNotifications.h"

#include "platform/core/Log.h"
#include "platform/core/Now.h"
#include "platform/core/Queue.h"
#include "platform/core/UserDefaults.h"
#include "platform/services/DesktopNotifications.h"

#include <QCoreApplication>

namespace {
const QString scheduleKey = "ScheduledLocalNotifications";
constexpr double longestSleep = 60; // seconds; timers stand still while the machine sleeps

struct NotificationDelivery {
    std::function<void(const LocalNotification&)> deliver;
    Subscription next;
};

// Allocated once and never freed, so no destructor runs on it while the program exits.
NotificationDelivery& notificationDelivery() {
    static auto& delivery = *new NotificationDelivery;
    return delivery;
}

// Replaces the whole stored list. The keys and the milliseconds must match what scheduled() reads
// back.
void storeSchedule(const QList<LocalNotification>& notifications) {
    QVariantList stored;
    for (const LocalNotification& each : notifications)
        stored << QVariantMap{{"fireDate", each.fireDate.toMSecsSinceEpoch()},
                              {"repeatsDaily", each.repeatsDaily},
                              {"alertBody", each.alertBody},
                              {"alertAction", each.alertAction},
                              {"badge", each.applicationIconBadgeNumber},
                              {"userInfo", each.userInfo}};
    UserDefaults::standard().set(scheduleKey, stored);
    UserDefaults::standard().synchronize();
}

// Answers those that are due at this time, and leaves in the schedule only what comes after it.
QList<LocalNotification> takeDue(const QDateTime& time) {
    QList<LocalNotification> due, later;
    // A copy, since its date moves on below while `due` keeps the date that was reached.
    for (LocalNotification each : LocalNotifications::scheduled()) {
        if (each.fireDate <= time) due << each;
        // A daily one of Monday 08:00, taken on Wednesday at 09:00, goes into `due` once and moves
        // on to Thursday 08:00. One that doesn't repeat keeps its date and so drops out of
        // `later`.
        while (each.repeatsDaily && each.fireDate <= time)
            each.fireDate = each.fireDate.addDays(1);
        if (each.fireDate > time) later << each;
    }
    if (!due.isEmpty()) storeSchedule(later);
    return due;
}

void awaitNextNotification();

// Waits in naps of at most 60 seconds and looks at the clock after each: 150 seconds become 60, 60
// and 30, but end sooner if the clock has meanwhile reached the time.
void sleepUntil(const QDateTime& time, double seconds) {
    const double nap = std::min(seconds, longestSleep);
    notificationDelivery().next = mainQueueAfter(nap, nullptr, [=] {
        if (seconds > nap && currentDateTime() < time) return sleepUntil(time, seconds - nap);
        // The countdown can run out while the clock still reads a little less than `time`. Taking
        // the later of both makes the awaited one due all the same. The list is stored before the
        // callback runs, so the callback may schedule or cancel.
        for (const LocalNotification& each : takeDue(std::max(time, currentDateTime())))
            notificationDelivery().deliver(each);
        awaitNextNotification();
    });
}

void awaitNextNotification() {
    NotificationDelivery& delivery = notificationDelivery();
    delivery.next.cancel();
    const QList<LocalNotification> all = LocalNotifications::scheduled();
    // The minimum of an empty list is undefined, so this has to come first.
    if (all.isEmpty() || !delivery.deliver) return;
    const QDateTime time = std::ranges::min(all, {}, &LocalNotification::fireDate).fireDate;
    sleepUntil(time, std::max(0.0, currentDateTime().msecsTo(time) / 1000.0));
}
}

void LocalNotifications::presentNow(const QString& body, const QString& actionTitle,
                                    const std::function<void()>& tapped,
                                    const std::function<void()>& notShown) {
    LogInfo("local notification: %1 [%2]", body, actionTitle);
    DesktopNotifications::show(QCoreApplication::applicationName(), body, actionTitle, tapped, notShown);
}

QList<LocalNotification> LocalNotifications::scheduled() {
    // On Monday at 12:00 this is Tuesday 13:00, and a daily one stored for Friday 08:00 is brought
    // back to Tuesday 08:00. A daily one therefore can't first fire several days from now.
    const QDateTime latest = currentDateTime().addDays(1).addSecs(3600); // of those that come daily
    QList<LocalNotification> all;
    for (const QVariant& stored : UserDefaults::standard().array(scheduleKey)) {
        const QVariantMap each = stored.toMap();
        all << LocalNotification{QDateTime::fromMSecsSinceEpoch(each["fireDate"].toLongLong()),
                                 each["repeatsDaily"].toBool(),
                                 each["alertBody"].toString(),
                                 each["alertAction"].toString(),
                                 each["badge"].toInt(),
                                 each["userInfo"].toMap()};
        // The device's clock may have been days ahead.
        while (all.last().repeatsDaily && all.last().fireDate > latest)
            all.last().fireDate = all.last().fireDate.addDays(-1);
    }
    return all;
}

void LocalNotifications::schedule(const LocalNotification& notification) {
    storeSchedule(scheduled() << notification);
    awaitNextNotification();
}

void LocalNotifications::cancel(const LocalNotification& notification) {
    QList<LocalNotification> all = scheduled();
    // Compares every field, the date too. A daily one that has moved on is found only by its
    // present date, as scheduled() answers it.
    if (!all.removeOne(notification)) return;
    storeSchedule(all);
    awaitNextNotification();
}

void LocalNotifications::startDelivering(const std::function<void(const LocalNotification&)>& deliver) {
    notificationDelivery().deliver = deliver;
    // What fell due earlier is dropped here, and daily ones move on. Left in the list, it would
    // give a wait of 0 seconds and be delivered late.
    takeDue(currentDateTime());
    awaitNextNotification();
}
