#pragma once

#include "platform/ui/UIWindow.h"

// Starts the application and opens what the command line asks for.
class Launch {
public:
    void start();

    // Each answers whether there is such a thing.
    bool openScreen(const QString& link, const QVariantMap& parameters);
    bool openBook(const QString& path);
    bool showLayout(const QString& name);

    // Until the screen rests and no work is under way; false when the time is up before.
    static bool waitUntilIdle(double seconds);

private:
    Ref<UIWindow> window;
};
