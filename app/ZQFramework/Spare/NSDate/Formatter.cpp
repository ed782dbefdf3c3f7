/*
 * Cuts moments to a day, a month or the precision of a format, and writes them through DateFormat.
 * Days are reckoned in local time, so moments are converted before their date is taken.
 */
#include "app/ZQFramework/Spare/NSDate/Formatter.h"

QDateTime NSDate::dateWithTimeIntervalSince1970(double seconds, const QString& format) {
    const QDateTime moment = QDateTime::fromMSecsSinceEpoch(qint64(seconds * 1000));
    // Written and read back, the moment loses whatever the format leaves out, such as the seconds.
    return DateFormat::date(DateFormat::text(moment, format), format);
}

QDateTime NSDate::dateIgnoredHMSWithTimeIntervalSince1970(double seconds) {
    return dateIngoredHMS(QDateTime::fromMSecsSinceEpoch(qint64(seconds * 1000)));
}

// startOfDay also suits days on which a clock change skips midnight.
QDateTime dateIngoredHMS(const QDateTime& date) { return date.toLocalTime().date().startOfDay(); }

QDateTime dateIgnoredDays(const QDateTime& date) {
    const QDate day = date.toLocalTime().date();
    return QDate(day.year(), day.month(), 1).startOfDay();
}

// Only dates are compared, so an earlier hour of today is not in the past.
bool isInPastIgnoredHMS(const QDateTime& date) { return date.toLocalTime().date() < QDate::currentDate(); }

qint64 secondIntervalSinceDate(const QDateTime& date, const QDateTime& earlier) {
    // Negative when date is the earlier one; the division cuts towards zero, so 1999 ms give 1.
    return earlier.msecsTo(date) / 1000;
}

QString formatWithTimeZone(const QDateTime& date, const QTimeZone& zone) {
    return DateFormat::mediumText(date, DateFormat::Parts::DateAndTime, true, zone);
}

QString formatWithTimeZoneWithoutTime(const QDateTime& date, const QTimeZone& zone) {
    return DateFormat::mediumText(date, DateFormat::Parts::Date, true, zone);
}

QString formatTimeWithTimeZone(const QDateTime& date, const QTimeZone& zone) {
    return DateFormat::mediumText(date, DateFormat::Parts::Time, true, zone);
}
