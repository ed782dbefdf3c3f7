#pragma once

#include <atomic>

// Counts the work that goes on beside the main thread, in queues and on the network. A program that shows one
// screen and ends waits for it.
class Activity {
public:
    Activity() { ++running; }
    ~Activity() { --running; }
    Activity(const Activity&) = delete;
    Activity& operator=(const Activity&) = delete;

    static bool isUnderWay() { return running > 0; }

private:
    static inline std::atomic<int> running{0};
};
