#pragma once

#include "app/Start/AppDelegate.h"

// Starts the application and opens what the command line asks for.
class Launch {
public:
    void start(const QVariantMap& options = {});

    // Each answers whether it could; the log says why not.
    bool signIn(const QString& account, const QString& password); // and waits for it
    bool openScreen(const QString& link, const QVariantMap& parameters);
    static QString objectionToScreen(const QString& link, const QVariantMap& parameters); // for the user
    bool openURL(const QUrl& link);
    bool tapPushMessage(const QString& payload);
    bool showLayout(const QString& name);
    void pickShortcut(const QString& type); // of the running application

    // Until the screen rests and no work is under way; false when the time is up before.
    static bool waitUntilIdle(double seconds);

    // The window has been closed: the application goes to the background, as on a phone, and has a moment for
    // what it sends then.
    static void leave();
    // Saves, and ends the process as a phone does: nothing is taken down, for other threads may still use it.
    [[noreturn]] void end(int status);

private:
    const Ref<AppDelegate> delegate = make<AppDelegate>();
};
