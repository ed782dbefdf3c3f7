#pragma once

#include "platform/core/Context.h"

#include <functional>

class QKeyEvent;
class UIButton;
class UIResponder;
class UIView;

// What keys mean on a desk where no view has a meaning of its own for them. Escape leaves the alert, sheet or
// page on top; the arrows, Page Up and Down, Home and End scroll; Tab finds the first field.
bool pressDeskKey(UIResponder& from, const QKeyEvent& event);

// How Escape leaves what lies over a page. Pages need nothing: they are left as by their way back in the bar.
void setWayOut(UIView& cover, const Context& owner, std::function<void()> leave);

// Of a view that asks: the arrows and Tab choose among its buttons, and Return presses the chosen one. Before
// that it presses the usual one, if there is one.
void setAnswersByKeys(UIView& question, UIButton* usual = nullptr);
