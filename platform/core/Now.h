#pragma once

#include <QDateTime>

// The present moment as records keep their times, with its fraction.
inline double secondsSince1970() { return double(QDateTime::currentMSecsSinceEpoch()) / 1000; }
