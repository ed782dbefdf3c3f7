#pragma once

#include "platform/ui/UIView.h"

// An input that says itself which inputs come before and after it. The list includes the input.
class KeyboardNeighbours {
public:
    virtual ~KeyboardNeighbours() = default;
    virtual QList<UIView*> responderSiblings() = 0;
};

// Keeps the input that is being edited above the keyboard, by lifting the screen. The previous and next keys
// of its toolbar are Shift+Tab and Tab on a desk. At work from its first use on.
class KeyboardManager : public Object {
    Q_OBJECT
public:
    static KeyboardManager& shared();
    KeyboardManager();

    bool isEnabled() const { return enabled; }
    void setEnabled(bool isEnabled);
    bool enableAutoToolbar = true;
    double keyboardDistanceFromTextField = 10;

    // For pages that make room themselves: disableInViewControllerClass(staticMetaObject).
    void disableInViewControllerClass(const QMetaObject& pageClass);

    bool keyPressed(UIView& input, const QKeyEvent& event); // whether it led to another input

private:
    bool looksAfter(const UIView& input) const;
    void adjust();

    bool enabled = true;
    QList<const QMetaObject*> disabledClasses;
    QPointer<UIView> lifted;
};
