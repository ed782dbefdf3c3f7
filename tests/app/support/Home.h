/*
 * While it lives, the sandbox's home is an empty temporary folder; a few stored defaults are
 * removed at the start.
 */
#pragma once

#include "platform/core/Sandbox.h"
#include "platform/core/UserDefaults.h"

#include <QTemporaryDir>

// A phone on which the application was never started.
class Home {
public:
    Home() {
        Sandbox::setHome(folder.path());
        for (const char* key :
             {"DatabaseVersion", "DatabaseWasMoved", "token", "touristToken", "VelmoraFreeBookFirstUse"})
            UserDefaults::standard().remove(key);
    }
    ~Home() { Sandbox::setHome(before); }

private:
    // Members are set before the constructor's body runs, so this still gets the old home.
    const QString before = Sandbox::home();
    const QTemporaryDir folder;
};
