#pragma once

#include <QUrl>

// Takes a file that another application hands over onto the shelf, unless it is there already, and opens it.
// False when it can't, which it also tells the user.
bool openBookFromThirdApps(const QUrl& file);
