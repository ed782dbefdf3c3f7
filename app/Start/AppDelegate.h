#pragma once

#include "platform/ui/UIApplicationDelegate.h"
#include "platform/ui/UIWindow.h"

// Starts the application and answers whatever reaches it from outside.
class AppDelegate : public Object, public UIApplicationDelegate {
    Q_OBJECT
    Q_PROPERTY(Ref<UIWindow> window MEMBER window_)
public:
    UIWindow* window() const override { return window_.get(); }
    void setWindow(const Ref<UIWindow>& window) { window_ = window; }

    // The options may carry what the start was for: a "shortcutItem" (its type), a "remoteNotification" or a
    // "localNotification" (their contents).
    bool willFinishLaunching(const QVariantMap& options) override;
    bool didFinishLaunching(const QVariantMap& options) override;
    void didBecomeActive() override;
    void willResignActive() override;
    void didEnterBackground() override;
    void willEnterForeground() override;

    // Files, links to books, and the answers of payments, shares and the speech service.
    bool openURL(const QUrl& link, const QString& sourceApplication) override;
    // "productID:1&mediaID:2"; a key that comes more than once has a list of its values.
    static QVariantMap dictionaryFromQuery(const QString& query);

    void didReceiveRemoteNotification(const QVariantMap& payload) override;
    void didReceiveLocalNotification(const QVariantMap& userInfo) override;
    void didRegisterForRemoteNotifications(const QByteArray& deviceToken);
    void performActionForShortcutItem(const QString& type) override;

private:
    void registerForPush();

    Ref<UIWindow> window_;
};
