/*
 * Checks the queue that runs the events of a start one at a time. The subclass notes the number of
 * each event it is given, and finishCurrentEvent() makes way for the next. Event 2 is marked true
 * and runs only after activeTheEvent(); the others run in the order of the list.
 */
#include "app/Start/BaseEventManager.h"

#include <gtest/gtest.h>

namespace {
struct Events : BaseEventManager {
    QList<Event> list{{0}, {1}, {2, true}, {3}, {4}};
    QList<int> ran;
    QList<int> endAtOnce;

    QList<Event> eventInfoList() const override { return list; }
    void handleTheEvent(int event) override {
        ran << event;
        // Ends the event from within its own handler, so the manager is called again before
        // handleTheEvent() has returned.
        if (endAtOnce.contains(event)) finishCurrentEvent();
    }
};
using Ran = QList<int>;
}

TEST(StartupEvents, RunOneAfterTheOther) {
    Events events;
    events.startFirstEvent();
    EXPECT_EQ(events.ran, Ran({0}));
    events.startTheEvent(1); // not while a run is under way
    for (int event = 0; event < 4; event++)
        events.finishCurrentEvent();
    EXPECT_EQ(events.ran, Ran({0, 1, 3, 4}));
    EXPECT_FALSE(events.isHandlingEventList());
    events.finishCurrentEvent(); // somebody says it twice
    EXPECT_EQ(events.ran.size(), 4);
}

TEST(StartupEvents, RunAnActivatedOneOnceInItsPlaceOrNext) {
    Events early;
    early.endAtOnce = {2};
    early.startFirstEvent();
    early.activeTheEvent(2);
    early.activeTheEvent(2);
    // Four calls are enough for five events, because 2 ends itself.
    for (int event = 0; event < 4; event++)
        early.finishCurrentEvent();
    EXPECT_EQ(early.ran, Ran({0, 1, 2, 3, 4}));

    Events late;
    late.endAtOnce = {0, 1, 2};
    late.startFirstEvent();
    late.activeTheEvent(2); // 3 is running
    late.finishCurrentEvent();
    EXPECT_EQ(late.ran, Ran({0, 1, 3, 2, 4}));
    late.finishCurrentEvent();
    EXPECT_FALSE(late.isHandlingEventList());
}

TEST(StartupEvents, ServeALateOneByItsNumberAlsoInAShorterList) {
    Events events;
    // Event 2 is not in this list, yet it has to run by its number once 3 is done.
    events.list = {{3}};
    events.endAtOnce = {2};
    events.startFirstEvent();
    events.activeTheEvent(2);
    events.finishCurrentEvent();
    EXPECT_EQ(events.ran, Ran({3, 2}));
    EXPECT_FALSE(events.isHandlingEventList());
}

TEST(StartupEvents, KeepWhatASingleEventHeldUp) {
    Events events;
    events.activeTheEvent(1); // at once, alone
    events.activeTheEvent(2);
    events.finishCurrentEvent();
    EXPECT_EQ(events.ran, Ran({1}));
    // 2 stayed waiting when 1 ended. The run that starts now takes it first and goes on to 0 after
    // that.
    events.startFirstEvent();
    events.finishCurrentEvent();
    EXPECT_EQ(events.ran, Ran({1, 2, 0}));
}
