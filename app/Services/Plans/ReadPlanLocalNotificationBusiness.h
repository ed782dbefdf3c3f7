#pragma once

// Two daily reminders of a running plan. Nothing schedules them yet.
namespace ReadPlanLocalNotificationBusiness {
void registerLocalNotification();                 // at 17:50 and 20:50
void registerLocalNotificationWithHour(int hour); // in place of the earlier one
void cancelSpecifiedNotificationWithHour(int hour);
}
