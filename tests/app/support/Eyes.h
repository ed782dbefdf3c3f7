#pragma once

#include "tests/app/support/Sight.h"

// Waits for the target and scrolls to it; ends the test when it doesn't come.
Sight::Spot lookFor(const Target& target, Sight::Purpose purpose);

// Writes the step into the test's output, which is shown when it fails.
void tellStep(const QString& step);
