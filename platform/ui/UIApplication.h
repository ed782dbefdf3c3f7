#pragma once

#include "platform/core/Weak.h"
#include "platform/ui/UIApplicationDelegate.h"
#include "platform/ui/UIInterfaceOrientation.h"
#include "platform/ui/UIResponder.h"

class StatusBar;
class UIViewController;

// An entry of the application on the home screen, here an option of the command line.
struct UIApplicationShortcutItem {
    QString type;
    QString localizedTitle;
    QString iconName;
};

// Announced by the notification center, without an object.
inline const QString UIApplicationDidBecomeActiveNotification = "UIApplicationDidBecomeActiveNotification";
inline const QString UIApplicationWillResignActiveNotification = "UIApplicationWillResignActiveNotification";
inline const QString UIApplicationDidEnterBackgroundNotification =
    "UIApplicationDidEnterBackgroundNotification";
inline const QString UIApplicationWillEnterForegroundNotification =
    "UIApplicationWillEnterForegroundNotification";
inline const QString UIApplicationDidChangeStatusBarOrientationNotification =
    "UIApplicationDidChangeStatusBarOrientationNotification";
inline const QString UIApplicationWillTerminateNotification = "UIApplicationWillTerminateNotification";

// The running program, as the screens see it; the end of every responder chain.
class UIApplication : public UIResponder {
    Q_OBJECT
public:
    static UIApplication& sharedApplication();

    const QList<UIWindow*>& windows() const { return windows_; } // the visible ones, back to front
    UIWindow* keyWindow() const { return keyWindow_; }

    Weak<UIApplicationDelegate> delegate() const { return delegate_; }
    void setDelegate(const Weak<UIApplicationDelegate>& delegate) { delegate_ = delegate; }

    // The program's life, told to the delegate and the notification center. The first screen lies between the
    // two steps of the start.
    enum State { Inactive, Active, Background };
    State applicationState() const { return state_; }
    void launch(const QVariantMap& options, const std::function<void()>& makeFirstScreen);
    void setApplicationState(State state);
    void terminate();

    // The home screen's side of the application.
    int applicationIconBadgeNumber() const { return badgeNumber; }
    void setApplicationIconBadgeNumber(int number) { badgeNumber = number; }
    const QList<UIApplicationShortcutItem>& shortcutItems() const { return shortcuts; }
    void setShortcutItems(const QList<UIApplicationShortcutItem>& items) { shortcuts = items; }

    // Other programs open web and mail addresses; nothing else is handed to them. The desktop window says how
    // they are reached: without one nothing is opened.
    bool canOpenURL(const QUrl& address) const;
    bool openURL(const QUrl& address);
    std::function<bool(const QUrl&)> openOutside;

    // The status bar shows itself with the first controller's window, in the style that the page on top asks
    // for. It is hidden when the page or the application says so.
    bool isStatusBarHidden() const;
    void setStatusBarHidden(bool hidden, bool animated = false);
    QRectF statusBarFrame() const; // empty while it is hidden
    UIInterfaceOrientation statusBarOrientation() const;
    void updateStatusBar(bool animated = false);

    // While more calls of begin than of end were made, all touches are ignored.
    void beginIgnoringInteractionEvents() { ++ignoring; }
    void endIgnoringInteractionEvents();
    bool isIgnoringInteractionEvents() const { return ignoring > 0; }

    // Keys and texts go to the first responder, else to the view in the middle of the screen; the wheel to
    // the view below it.
    bool pressKey(QKeyEvent& event);
    bool releaseKey(QKeyEvent& event);
    bool typeText(QInputMethodEvent& event);
    bool turnWheel(const UIWheelEvent& event);
    void shake(); // goes the way of the keys

private:
    friend class UIWindow;

    UIApplication();
    ~UIApplication() override;
    UIResponder* keyResponder() const;
    UIViewController* statusBarController() const;

    QList<UIWindow*> windows_;
    UIWindow* keyWindow_ = nullptr;
    int ignoring = 0;
    Weak<UIApplicationDelegate> delegate_;
    State state_ = Inactive;
    Ref<StatusBar> statusBar;
    bool statusBarHidden = false;
    int badgeNumber = 0;
    QList<UIApplicationShortcutItem> shortcuts;
};
