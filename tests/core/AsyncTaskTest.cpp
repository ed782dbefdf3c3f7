/*
 * Pins down how an AsyncTask ends and how its continuations follow. Without an owner they run at
 * once in the thread that ends the task, so most tests look at the result right after complete().
 * Only the telling of untaken failures and the work on a queue have to be waited for.
 */
#include "platform/core/AsyncTask.h"
#include "tests/core/Wait.h"

#include <gtest/gtest.h>

#include <thread>

namespace {
const Error failure{"test", 7, "broken"};
}

// complete(), fail() and cancel() answer whether they ended the task. After the first of them the
// others change nothing: the result stays 1 and there is no error.
TEST(AsyncTask, EndsOnce) {
    AsyncTask<int> task;
    EXPECT_FALSE(task.isCompleted());
    EXPECT_TRUE(task.complete(1));
    EXPECT_FALSE(task.complete(2));
    EXPECT_FALSE(task.fail(failure));
    EXPECT_FALSE(task.cancel());
    EXPECT_EQ(task.result(), 1);
    EXPECT_FALSE(task.error());
}

TEST(AsyncTask, ContinuesWithValuesAndFollowsTasks) {
    AsyncTask<int> first, second;
    QString text;
    // A step that returns a task makes the chain wait for it: first ends with 1, yet last stays
    // open until second ends with 40, and that value goes on to the third step.
    const auto last = first.then(nullptr, [&](int value) { return value + 1; })
                          .then(nullptr, [&](int) { return second; })
                          .then(nullptr, [&](int value) { text = QString::number(value); });
    first.complete(1);
    EXPECT_FALSE(last.isCompleted());
    second.complete(40);
    EXPECT_TRUE(last.succeeded());
    EXPECT_EQ(text, "40");
}

TEST(AsyncTask, PassesErrorsAndCancellationsOn) {
    bool ran = false;
    const auto skip = [&](int) { ran = true; };
    EXPECT_EQ(AsyncTask<int>::withError(failure).then(nullptr, skip).error(), failure);
    EXPECT_TRUE(AsyncTask<int>::cancelled().then(nullptr, skip).isCancelled());
    EXPECT_FALSE(ran);

    int mended = 0;
    // mended counts the runs. The failure gives 1 + 7 = 8, the cancellation 2 + 0 = 2, and the
    // value 5 passes by without a run.
    const auto mend = [&](const AsyncTask<int>& task) { return ++mended + task.error().code; };
    EXPECT_EQ(AsyncTask<int>::withError(failure).continueWithError(nullptr, mend).result(), 8);
    EXPECT_EQ(AsyncTask<int>::cancelled().continueWithError(nullptr, mend).result(), 2);
    EXPECT_EQ(AsyncTask<int>::withValue(5).continueWithError(nullptr, mend).result(), 5);
    EXPECT_EQ(mended, 2);

    bool told = false;
    // It returns nothing, so continueWithError() hands the error on although the step ran, while
    // continueWith() replaces it by success.
    const auto log = [&](const AsyncTask<int>&) { told = true; };
    EXPECT_EQ(AsyncTask<int>::withError(failure).continueWithError(nullptr, log).error(), failure);
    EXPECT_TRUE(told);
    EXPECT_TRUE(AsyncTask<int>::withError(failure).continueWith(nullptr, log).succeeded());
}

TEST(AsyncTask, AFailureThatNobodyTakesIsToldOnce) {
    // Static, so that tell needs no capture; cleared because a repeated run would find "refused"
    // from the last one.
    static QStringList told;
    told.clear();
    const auto tell = [](const Error& error) { told << error.message; };
    // Turns the main queue until a block posted now has run, so that what was queued before it has
    // had its turn.
    const auto settle = [] {
        bool isOver = false;
        mainQueue(nullptr, [&] { isOver = true; });
        waitUntil([&] { return isOver; });
    };
    // Fails a new task after follow has added its continuations, and answers what was told. The
    // exchange empties the list for the next case.
    const auto fail = [&](const auto& follow) {
        AsyncTask<int> task;
        task.tellUnlessTaken(tell);
        follow(task);
        task.fail(failure);
        settle();
        return std::exchange(told, {});
    };
    const auto ignore = [](const auto&) {};
    EXPECT_EQ(fail(ignore), QStringList{"broken"});
    // None of the three takes the error: then() skips it, continueWith() ignores it, and error()
    // merely reads it. It is told once, not once for each branch.
    EXPECT_EQ(fail([&](const AsyncTask<int>& task) {
                  task.then(nullptr, ignore);
                  task.continueWith(nullptr, ignore);
                  task.withoutValue().continueWithError(nullptr, [](const auto& failed) { failed.error(); });
              }),
              QStringList{"broken"});
    // One takeError() is enough to keep the failure quiet, even on the task made by withoutValue()
    // and beside a branch that does not take it.
    EXPECT_EQ(fail([&](const AsyncTask<int>& task) {
                  task.then(nullptr, ignore);
                  task.withoutValue().continueWith(nullptr,
                                                   [](const AsyncTask<>& ended) { ended.takeError(); });
              }),
              QStringList());

    // A new failure on the way counts for itself, though the chain was made before.
    AsyncTask<int> task;
    // The chain follows task, which gets its teller only afterwards and then succeeds. The failure
    // that arises in the last step still reaches that teller.
    AsyncTask<int>::withValue(1).then(nullptr, [&](int) { return task; }).then(nullptr, [](int) {
        return AsyncTask<int>::withError({"test", 8, "refused"});
    });
    task.tellUnlessTaken(tell);
    task.complete(1);
    settle();
    EXPECT_EQ(told, QStringList{"refused"});
}

TEST(AsyncTask, DropsTheContinuationOfAnOwnerThatIsGone) {
    auto owner = make<Object>();
    AsyncTask<int> task;
    bool ran = false;
    // The chain does not stay open when the owner is gone: the next task ends as cancelled, so
    // whoever waits for it is released.
    const auto next = task.then(owner, [&](int) { ran = true; });
    owner = nullptr;
    task.complete(1);
    EXPECT_FALSE(ran);
    EXPECT_TRUE(next.isCancelled());
}

TEST(AsyncTask, GoesWithItsContinuationsWhenItNeverEnds) {
    // Each continuation holds a copy, so the count shows whether they still live. It must fall
    // back to 1 with the last handle of the task, which it could not if a chain and its task kept
    // each other alive.
    const auto held = std::make_shared<int>();
    {
        const AsyncTask<int> task;
        task.then(nullptr, [held](int) {}).continueWith(nullptr, [held](const auto&) {});
        task.continueWithError(nullptr, [held](const auto&) {}).onMainThread();
        AsyncTask<int>().follow(task);
        EXPECT_GT(held.use_count(), 1);
    }
    EXPECT_EQ(held.use_count(), 1);
}

TEST(AsyncTask, RunsEveryContinuationOfManyThreadsOnce) {
    for (int round = 0; round < 50; ++round) {
        // Each of the four threads adds one continuation before its complete() and one after, so 4
        // * 2 = 8 must be heard, whether they came before, during or after the ending. Only one
        // complete() may win.
        AsyncTask<int> task;
        std::atomic<int> heard{0}, won{0};
        std::vector<std::thread> threads;
        for (int i = 0; i < 4; ++i)
            threads.emplace_back([&, i] {
                task.then(nullptr, [&](int) { ++heard; });
                won += task.complete(i);
                task.then(nullptr, [&](int) { ++heard; });
            });
        for (auto& thread : threads)
            thread.join();
        ASSERT_EQ(won, 1);
        ASSERT_EQ(heard, 8);
    }
}

TEST(AsyncTask, BringsWorkBackToTheMainThread) {
    Queue queue("work");
    bool workedOutside = false, backOnMain = false;
    // The continuation has no owner and runs where its task ends, so onMainThread() has to stand
    // before it. The flags are read only once the whole chain has ended.
    const auto task = AsyncTask<int>::on(queue,
                                         [&] {
                                             workedOutside = !onMainThread();
                                             return 3;
                                         })
                          .onMainThread()
                          .then(nullptr, [&](int) { backOnMain = onMainThread(); });
    EXPECT_TRUE(waitUntil([&] { return task.isCompleted(); }));
    EXPECT_TRUE(workedOutside);
    EXPECT_TRUE(backOnMain);
}
