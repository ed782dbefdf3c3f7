#pragma once

// Turns the screen for the page on top: as the device is held when the page allows that, else to a side that
// it does allow. This happens when a page asks for it, when one is presented or dismissed, and when one
// appears on a screen that lies across.
namespace ScreenRotation {
void followPageOnTop();

// An upright page that comes over one that lies across: the screen turns before it, so that it is loaded and
// laid out for the width that it will have.
bool mustTurnBefore(UIViewController& next);
void turnFor(UIViewController& page);
}
