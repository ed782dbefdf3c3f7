#pragma once

#include <QString>

// Brings over what can still be read of a damaged database file: tables, rows, indexes and triggers. Of a
// table with an unreadable place come the rows before and behind it.
void salvageDatabase(const QString& damaged, const QString& target);
