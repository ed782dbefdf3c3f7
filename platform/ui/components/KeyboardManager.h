#pragma once

#include "platform/ui/UIView.h"

// Keeps the input that is being edited above the keyboard, by lifting the screen. At work from its first use
// on.
class KeyboardManager : public Object {
    Q_OBJECT
public:
    static KeyboardManager& shared();
    KeyboardManager();

    bool isEnabled() const { return enabled; }
    void setEnabled(bool isEnabled);
    double keyboardDistanceFromTextField = 10;

    // For pages that make room themselves: disableInViewControllerClass(staticMetaObject).
    void disableInViewControllerClass(const QMetaObject& pageClass);

private:
    bool looksAfter(const UIView& input) const;
    void adjust();

    bool enabled = true;
    QList<const QMetaObject*> disabledClasses;
    QPointer<UIView> lifted;
};
