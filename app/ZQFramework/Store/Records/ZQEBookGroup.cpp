/*
 * Ties the user's shelf folders and the store's categories to their tables in the reader's
 * database, both keyed by _id.
 */
#include "app/ZQFramework/Store/Records/ZQEBookGroup.h"

#include "app/ZQFramework/Store/ZQDatabaseManager.h"

RECORD(ZQEBookGroup, .table = "BOOKGROUP", .key = {"_id"}, .database = ZQDatabaseManager::getUsingDBHelper)
RECORD(ZQEBookCategory, .table = "ShelfCategoryTable", .key = {"_id"},
       .database = ZQDatabaseManager::getUsingDBHelper)

#include "moc_ZQEBookGroup.cpp"
