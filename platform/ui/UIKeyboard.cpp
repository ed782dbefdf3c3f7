/*
 * Keeps whether the keyboard is shown and how high it is, and announces changes through
 * NotificationCenter. A change notes the old frame, alters the state and calls move(), which posts
 * the "will" notification at once and the "did" one after the animation time. Hiding is put off to
 * the main queue so that a show() in the meantime can call it off.
 */
#include "platform/ui/UIKeyboard.h"

#include "platform/core/NotificationCenter.h"
#include "platform/core/Queue.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/animation/AnimationClock.h"

namespace {
constexpr double keyboardDuration = 0.25;
}

UIKeyboard& UIKeyboard::shared() {
    static const Ref<UIKeyboard> keyboard = make<UIKeyboard>();
    return *keyboard;
}

QRectF UIKeyboard::frame() const {
    const QRectF screen = UIScreen::mainScreen().bounds();
    // On a screen 800 high, a keyboard of 300 has its top at 500 when shown and at 800 when
    // hidden.
    return {0, screen.height() - (shown ? height_ : 0), screen.width(), height_};
}

void UIKeyboard::setHeight(double height) {
    const QRectF before = frame();
    height_ = height;
    if (shown) move(before, UIKeyboardWillChangeFrameNotification, UIKeyboardDidChangeFrameNotification);
}

void UIKeyboard::show() {
    // Calls off a hide that is still queued, even though the keyboard is already shown and nothing
    // is posted.
    leaving = false;
    if (shown) return;
    const QRectF before = frame();
    shown = true;
    move(before, UIKeyboardWillShowNotification, UIKeyboardDidShowNotification);
}

// The next input may take over within the same turn; only then does the keyboard leave.
void UIKeyboard::hide() {
    if (!shown || leaving) return;
    leaving = true;
    mainQueue(this, [this] {
        // False here means that show() came in between, so the keyboard stays.
        if (!std::exchange(leaving, false)) return;
        const QRectF before = frame();
        shown = false;
        move(before, UIKeyboardWillHideNotification, UIKeyboardDidHideNotification);
    });
}

void UIKeyboard::move(const QRectF& from, const QString& will, const QString& did) {
    // frame() is read here as the end frame, so callers must change the state before they call
    // move().
    const QVariantMap userInfo{{UIKeyboardFrameBeginUserInfoKey, from},
                               {UIKeyboardFrameEndUserInfoKey, frame()},
                               {UIKeyboardAnimationDurationUserInfoKey, keyboardDuration},
                               {UIKeyboardAnimationCurveUserInfoKey, 0}};
    NotificationCenter::shared().post(will, nullptr, userInfo);
    AnimationClock& clock = AnimationClock::shared();
    clock.after(clock.finishesAtOnce() ? 0 : keyboardDuration, this,
                [did, userInfo] { NotificationCenter::shared().post(did, nullptr, userInfo); });
}

#include "moc_UIKeyboard.cpp"
