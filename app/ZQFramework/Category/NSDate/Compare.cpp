/*
 * Compares moments with the server's clock, counts durations in whole units and compares dates by
 * their local calendar day. The duration text picks its unit by the exact length and then rounds
 * the count up.
 */
#include "app/ZQFramework/Category/NSDate/Compare.h"

#include "app/ZQFramework/Network/ServersTime.h"

namespace {
constexpr quint64 minute = 60'000;
constexpr quint64 hour = 60 * minute;
constexpr quint64 day = 24 * hour;

// Adding one for a remainder can't overflow, as adding unit - 1 before the division could.
qint64 roundedUp(quint64 duration, quint64 unit) { return duration / unit + (duration % unit ? 1 : 0); }
}

// serversTime() is scaled from seconds to milliseconds. A moment equal to the server's time has
// not expired yet.
bool NSDate::isExpired(quint64 moment) { return double(moment) < serversTime() * 1000; }

qint64 NSDate::numberOfDays(quint64 duration) { return roundedUp(duration, day); }
qint64 NSDate::numberOfHours(quint64 duration) { return roundedUp(duration, hour); }
qint64 NSDate::numberOfMinutes(quint64 duration) { return roundedUp(duration, minute); }

QString NSDate::timeStringForDuration(quint64 duration) {
    if (duration < minute) return "不足1分钟";
    if (duration < hour) return QString("%1分钟").arg(numberOfMinutes(duration));
    // 90 minutes are 1 hour and a remainder, so "2小时". Likewise 59.5 minutes read "60分钟", not an
    // hour.
    if (duration < ::day) return QString("%1小时").arg(numberOfHours(duration));
    return QString("%1天").arg(numberOfDays(duration));
}

std::strong_ordering NSDate::compareOneDay(const QDateTime& day, const QDateTime& otherDay) {
    return day.toLocalTime().date().toJulianDay() <=> otherDay.toLocalTime().date().toJulianDay();
}
