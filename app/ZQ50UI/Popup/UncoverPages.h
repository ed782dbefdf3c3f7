#pragma once

// Before a page is opened from outside: closes the pop-ups, sheets and presented pages that would hide it.
// Alerts stay; they lie above everything.
void uncoverPages();
