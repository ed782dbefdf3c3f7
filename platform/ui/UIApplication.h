#pragma once

#include "platform/ui/UIResponder.h"

class UIWindow;

// The running program, as the screens see it; the end of every responder chain.
class UIApplication : public UIResponder {
    Q_OBJECT
public:
    static UIApplication& sharedApplication();

    const QList<UIWindow*>& windows() const { return windows_; } // the visible ones, back to front
    UIWindow* keyWindow() const { return keyWindow_; }

    // While more calls of begin than of end were made, all touches are ignored.
    void beginIgnoringInteractionEvents() { ++ignoring; }
    void endIgnoringInteractionEvents();
    bool isIgnoringInteractionEvents() const { return ignoring > 0; }

    // Keys and texts go to the first responder, else to the key window; the wheel to the view below it.
    bool pressKey(QKeyEvent& event);
    bool releaseKey(QKeyEvent& event);
    bool typeText(QInputMethodEvent& event);
    bool turnWheel(const UIWheelEvent& event);

private:
    friend class UIWindow;

    UIResponder* keyResponder() const;

    QList<UIWindow*> windows_;
    UIWindow* keyWindow_ = nullptr;
    int ignoring = 0;
};
