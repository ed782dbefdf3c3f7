/*
 * Records what the user did as rows of JSON text. The click functions name an action,
 * addZQClickWithClickDict() turns the dictionary into text, and addZQClickWithClickContent() puts
 * that text into a new row. Reading the rows back gives the text as it was stored.
 */
#include "app/ZQFramework/Store/Records/ZQClick.h"

#include "app/ZQFramework/Category/ZQUtilities.h"
#include "platform/core/Now.h"

RECORD(ZQClick, .table = "ZQClickTable", .key = {"_id"}, .database = ZQDatabaseManager::getUsingDBHelper)

void addTimedClick(const QString& action, QVariantMap values) {
    // Set after the caller's values, so an "action" or "operateTime" among them is overwritten.
    values["action"] = action;
    // The cast cuts off the fraction, and the time is kept as text: 1000.9 becomes "1000".
    values["operateTime"] = QString::number(qint64(secondsSince1970()));
    ZQDatabaseManager::addZQClickWithClickDict(values);
}

void ZQDatabaseManager::addZQClickWithClickDict(const QVariantMap& click) {
    addZQClickWithClickContent(ZQJSONStringFromObject(click));
}

void ZQDatabaseManager::addZQClickWithClickContent(const QString& content) {
    if (content.isEmpty()) return;
    const auto click = make<ZQClick>();
    click->ZQClickContent = content;
    insertModelWithObject(*click);
}

bool ZQDatabaseManager::createZQClickTable() { return getUsingDBHelper().createTable<ZQClick>(); }

QList<Ref<ZQClick>> ZQDatabaseManager::getAllZQClick() { return getUsingDBHelper().search<ZQClick>(); }

void ZQBSCloudDataClick::appStorePageSyncButtonClick() {
    // Unlike the clicks on the search page, the two for the app store carry no time.
    ZQDatabaseManager::addZQClickWithClickDict({{"action", "synAppStoreBuyBookButton"}});
}

void ZQBSCloudDataClick::appStoreButtonClick() {
    ZQDatabaseManager::addZQClickWithClickDict({{"action", "synAppStoreBuyBook"}});
}

void ZQBSCloudDataClick::searchPageHasSeached() { addTimedClick("hitSearchButton"); }

void ZQBSCloudDataClick::searchPageHasClickUndownloadTopThreeBooks() { addTimedClick("hitPresetKeyWord"); }

#include "moc_ZQClick.cpp"
