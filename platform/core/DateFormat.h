#pragma once

#include <QDateTime>
#include <QString>
#include <QTimeZone>

// Dates as text in Unicode patterns: "yyyy-MM-dd HH:mm:ss", "yyyy年M月d日", "yyyyMMddHHmmssSSS", "EEEE",
// "'T'", "ZZZ" … Names are Chinese, as everywhere in the application.
namespace DateFormat {
QString text(const QDateTime& date, const QString& pattern,
             const QTimeZone& zone = QTimeZone::systemTimeZone());

// Reads what a pattern writes; an invalid date when the text doesn't match it to the end. A numeric field
// takes one digit or more, except where the next field follows at once. What the pattern leaves out is the
// start of 2000.
QDateTime date(const QString& text, const QString& pattern,
               const QTimeZone& zone = QTimeZone::systemTimeZone());

// The platform's medium date ("2016年3月5日"), its short time ("下午3:04"), or both.
enum class Parts { Date, Time, DateAndTime };
// With relative days, today and the days around it are written as words ("昨天 下午3:04").
QString mediumText(const QDateTime& date, Parts parts, bool relativeDays,
                   const QTimeZone& zone = QTimeZone::systemTimeZone());
}
