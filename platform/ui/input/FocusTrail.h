#pragma once

#include "platform/ui/input/VisitedStop.h"

// The way of the keyboard's ring: where it is, where it has been, and where it begins on what is new.
namespace FocusTrail {
enum Use { Mouse, Ring, Typing }; // while somebody types, the ring waits for the field to end
Use inUse();
void setInUse(Use use);

void putRingOn(const TapStop& stop);
void goTo(const TapStop& stop); // the same for a person: the list scrolls, and a field is written in at once

int steps();               // that the ring has made
const VisitedStop& last(); // has the ring if there is one; only after the first step
// Where the ring was last below this cover, or on the page without one; beside it when that has been scrolled
// away. Null when it wasn't there.
const TapStop* lastBelow(const UIView* cover, const TapStops& stops);
const TapStop* startOn(const UIView& cover, const TapStops& stops); // the usual answer, or the first thing

UIView* coverNow(); // over the page
// Such as the bar above a menu. A page whose taps mean something else for a while, as those of a shelf that
// is put in order, covers only itself, and its bar goes on.
bool isBeside(const UIView* cover, const UIView& view);
}
