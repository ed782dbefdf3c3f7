#pragma once

#include <QString>

// The application's entries on the home screen.
namespace Shortcuts {
void configShortCutItems();
void handleShortcutItem(const QString& type);

void gotoReadingController(); // opens the last book read
void gotoSignController();    // the daily sign-in
}
