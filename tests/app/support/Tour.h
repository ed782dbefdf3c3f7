#pragma once

#include "tests/app/support/AppTest.h"

// A stop of the tour (tools/tour), named after its screen and written like a test. In it draw() writes
// build/tour/<Screen>.png and draw("state") <Screen>-state.png; a stop that draws nothing is drawn at its
// end.
#define TOUR_STOP(Screen) TOUR_STOP_F(AppTest, Screen)

// With a fixture of the area's own.
#define TOUR_STOP_F(Fixture, Screen)                                                                         \
    using Tour_##Screen = Fixture;                                                                           \
    TEST_F(Tour_##Screen, Stop)
