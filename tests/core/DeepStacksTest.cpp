/*
 * Checks that after useDeepStacks() both a new thread and the calling one can recurse through some
 * 45 megabytes.
 */
#include "platform/core/DeepStacks.h"

#include <gtest/gtest.h>

#include <thread>

namespace {
constexpr int deepest = 45'000;

// Takes a kilobyte for each step.
int descend(int steps) {
    // Volatile, so that the array is not optimized away; the addition after the call keeps the
    // recursion from becoming a loop.
    volatile char room[1000];
    room[0] = 1;
    return steps == 0 ? 0 : descend(steps - 1) + room[0];
}

TEST(DeepStacks, HaveRoomForFiftyMegabytes) {
    const auto descendEverywhere = [] {
        useDeepStacks();
        std::thread([] { EXPECT_EQ(descend(deepest), deepest); }).join();
        std::_Exit(descend(deepest) == deepest ? 0 : 1);
    };
    // Runs in a child process, so that an overflow kills only that one.
    EXPECT_EXIT(descendEverywhere(), testing::ExitedWithCode(0), "");
}
}
