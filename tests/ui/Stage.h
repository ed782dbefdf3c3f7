/*
 * Gives each test a key window and lets it place views and send key presses and input method
 * events through the shared application. The animation clock is shared too, so the mode the
 * constructor switches on is switched off again by the destructor.
 */
#pragma once

#include "platform/ui/UIApplication.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/input/Finger.h"

#include <QInputMethodEvent>
#include <QKeyEvent>

#include <gtest/gtest.h>

// A window on the phone's screen, and hands to use it with.
class Stage : public testing::Test {
protected:
    Stage() : window(make<UIWindow>()) {
        AnimationClock::shared().setFinishesAtOnce(true);
        window->makeKeyAndVisible();
    }
    ~Stage() override {
        // Editing ends and the screen settles while animations still finish at once; only then is
        // the clock set back.
        window->endEditing();
        UIScreen::mainScreen().settle();
        AnimationClock::shared().setFinishesAtOnce(false);
    }

    // The returned pointer is borrowed: the window's view tree keeps the view.
    template <typename T>
    T* put(const Ref<T>& view, const QRectF& frame) {
        view->setFrame(frame);
        window->addSubview(view);
        window->layoutIfNeeded();
        return view.get();
    }

    static bool press(int key, Qt::KeyboardModifiers modifiers = {}, const QString& text = {}) {
        QKeyEvent event(QEvent::KeyPress, key, modifiers, text);
        return UIApplication::sharedApplication().pressKey(event);
    }
    static void type(const QString& text) {
        // Qt numbers letter keys by their capitals, so "a" is sent as key 0x41 with the text "a".
        for (const QChar letter : text)
            press(letter.toUpper().unicode(), {}, letter);
    }
    // As an input method does: what it is composing, and what it hands over.
    static void compose(const QString& preedit, const QString& commit = {}) {
        QInputMethodEvent event(preedit, {});
        event.setCommitString(commit);
        UIApplication::sharedApplication().typeText(event);
    }

    Ref<UIWindow> window;
};
