#pragma once

#include <QUrl>

// Takes a file that another application hands over onto the shelf, unless it is there already, and opens it.
// False when it is no book's file. The user is told when it can't be taken.
bool openBookFromThirdApps(const QUrl& file);
