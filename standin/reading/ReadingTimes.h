#pragma once

#include "standin/core/World.h"

// The table `readingTimes` (userId, bookId, milliseconds), and `readingPeriods` (userId, bookId, startTime,
// endTime) with when that was. Phones tell of both at their next start.
namespace standin {
qint64 minutesRead(World& world, qint64 user);
qint64 daysRead(World& world, qint64 user); // on which there was any reading
}
