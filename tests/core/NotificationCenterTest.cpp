/*
 * Checks who hears a posted notification: handlers are matched by name and object, and fall silent
 * with their observer's end, its removal or a cancelled subscription. Handlers run inside post, so
 * the results are read straight after it. The last two tests reenter the center, once during a
 * delivery and once while a dead observer's handler is destroyed.
 */
#include "platform/core/NotificationCenter.h"

#include <gtest/gtest.h>

TEST(NotificationCenter, DeliversByNameAndObject) {
    NotificationCenter center;
    Object book, other;
    QStringList heard;
    auto observer = make<Object>();
    center.addObserver(observer, "opened",
                       [&](const auto& n) { heard << "any " + n.userInfo["page"].toString(); });
    center.addObserver(
        observer, "opened", [&](const auto&) { heard << "book"; }, &book);
    // The empty name matches any name, so this is the one handler that hears "closed" below.
    center.addObserver(observer, {}, [&](const auto& n) { heard << "all " + n.name; });

    center.post("opened", &book, {{"page", 7}});
    EXPECT_EQ(heard, (QStringList{"any 7", "book", "all opened"}));
    heard.clear();
    // Without a page the first handler adds an empty string, hence "any ". The handler bound to
    // book stays silent.
    center.post("opened", &other);
    center.post("closed", &book);
    EXPECT_EQ(heard, (QStringList{"any ", "all opened", "all closed"}));
}

TEST(NotificationCenter, StopsWithTheObserverItsRemovalAndItsSubscription) {
    NotificationCenter center;
    int calls = 0;
    const auto count = [&](const Notification&) { ++calls; };
    auto gone = make<Object>();
    Object removed, cancelled;
    center.addObserver(gone, "a", count);
    center.addObserver(&removed, "a", count);
    center.addObserver(&removed, "b", count);
    auto subscription = center.addObserver(&cancelled, "a", count);
    gone = nullptr;
    // The name limits the removal: the handler for "b" stays and brings calls to 1.
    center.removeObserver(&removed, "a");
    subscription.cancel();
    center.post("a");
    EXPECT_EQ(calls, 0);
    center.post("b");
    EXPECT_EQ(calls, 1);
}

TEST(NotificationCenter, AnObserverMayRemoveTheNextWhileItIsCalled) {
    NotificationCenter center;
    Object first, second;
    bool secondHeard = false;
    center.addObserver(&first, "a", [&](const auto&) { center.removeObserver(&second); });
    center.addObserver(&second, "a", [&](const auto&) { secondHeard = true; });
    center.post("a");
    EXPECT_FALSE(secondHeard);
}

TEST(NotificationCenter, WhatADeadObserverHeldMayPostAsItEnds) {
    NotificationCenter center;
    int heard = 0;
    center.addObserver(nullptr, "farewell", [&](const Notification&) { ++heard; });
    {
        QObject observer;
        // The deleter posts once the last copy of held goes. Locals end in reverse order, so the
        // copy inside the handler outlives this one.
        const std::shared_ptr<void> held(nullptr, [&](void*) { center.post("farewell"); });
        center.addObserver(&observer, "other", [held](const Notification&) {});
    }
    center.addObserver(nullptr, "next", [](const Notification&) {});
    EXPECT_EQ(heard, 1);
}
