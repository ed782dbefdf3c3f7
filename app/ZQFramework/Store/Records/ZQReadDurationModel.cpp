/*
 * Ties the reading sittings to their table, where timestamp tells the rows apart.
 */
#include "app/ZQFramework/Store/Records/ZQReadDurationModel.h"

#include "app/ZQFramework/Store/ZQDatabaseManager.h"

RECORD(ZQReadDurationModel, .table = "ReadDurations", .key = {"timestamp"},
       .database = ZQDatabaseManager::getUsingDBHelper)

#include "moc_ZQReadDurationModel.cpp"
