/*
 * Keeps track of the one first responder and hands on events that a responder does not answer.
 * becomeFirstResponder asks the present holder to resign and gives up if it refuses. The default
 * event methods call the same method on the next responder, so an event climbs until an override
 * takes it or the chain ends.
 */
#include "platform/ui/UIResponder.h"

#include "platform/ui/UIScreen.h"
#include "platform/ui/input/ComposedWord.h"

#include <QPointer>

namespace {
UIResponder* currentFirstResponder = nullptr;
}

UIResponder::~UIResponder() {
    // Keeps firstResponder() from returning an object that is gone; no signal is sent here.
    if (currentFirstResponder == this) currentFirstResponder = nullptr;
}

UIResponder* UIResponder::firstResponder() { return currentFirstResponder; }

bool UIResponder::becomeFirstResponder() {
    if (isFirstResponder()) return true;
    if (!canBecomeFirstResponder()) return false;
    // A hand-over normally signals twice: when the old responder has left and none is in place,
    // and again when the new one is.
    if (currentFirstResponder && !currentFirstResponder->resignFirstResponder()) return false;
    currentFirstResponder = this;
    emit UIScreen::mainScreen().firstResponderChanged();
    return true;
}

bool UIResponder::resignFirstResponder() {
    if (!isFirstResponder()) return true;
    if (!canResignFirstResponder()) return false;
    // Done while this is still the first responder, so that the word ends before the keyboard goes
    // elsewhere.
    ComposedWord::finish();
    // If another has become first responder meanwhile, clearing the pointer below would take that
    // away from it.
    if (!isFirstResponder()) return true; // the word has led elsewhere
    currentFirstResponder = nullptr;
    emit UIScreen::mainScreen().firstResponderChanged();
    return true;
}

// Whatever is not answered here goes up the chain.

void UIResponder::touchesBegan(const UITouches& touches, const UIEvent& event) {
    if (UIResponder* next = nextResponder()) next->touchesBegan(touches, event);
}

void UIResponder::touchesMoved(const UITouches& touches, const UIEvent& event) {
    if (UIResponder* next = nextResponder()) next->touchesMoved(touches, event);
}

void UIResponder::touchesEnded(const UITouches& touches, const UIEvent& event) {
    if (UIResponder* next = nextResponder()) next->touchesEnded(touches, event);
}

void UIResponder::touchesCancelled(const UITouches& touches, const UIEvent& event) {
    if (UIResponder* next = nextResponder()) next->touchesCancelled(touches, event);
}

void UIResponder::motionBegan() {
    if (UIResponder* next = nextResponder()) next->motionBegan();
}

bool UIResponder::wheelTurned(const UIWheelEvent& event) {
    UIResponder* next = nextResponder();
    // False at the end of the chain tells the caller that nobody used the event.
    return next && next->wheelTurned(event);
}

bool UIResponder::keyPressed(QKeyEvent& event) {
    UIResponder* next = nextResponder();
    return next && next->keyPressed(event);
}

bool UIResponder::keyReleased(QKeyEvent& event) {
    UIResponder* next = nextResponder();
    return next && next->keyReleased(event);
}

bool UIResponder::inputMethodTyped(QInputMethodEvent& event) {
    UIResponder* next = nextResponder();
    return next && next->inputMethodTyped(event);
}

// An invalid QVariant means no answer; unlike the events, a query does not go up the chain.
QVariant UIResponder::inputMethodQuery(Qt::InputMethodQuery) const { return {}; }

#include "moc_UIResponder.cpp"
