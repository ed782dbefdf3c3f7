/*
 * Checks when and on which thread queues and timers run their blocks. Work for the main queue
 * needs a turning event loop, so the tests wait with waitUntil, while the inner scopes count on a
 * Queue finishing its blocks before it ends. An owner handed over with the work ties the work to
 * its life.
 */
#include "platform/core/Queue.h"
#include "platform/core/Timer.h"
#include "tests/core/Wait.h"

#include <gtest/gtest.h>

#include <QElapsedTimer>

#include <condition_variable>
#include <thread>

TEST(MainQueue, RunsBlocksInOrderAfterTheCaller) {
    QList<int> order;
    mainQueue(nullptr, [&] { order << 2; });
    mainQueue(nullptr, [&] { order << 3; });
    // Runs at once, as the caller is already on the main thread, and so overtakes the two blocks
    // queued before it.
    mainQueueNow(nullptr, [&] { order << 1; });
    EXPECT_EQ(order, QList<int>{1});
    EXPECT_TRUE(waitUntil([&] { return order.size() == 3; }));
    EXPECT_EQ(order, (QList<int>{1, 2, 3}));
}

TEST(MainQueue, DropsTheWorkOfAnOwnerThatIsGone) {
    auto owner = make<Object>();
    bool ran = false, done = false;
    mainQueue(owner, [&] { ran = true; });
    mainQueueAfter(0.001, owner, [&] { ran = true; });
    owner = nullptr;
    // Due later than the owner's two blocks, so once done is true both have had their chance to
    // run.
    mainQueueAfter(0.02, nullptr, [&] { done = true; });
    EXPECT_TRUE(waitUntil([&] { return done; }));
    EXPECT_FALSE(ran);
}

TEST(MainQueue, DelaysAndCancels) {
    QElapsedTimer time;
    time.start();
    qint64 ranAfter = 0;
    bool cancelledRan = false;
    mainQueueAfter(0.05, nullptr, [&] { ranAfter = time.elapsed(); });
    // Due before the other block, so its time has passed when the wait below ends.
    mainQueueAfter(0.01, nullptr, [&] { cancelledRan = true; }).cancel();
    EXPECT_TRUE(waitUntil([&] { return ranAfter > 0; }));
    EXPECT_GE(ranAfter, 50);
    EXPECT_FALSE(cancelledRan);
}

TEST(MainQueue, LetsAWorkerWaitForAnAnswer) {
    Queue queue("worker");
    bool onMain = false, finished = false;
    queue.async([&] {
        // The worker stands still until the main thread has run the block. That thread must
        // therefore keep its loop turning, as waitUntil does, and not wait for the queue.
        mainQueueSync(nullptr, [&] { onMain = onMainThread(); });
        const bool seen = onMain;
        // Written on the main thread, where waitUntil reads it, so it needs no lock.
        mainQueue(nullptr, [&, seen] { finished = seen; });
    });
    EXPECT_TRUE(waitUntil([&] { return finished; }));
}

TEST(Queue, ASerialQueueNeverOverlapsAndKeepsTheOrder) {
    QList<int> order; // unguarded on purpose
    {
        Queue queue("serial");
        for (int i = 0; i < 200; ++i)
            queue.async([&, i] { order << i; });
        // The inner sync must run in place, or the queue would wait for itself. It adds -1 behind
        // the 200 numbers, which is why the check for order stops one before the end.
        queue.sync([&] { queue.sync([&] { order << -1; }); });
    }
    ASSERT_EQ(order.size(), 201);
    EXPECT_TRUE(std::is_sorted(order.begin(), order.end() - 1));
}

TEST(Queue, AConcurrentQueueRunsAsManyBlocksAsItIsWide) {
    std::mutex mutex;
    std::condition_variable changed;
    int running = 0, met = 0;
    bool tooMany = false;
    {
        Queue queue("wide", 3);
        for (int i = 0; i < 12; ++i)
            queue.async([&] { // goes on once three run side by side
                std::unique_lock lock(mutex);
                if (++running == 3) met = 3;
                tooMany |= running > 3;
                changed.notify_all();
                // Waiting frees the mutex for the next block. Were the queue narrower than three,
                // the wait would time out and met would stay 0. Once met is 3, later blocks pass
                // straight through.
                changed.wait_for(lock, std::chrono::seconds(5), [&] { return met == 3; });
                --running;
            });
    }
    EXPECT_EQ(met, 3);
    EXPECT_FALSE(tooMany);
}

TEST(Queue, MayEndInsideItsOwnBlock) {
    auto queue = std::make_shared<Queue>("own");
    std::atomic<bool> ended{false};
    queue->async([queue, &ended]() mutable {
        // Gives the caller time to drop its own copy. The queue then ends on its own thread, where
        // it cannot wait for the block it is in.
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        queue = nullptr;
        ended = true;
    });
    queue = nullptr;
    EXPECT_TRUE(waitUntil([&] { return ended.load(); }));
}

TEST(Timer, RepeatsUntilItsTargetGoes) {
    auto target = make<Object>();
    QPointer<Timer> timer;
    int calls = 0;
    // The QPointer does not own the timer, which must live on without a Ref and go once its target
    // has gone.
    timer = Timer::every(0.002, target, [&](Timer&) {
                if (++calls == 3) target = nullptr;
            }).get();
    EXPECT_TRUE(waitUntil([&] { return !timer; }));
    EXPECT_EQ(calls, 3);
}

TEST(Timer, AOneTimeTimerFiresOnce) {
    int calls = 0;
    const auto timer = Timer::once(0.001, nullptr, [&](Timer&) { ++calls; });
    // The first call by hand uses the timer up, so neither the second nor the due time may run the
    // block again.
    timer->fire();
    timer->fire();
    EXPECT_FALSE(timer->isValid());
    waitUntil([] { return false; }, 10);
    EXPECT_EQ(calls, 1);
}
