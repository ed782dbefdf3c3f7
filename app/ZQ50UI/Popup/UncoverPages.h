#pragma once

// Before a page is opened from outside: closes the pop-ups, sheets and presented pages that would hide it.
// Questions that came by themselves come again once it has been left. Other alerts stay, above everything.
void uncoverPages();
