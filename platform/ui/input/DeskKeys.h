#pragma once

#include "platform/core/Context.h"

#include <functional>

class QKeyEvent;
class UIButton;
class UIResponder;
class UIView;
class UIViewController;

// What keys mean on a desk where no view has a meaning of its own for them. Escape leaves the alert, sheet or
// page on top; the arrows, Page Up and Down, Home and End scroll; Tab leads to what can be tapped
// (DeskFocus.h).
bool pressDeskKey(UIResponder& from, const QKeyEvent& event);

// How Escape leaves what lies over a page, or a state of a page in which taps mean something else; nothing
// takes it away again. Pages need nothing: they are left as by their way back in the bar.
void setWayOut(UIView& cover, const Context& owner, std::function<void()> leave);
bool leavePage(UIViewController& page); // by that way back; false where there is none

// Of a view that asks: the arrows lead to its answers as Tab does, and Return presses the usual one as long
// as no other has been chosen. What deletes is no usual answer.
void setAnswersByKeys(UIView& question, UIButton* usual = nullptr);
UIButton* usualAnswer(const UIView& question);

// What lies over the page there and says how it is left or answered; null when nothing does.
UIView* coverAround(UIView* view);
