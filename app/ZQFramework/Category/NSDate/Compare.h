#pragma once

#include <QDateTime>

#include <compare>

// Server times: milliseconds since 1970, and durations in milliseconds.
namespace NSDate {
bool isExpired(quint64 moment);

// Rounded up.
qint64 numberOfDays(quint64 duration);
qint64 numberOfHours(quint64 duration);
qint64 numberOfMinutes(quint64 duration);
QString timeStringForDuration(quint64 duration); // in the largest unit that fits: "3小时"

std::strong_ordering compareOneDay(const QDateTime& day,
                                   const QDateTime& otherDay); // whatever the time of day
}
