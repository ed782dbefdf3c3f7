#pragma once

#include "tests/app/support/AppTest.h"
#include "tests/app/support/Pictures.h"
#include "tests/app/support/TestProcess.h"
#include "tests/ui/DeskPicture.h"

// A stop of the tour (tools/tour), named after its screen and written like a test. In it draw() writes
// build/tour/<Screen>.png and draw("state") <Screen>-state.png; a stop that draws nothing is drawn at its
// end. Fine lines also show their faults in drawOnDesk("state").
#define TOUR_STOP(Screen) TOUR_STOP_F(AppTest, Screen)

// With a fixture of the area's own.
#define TOUR_STOP_F(Fixture, Screen)                                                                         \
    using Tour_##Screen = Fixture;                                                                           \
    TEST_F(Tour_##Screen, Stop)

inline void drawOnDesk(const QString& name) {
    const QString stop = Pictures::stopOf(TestProcess::current().test);
    EXPECT_TRUE(deskPicture(*AppTest::window()).save(Pictures::fileInTour(stop, name)));
}
