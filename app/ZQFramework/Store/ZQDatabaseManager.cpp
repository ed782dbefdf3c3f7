/*
 * Names the reader's database file and passes work on single records to the Database at that path.
 * Asking for the path goes through ZQSandbox, which makes the folder when it is missing, so this
 * happens before the database is asked for. The record functions hand back the database's own
 * result.
 */
#include "app/ZQFramework/Store/ZQDatabaseManager.h"

#include "app/ZQFramework/Store/ZQSandbox.h"
#include "platform/core/Sandbox.h"

namespace {
const QString databaseName = "ZQReader.db";
}

QString ZQDatabaseManager::currentDatabasePath() {
    return ZQSandbox::databaseDirectory() + '/' + databaseName;
}
QString ZQDatabaseManager::previousDatabasePath() { return Sandbox::documents() + '/' + databaseName; }

Database& ZQDatabaseManager::getUsingDBHelper() { return Database::at(currentDatabasePath()); }

bool ZQDatabaseManager::insertModelWithObject(Object& record) { return getUsingDBHelper().insert(record); }

bool ZQDatabaseManager::updateModelWithModelObject(const Object& record) {
    return getUsingDBHelper().update(record);
}

bool ZQDatabaseManager::deleteModelWithObject(const Object& record) {
    return getUsingDBHelper().remove(record);
}
