#pragma once

#include <QString>

// Brings over what can still be read of a damaged database file: tables, rows, indexes and triggers. Of a
// table with an unreadable place come the rows before and behind it. When the list of tables is unreadable,
// those come whose definitions are found. False when there is no room for the target.
bool salvageDatabase(const QString& damaged, const QString& target);
