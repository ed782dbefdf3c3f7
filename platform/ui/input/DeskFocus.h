#pragma once

class QKeyEvent;
class UIView;

// What the keyboard taps. Tab and Shift+Tab lead through all that a finger could tap just now, in the order
// of reading, and a ring shows where one is; Return and Space tap there, and the arrows move a slider, a
// carousel or pages without an end. Fields are written in at once, until the ring goes on. What covers the
// page or comes in place of what had the ring gets it. The mouse takes the ring away.
namespace DeskFocus {
bool keyPressed(const QKeyEvent& event); // whether it was meant for what has the ring
// To the next tap, or the one before; the first time from the given view on. False when there is none.
bool move(bool forward, const UIView* from = nullptr);
void hide();
void giveWay();                    // to a field; the ring comes back when that has ended
UIView* view();                    // that has the ring
void leave(const UIView& leaving); // it is about to show something else
void follow();                     // the screen has changed
}
