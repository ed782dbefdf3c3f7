#pragma once

#include "platform/core/Subscription.h"

#include <functional>

// Calls f after the delay on the clock's own thread, unless cancelled before. f only hands the work on to a
// queue.
Subscription callAfter(double seconds, std::function<void()> f);

// For tests: the time of all delays and timers stands still, and passes only by advance(), which makes the
// calls that are due itself.
namespace DelayClock {
void stop();
void advance(double seconds);
double secondsToNextCall(); // infinite when there is none
double seconds();           // now, since some moment
}
