/*
 * Schedules daily local reminders and cancels them again by a name kept in their user info.
 * Registering an hour first cancels the reminder of that name, so repeated calls don't pile up.
 */
#include "app/Services/Plans/ReadPlanLocalNotificationBusiness.h"

#include "platform/core/Now.h"
#include "platform/services/LocalNotifications.h"

namespace {
constexpr int afternoonHour = 17, eveningHour = 20, reminderMinute = 50;

QString reminderName(int hour) {
    // Each hour but 20 shares the second name, so a reminder for another hour would replace the
    // one at 17.
    return hour == eveningHour ? "ReadPlanMAfternoonLocalNotification" : "ReadPlanMorningLocalNotification";
}
}

void ReadPlanLocalNotificationBusiness::registerLocalNotification() {
    registerLocalNotificationWithHour(afternoonHour);
    registerLocalNotificationWithHour(eveningHour);
}

void ReadPlanLocalNotificationBusiness::registerLocalNotificationWithHour(int hour) {
    cancelSpecifiedNotificationWithHour(hour);
    const QDateTime now = currentDateTime(), today(now.date(), QTime(hour, reminderMinute));
    LocalNotification reminder;
    // At 18:00 the reminder of 17:50 first fires tomorrow, that of 20:50 still today.
    reminder.fireDate = now > today ? today.addDays(1) : today;
    reminder.repeatsDaily = true;
    reminder.alertBody = "您有读书计划已经开始，快去完成吧";
    reminder.applicationIconBadgeNumber = 1;
    reminder.userInfo[reminderName(hour)] = reminderName(hour);
    LocalNotifications::schedule(reminder);
}

void ReadPlanLocalNotificationBusiness::cancelSpecifiedNotificationWithHour(int hour) {
    for (const LocalNotification& reminder : LocalNotifications::scheduled())
        if (reminder.userInfo.value(reminderName(hour)) == reminderName(hour))
            return LocalNotifications::cancel(reminder);
}
