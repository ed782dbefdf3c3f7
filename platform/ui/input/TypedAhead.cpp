/*
 * Keeps what is typed between pageComes and pageHasCome, and replays it as key presses once there
 * is a first responder; without one the letters are dropped. A key that already finds a first
 * responder makes keep replay them at once, so the order of typing holds.
 */
#include "platform/ui/input/TypedAhead.h"

#include "platform/core/Queue.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIViewController.h"

#include <QKeyEvent>
#include <QPointer>

namespace {
QPointer<const UIViewController> comingPage;
QStringList typedLetters;

void handToField() {
    const QStringList letters = std::exchange(typedLetters, {});
    if (!UIResponder::firstResponder()) return; // they were meant for nobody
    for (const QString& letter : letters) {
        QKeyEvent press(QEvent::KeyPress, Qt::Key_unknown, Qt::NoModifier, letter);
        UIApplication::sharedApplication().pressKey(press);
    }
}
}

void TypedAhead::pageComes(const UIViewController& page) {
    comingPage = &page;
    typedLetters.clear();
}

// The page or one within it may still choose its field.
void TypedAhead::pageHasCome(const UIViewController& page) {
    if (comingPage.data() != &page) return;
    mainQueue(nullptr, [come = comingPage] {
        // Another page may have been announced meanwhile; the letters then belong to that one.
        if (comingPage.data() != come.data()) return;
        comingPage = nullptr;
        handToField();
    });
}

bool TypedAhead::keep(const QKeyEvent& event) {
    if (!comingPage) return false;
    if (UIResponder::firstResponder()) {
        handToField(); // before this key
        return false;
    }
    // Keys with Ctrl, Alt or the like are commands, not letters.
    if (event.modifiers() & ~(Qt::ShiftModifier | Qt::KeypadModifier)) return false;
    if (event.key() == Qt::Key_Backspace && !typedLetters.isEmpty()) {
        typedLetters.removeLast();
        return true;
    }
    if (event.text().isEmpty() || !event.text().front().isPrint()) return false;
    typedLetters << event.text();
    return true;
}
