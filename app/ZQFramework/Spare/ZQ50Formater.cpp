/*
 * Words for times gone by and for days.
 */
#include "app/ZQFramework/Spare/ZQ50Formater.h"

#include "platform/core/DateFormat.h"

QString ZQ50Formater::stringFromGapTime(double seconds) {
    struct Unit {
        int length;
        int below;
        const char* name;
    };
    // The first row whose limit lies above the span is used: 7200 is not below 3600 but is below
    // 86400, so it gives 2 hours. A month counts as 30 days, a year as 365.
    static constexpr Unit units[]{{60, 3600, "分钟前"},
                                  {3600, 86400, "小时前"},
                                  {86400, 2592000, "天前"},
                                  {2592000, 31536000, "个月前"}};
    const int whole = int(seconds);
    for (const Unit& unit : units)
        if (std::abs(whole) < unit.below) return QString::number(whole / unit.length) + unit.name;
    return QString::number(whole / 31536000) + "年前";
}

QString ZQ50Formater::channelStringFromDate(const QDateTime& date) {
    return date.toLocalTime().date() == QDate::currentDate() ? "Today" : DateFormat::text(date, "MM-dd");
}
