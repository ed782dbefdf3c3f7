#pragma once

#include <QDateTime>

#include <atomic>

inline std::atomic<qint64> millisecondsAhead{0}; // of the device's clock

inline qint64 millisecondsSince1970() { return QDateTime::currentMSecsSinceEpoch() + millisecondsAhead; }
// The present moment as records keep their times, with its fraction.
inline double secondsSince1970() { return double(millisecondsSince1970()) / 1000; }
inline QDateTime currentDateTime() { return QDateTime::fromMSecsSinceEpoch(millisecondsSince1970()); }

// For tests: the time runs on from this moment.
inline void setNow(const QDateTime& moment) {
    millisecondsAhead = QDateTime::currentDateTime().msecsTo(moment);
}
