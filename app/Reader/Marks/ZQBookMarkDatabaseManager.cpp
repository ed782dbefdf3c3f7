/*
 * Answers true only if the database has no ZQBookMarkTable; otherwise it logs a warning and
 * returns false, changing nothing.
 */
#include "app/Reader/Marks/ZQBookMarkDatabaseManager.h"

#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "platform/core/Log.h"

bool ZQBookMarkDatabaseManager::excuteUpdateForOldDatabase(bool) {
    if (!ZQDatabaseManager::getUsingDBHelper().hasTable("ZQBookMarkTable")) return true;
    LogWarning("marks of an early version can't be taken over yet; they stay where they are");
    return false;
}
