#pragma once

#include "platform/core/Object.h"

#include <QRectF>

// Posted through NotificationCenter. userInfo holds the frames (QRectF, on the screen) and the duration in
// seconds.
inline const QString UIKeyboardWillShowNotification = "UIKeyboardWillShowNotification";
inline const QString UIKeyboardDidShowNotification = "UIKeyboardDidShowNotification";
inline const QString UIKeyboardWillHideNotification = "UIKeyboardWillHideNotification";
inline const QString UIKeyboardDidHideNotification = "UIKeyboardDidHideNotification";
inline const QString UIKeyboardWillChangeFrameNotification = "UIKeyboardWillChangeFrameNotification";
inline const QString UIKeyboardDidChangeFrameNotification = "UIKeyboardDidChangeFrameNotification";
inline const QString UIKeyboardFrameBeginUserInfoKey = "UIKeyboardFrameBeginUserInfoKey";
inline const QString UIKeyboardFrameEndUserInfoKey = "UIKeyboardFrameEndUserInfoKey";
inline const QString UIKeyboardAnimationDurationUserInfoKey = "UIKeyboardAnimationDurationUserInfoKey";
inline const QString UIKeyboardAnimationCurveUserInfoKey = "UIKeyboardAnimationCurveUserInfoKey";

// The keyboard's coming and going. One types on the desk's own keyboard, so it covers none of the screen,
// unless it is given a height, as tests do to see what a screen does about it.
class UIKeyboard : public Object {
    Q_OBJECT
public:
    static UIKeyboard& shared();

    bool isShown() const { return shown; }
    double height() const { return height_; }
    void setHeight(double height);
    QRectF frame() const; // on the screen; below its edge while hidden

    // Text inputs say so when they begin and end; between two of them the keyboard stays.
    void show();
    void hide();

private:
    void move(const QRectF& from, const QString& will, const QString& did);

    bool shown = false;
    bool leaving = false;
    double height_ = 0;
};
