/*
 * Checks that freed heap memory really returns to the system, by comparing the resident size of
 * the process before, during and after many small allocations.
 */
#include "engine/files/HeapPages.h"

#include <fstream>
#include <memory>
#include <vector>

#include <gtest/gtest.h>
#include <malloc.h>
#include <unistd.h>

namespace engine::test {
namespace {

// The second field of statm counts resident pages; with pages of 4096 bytes, 25,600 of them give
// 100.
long residentMegabytes() {
    long size = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> size >> resident;
    return resident * getpagesize() >> 20;
}

TEST(HeapPages, MuchFreeMemoryGoesBackWhenAsked) {
#if defined(__SANITIZE_ADDRESS__) || defined(__SANITIZE_THREAD__) || !defined(__GLIBC__)
    GTEST_SKIP() << "The heap is another one";
#endif
    useLargeHeapPages();
    malloc_trim(0); // what other tests have left
    const long before = residentMegabytes();
    // The second round shows that memory can be taken and returned again.
    for (int round = 0; round < 2; ++round) {
        std::vector<std::unique_ptr<char[]>> blocks(100'000);
        for (auto& block : blocks)
            block = std::make_unique<char[]>(1000);
        const auto last = std::make_unique<char[]>(1000); // what is in use behind them keeps none of them
        EXPECT_GT(residentMegabytes(), before + 75);
        blocks.clear();
        returnFreeMemory();
        EXPECT_LT(residentMegabytes(), before + 8);
    }
}

}
}
