/*
 * Writes the time line above a chat row, such as "昨天 下午15:30", from the stored time texts. The
 * day, the part of the day and the clock time are joined, and an empty result means that no line
 * is shown.
 */
#include "app/IM/Chat/Cells/ChatTime.h"

#include "app/Services/Messages/Store/MessageFormat.h"
#include "platform/core/DateFormat.h"

namespace {
constexpr int closeSeconds = 300;

QString periodOfDay(int hour) {
    if (hour < 6) return "凌晨";
    if (hour < 8) return "早上";
    if (hour < 11) return "上午";
    if (hour < 13) return "中午";
    return hour < 18 ? "下午" : "晚上";
}

QString dayBeforeTime(const QDate& day, const QDate& today) {
    // The year is compared first, so on January 1 the day before gets its full date.
    if (day.year() != today.year()) return day.toString("yyyy年M月d日 ");
    if (day == today) return "";
    return day.addDays(1) == today ? "昨天 " : day.toString("M月d日 ");
}
}

QString ChatTime::convertTime(const QString& time, const QString& lastTime, const QDate& today) {
    const QDateTime moment = DateFormat::date(time, MessageFormat::timeFormat);
    const QDateTime last = DateFormat::date(lastTime, MessageFormat::timeFormat);
    if (!moment.isValid()) return "";
    // Exactly 300 seconds still count as close: 10:05:00 after 10:00:00 shows nothing, 10:05:01
    // does. 23:59 and 0:01 are on two dates, so the second shows its time.
    if (last.isValid() && last.date() == moment.date() && std::abs(last.secsTo(moment)) <= closeSeconds)
        return "";
    return dayBeforeTime(moment.date(), today) + periodOfDay(moment.time().hour()) + moment.toString("H:mm");
}
