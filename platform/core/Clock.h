#pragma once

#include "platform/core/Subscription.h"

#include <functional>

// Calls f after the delay on the clock's own thread, unless cancelled before. f only hands the work on to a
// queue.
Subscription callAfter(double seconds, std::function<void()> f);
