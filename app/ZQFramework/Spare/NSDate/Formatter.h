#pragma once

#include "platform/core/DateFormat.h"

// Dates made and written, in the device's time zone unless one is given. Formats are DateFormat's.
namespace NSDate {
inline QString currentDateStringWithFormat(const QString& format) {
    return DateFormat::text(QDateTime::currentDateTime(), format);
}
inline QDateTime dateWithSecondsFromNow(qint64 seconds) {
    return QDateTime::currentDateTime().addSecs(seconds);
}
inline QDateTime dateWithYear(int year, int month, int day) { return QDate(year, month, day).startOfDay(); }
// The moment cut to what the format tells of it.
QDateTime dateWithTimeIntervalSince1970(double seconds, const QString& format);
QDateTime dateIgnoredHMSWithTimeIntervalSince1970(double seconds); // the start of its day
}

QDateTime dateIngoredHMS(const QDateTime& date);  // the start of its day
QDateTime dateIgnoredDays(const QDateTime& date); // the start of its month
bool isInPastIgnoredHMS(const QDateTime& date);   // before today
qint64 secondIntervalSinceDate(const QDateTime& date, const QDateTime& earlier);

// The platform's medium date and short time, today and yesterday as words. An offset from UTC is in seconds.
QString formatWithTimeZone(const QDateTime& date, const QTimeZone& zone);
QString formatWithTimeZoneWithoutTime(const QDateTime& date, const QTimeZone& zone);
QString formatTimeWithTimeZone(const QDateTime& date, const QTimeZone& zone);

inline QString formatWithTimeZoneOffset(const QDateTime& date, double offset) {
    return formatWithTimeZone(date, QTimeZone(int(offset)));
}
inline QString formatWithTimeZoneOffsetWithoutTime(const QDateTime& date, double offset) {
    return formatWithTimeZoneWithoutTime(date, QTimeZone(int(offset)));
}
inline QString formatWithTimeZoneOffsetWithoutDate(const QDateTime& date, double offset) {
    return formatTimeWithTimeZone(date, QTimeZone(int(offset)));
}

inline QString formatWithUTCTimeZone(const QDateTime& date) {
    return formatWithTimeZone(date, QTimeZone::utc());
}
inline QString formatWithUTCTimeZoneWithoutTime(const QDateTime& date) {
    return formatWithTimeZoneWithoutTime(date, QTimeZone::utc());
}
inline QString formatWithUTCWithoutDate(const QDateTime& date) {
    return formatTimeWithTimeZone(date, QTimeZone::utc());
}

inline QString formatWithLocalTimeZone(const QDateTime& date) {
    return formatWithTimeZone(date, QTimeZone::systemTimeZone());
}
inline QString formatWithLocalTimeZoneWithoutTime(const QDateTime& date) {
    return formatWithTimeZoneWithoutTime(date, QTimeZone::systemTimeZone());
}
inline QString formatWithLocalTimeWithoutDate(const QDateTime& date) {
    return formatTimeWithTimeZone(date, QTimeZone::systemTimeZone());
}
