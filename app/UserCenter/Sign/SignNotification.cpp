/*
 * Schedules the daily reminder with the system and finds it again by a key in its user
 * information.
 */
#include "app/UserCenter/Sign/SignNotification.h"

#include "platform/core/Now.h"
#include "platform/services/LocalNotifications.h"
#include "platform/ui/UIApplication.h"

namespace {
bool isSignReminder(const LocalNotification& each) { return each.userInfo.contains(SignNotification::name); }
}

void SignNotification::registerLocalNotification(bool wanted) {
    // Earlier reminders are cancelled even when one is wanted, so repeated calls never leave two.
    for (const LocalNotification& each : LocalNotifications::scheduled())
        if (isSignReminder(each)) LocalNotifications::cancel(each);
    if (!wanted) return;
    const QDateTime now = currentDateTime(), atTen(now.date(), QTime(10, 0));
    LocalNotification reminder;
    // At 9:00 the first one comes today; at 10:00 sharp or later it comes tomorrow.
    reminder.fireDate = atTen > now ? atTen : atTen.addDays(1);
    reminder.repeatsDaily = true;
    reminder.alertBody = text;
    // The number is worked out now, not when the reminder fires.
    reminder.applicationIconBadgeNumber = UIApplication::sharedApplication().applicationIconBadgeNumber() + 1;
    reminder.userInfo = {{name, name}};
    LocalNotifications::schedule(reminder);
}

bool SignNotification::isRegistered() {
    return std::ranges::any_of(LocalNotifications::scheduled(), isSignReminder);
}
