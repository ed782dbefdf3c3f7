#pragma once

#include "app/ZQFramework/Network/ZQNetworkConfigure.h"
#include "platform/core/Activity.h"
#include "tests/core/Wait.h"
#include "standin/StandIn.h"

#include <gtest/gtest.h>

// Lets the application talk to servers of the test's own.
struct Servers : testing::Test {
    StandIn seller;
    const QVariantMap before = ZQNetworkConfigure::sharedConfigure().activeConfigure;

    Servers() {
        seller.server.start();
        auto& hosts = ZQNetworkConfigure::sharedConfigure().activeConfigure;
        hosts["api"] = seller.api();
        hosts["log"] = seller.address("/log");
    }
    ~Servers() override { ZQNetworkConfigure::sharedConfigure().activeConfigure = before; }

    // What a test has left under way must not end in the next one.
    void TearDown() override {
        waitUntil([] {
            QCoreApplication::processEvents();
            if (Activity::isUnderWay()) return false;
            QCoreApplication::processEvents(); // the last answer may ask for more
            return !Activity::isUnderWay();
        });
    }

    template <typename Task>
    static Task ended(const Task& task) {
        EXPECT_TRUE(waitUntil([&] { return task.isCompleted(); }));
        return task;
    }
};
