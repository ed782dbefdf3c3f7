#pragma once

#include "platform/core/DateFormat.h"

// Dates read and written in the device's time zone. Formats are DateFormat's.
namespace NSDate {
inline QDateTime dateWithString(const QString& text, const QString& format) {
    return DateFormat::date(text, format);
}
inline QDateTime dateFromString(const QString& text, const QString& format) {
    return DateFormat::date(text, format);
}
}

inline QString dateWithFormat(const QDateTime& date, const QString& format) {
    return DateFormat::text(date, format);
}
