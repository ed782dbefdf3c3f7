/*
 * Checks when objects end: a Ref owns, while a QPointer only watches and turns null. A plain
 * object goes with its last Ref, on the main thread if it belongs there, whereas an Actor waits
 * for a later turn of the event loop or for endClosed(). Two tests read the captured log instead.
 */
#include "platform/core/Queue.h"
#include "tests/core/LogCapture.h"
#include "tests/core/Wait.h"

#include <gtest/gtest.h>

#include <thread>

TEST(Object, LivesAsLongAsItsOwners) {
    auto first = make<Object>();
    QPointer<Object> watcher = first.get();
    {
        Ref<Object> second = first;
        first = nullptr;
        EXPECT_TRUE(watcher);
    }
    EXPECT_FALSE(watcher);
}

TEST(Object, OfTheMainThreadEndsThere) {
    struct Screen : Object {
        explicit Screen(bool& endedOnMain) : endedOnMain(endedOnMain) {}
        ~Screen() override { endedOnMain = onMainThread(); }
        bool& endedOnMain;
    };
    bool endedOnMain = false;
    auto screen = make<Screen>(endedOnMain);
    // The last Ref is dropped on the other thread. The destructor may come after join(), when the
    // main loop turns, so it is waited for.
    std::thread([last = std::move(screen)]() mutable { last = nullptr; }).join();
    EXPECT_TRUE(waitUntil([&] { return endedOnMain; }));
}

TEST(Actor, OutlivesTheEventThatLetsGoOfIt) {
    auto actor = make<Actor>();
    const QPointer<Actor> watched = actor.get();
    bool hasLived = false, isToldLater = false;
    mainQueue(nullptr, [&] {
        actor = nullptr;
        // Even a nested turn of the loop must not end the actor while the event that released it
        // is still running.
        QCoreApplication::processEvents(); // as who waits for something within an event
        hasLived = watched;
        // The pointer is still valid here, but the actor has no owner left, so a block queued for
        // it must be dropped.
        mainQueue(watched, [&] { isToldLater = true; });
    });
    EXPECT_TRUE(waitUntil([&] { return !watched; }));
    EXPECT_TRUE(hasLived);
    waitUntil([] { return false; }, 10);
    EXPECT_FALSE(isToldLater);
}

TEST(Actor, StaysWhenSomebodyTakesItUpAgain) {
    auto actor = make<Actor>();
    const QPointer<Actor> watched = actor.get();
    actor = nullptr;
    // A new Ref before endClosed() saves the actor, which goes at the second call only.
    actor = watched.data();
    Actor::endClosed();
    EXPECT_TRUE(watched);
    actor = nullptr;
    Actor::endClosed();
    EXPECT_FALSE(watched);
}

TEST(Log, LinesCarryLevelFileFunctionAndValues) {
    LogCapture log;
    // The second value looks like a placeholder itself and must come out as it is, not be filled
    // with 3.
    LogWarning("overflow %1 of %2", 3, "3%1");
    LogVerbose("unseen");
    EXPECT_TRUE(log.has("W ObjectTest.cpp:"));
    EXPECT_TRUE(log.has("TestBody: overflow 3 of 3%1"));
    EXPECT_EQ(log.count(), 1);
}

TEST(Object, IsNotDeletedByARefThatNeverOwnedIt) {
    struct Eager : Object {
        // This Ref comes and goes before make() owns the object. Its release must not delete what
        // is still being constructed.
        Eager() { const Ref<Object> early(this); }
        Object member;
    };
    auto eager = make<Eager>();
    const QPointer<Object> watched = eager.get(), member = &eager->member;
    { const Ref<Object> borrowed(&eager->member); }
    EXPECT_TRUE(watched && member);
    eager = nullptr;
    EXPECT_FALSE(watched);
}

TEST(Object, ComplainsWhenItEndsBelowARef) {
    LogCapture log;
    {
        Object local;
        local.retain();
    }
    EXPECT_TRUE(log.has("a Ref still holds it"));
}
