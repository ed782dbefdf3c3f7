/*
 * Checks the order in which a queue runs its operations and how cancelling reaches waiting and
 * running ones. Each test first brings the queue into a known state, so the results do not hang on
 * timing.
 */
#include "platform/core/OperationQueue.h"

#include <gtest/gtest.h>

#include <thread>

TEST(OperationQueue, RunsTheHighestPriorityFirst) {
    OperationQueue queue("operations");
    QStringList order;
    // Nothing starts while suspended, so priority and cancellation are settled before the first
    // choice. Operations of equal priority then keep the order of their adding.
    queue.setSuspended(true);
    const auto first = queue.add([&](Operation&) { order << "first"; });
    queue.add([&](Operation&) { order << "second"; });
    const auto urgent = queue.add([&](Operation&) { order << "urgent"; });
    const auto cancelled = queue.add([&](Operation&) { order << "cancelled"; });
    urgent->setPriority(Operation::High);
    cancelled->cancel();
    EXPECT_EQ(queue.operations().size(), 4);
    EXPECT_TRUE(order.isEmpty());
    queue.setSuspended(false);
    queue.waitUntilFinished();
    EXPECT_EQ(order, (QStringList{"urgent", "first", "second"}));
    EXPECT_TRUE(cancelled->isFinished());
    EXPECT_TRUE(queue.operations().isEmpty());
}

TEST(OperationQueue, ARunningOperationSeesItsCancellation) {
    OperationQueue queue("operations", 2);
    std::atomic<int> stopped{0};
    for (int i = 0; i < 4; ++i)
        queue.add([&](Operation& self) {
            while (!self.isCancelled())
                std::this_thread::yield();
            ++stopped;
        });
    // Both places must be taken before cancelAll(): the two running operations see it and count,
    // the two waiting ones never start, so stopped is 2 of 4.
    while (std::ranges::count_if(queue.operations(), [](const auto& each) { return each->isExecuting(); }) <
           2)
        std::this_thread::yield();
    queue.cancelAll();
    queue.waitUntilFinished();
    EXPECT_EQ(stopped, 2);
}
