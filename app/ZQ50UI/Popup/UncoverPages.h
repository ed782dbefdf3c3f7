#pragma once

#include "platform/core/Object.h"

class UIView;

// Before a page is opened from outside: closes the pop-ups, sheets and presented pages that would hide it.
// Questions that came by themselves and what covers the screen come again once it has been left. Other alerts
// stay, above everything.
void uncoverPages();

// Lays what greets a person over the main screen and its bars, which stay as the page below wants them. While
// a page is open that was opened from outside, it waits with the questions of AskingInTurn.h.
void coverScreen(const Ref<UIView>& cover);
bool isScreenCovered();
