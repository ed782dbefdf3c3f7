#pragma once

#include <QUrl>
#include <QVariant>

class UIWindow;

// The application's own side of its life: told of its start, its end, and what comes in from outside.
class UIApplicationDelegate {
public:
    virtual ~UIApplicationDelegate() = default;

    virtual UIWindow* window() const = 0;

    // Before the first screen is made, then once it stands. The options say what the start was for.
    virtual bool willFinishLaunching(const QVariantMap& /*options*/) { return true; }
    virtual bool didFinishLaunching(const QVariantMap& /*options*/) { return true; }
    virtual void didBecomeActive() {}
    virtual void willResignActive() {}
    virtual void didEnterBackground() {}
    virtual void willEnterForeground() {}
    virtual void willTerminate() {}

    virtual bool openURL(const QUrl&, const QString& /*sourceApplication*/) { return false; }
    virtual void didReceiveRemoteNotification(const QVariantMap& /*payload*/) {}
    virtual void didReceiveLocalNotification(const QVariantMap& /*userInfo*/) {}
    virtual void performActionForShortcutItem(const QString& /*type*/) {}
};
