#pragma once

#include "platform/ui/UIViewController.h"

inline constexpr qreal windowLevelNormal = 0;
inline constexpr qreal windowLevelStatusBar = 1000;
inline constexpr qreal windowLevelAlert = 2000;

// The root of a tree of views on the phone's screen. Windows lie over each other by level, then by the order
// in which they were shown. A window is hidden until it is shown; whoever makes it keeps it.
class UIWindow : public UIView {
    Q_OBJECT
    Q_PROPERTY(qreal windowLevel READ windowLevel WRITE setWindowLevel)
public:
    UIWindow(); // covers the screen
    explicit UIWindow(const QRectF& frame);
    ~UIWindow() override;

    qreal windowLevel() const { return level; }
    void setWindowLevel(qreal level);
    void setHidden(bool hidden) override;

    // Its view fills the window and comes onto the screen with it.
    UIViewController* rootViewController() const { return root.get(); }
    void setRootViewController(const Ref<UIViewController>& controller);

    // The key window gets the keyboard when no view has asked for it.
    bool isKeyWindow() const;
    void makeKeyWindow();
    void makeKeyAndVisible();
    virtual void becomeKeyWindow() {}
    virtual void resignKeyWindow() {}

    UIResponder* nextResponder() const override; // the application

private:
    void takePlace();
    void enterScreen(int index);
    void leaveScreen();

    void showRoot();

    qreal level = windowLevelNormal;
    Ref<UIViewController> root;
};
