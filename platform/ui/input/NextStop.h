#pragma once

#include "platform/ui/input/TapStop.h"

// Where Tab leads from a stop, which is one of the list, or Shift+Tab. A list that goes on out of sight is
// scrolled to what it holds there, before Tab leaves it.
TapStop nextStop(const TapStop& now, const TapStops& stops, bool forward);
