#pragma once

#include "platform/core/Queue.h"

// Runs a block on the main thread or off it, now or after a delay in seconds.
namespace Dispatcher {
// Two such blocks may run at the same time.
inline void dispatch(Block block) { Queue::background().async(std::move(block)); }
inline void dispatchAfterDelay(double delay, Block block) {
    Queue::background().after(delay, std::move(block));
}

// At once when the caller is on the main thread already.
inline void dispatchUI(Block block) {
    if (block) mainQueueNow(nullptr, std::move(block));
}
inline void dispatchUIAfterDelay(double delay, Block block) {
    mainQueueAfter(delay, nullptr, std::move(block));
}
}
