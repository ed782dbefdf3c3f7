#pragma once

#include "platform/core/records/Database.h"

// The reader's database: books, marks, users and whatever else the application keeps in rows.
// Each kind of rows has its questions in a file of its own that reopens this namespace: BookShelf.h,
// Records/ZQClick.h …
namespace ZQDatabaseManager {
Database& getUsingDBHelper(); // the one for the file; usable from any thread

QString currentDatabasePath();
QString previousDatabasePath(); // where early versions kept it

bool insertModelWithObject(Object& record); // gives the record its key; false when there is such a row
bool updateModelWithModelObject(const Object& record);
bool deleteModelWithObject(const Object& record);
}
