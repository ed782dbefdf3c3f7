/*
 * Registers the feed's records with their cache database and sends the feed's requests: a page of
 * it, the removal of an article and the count of new ones.
 */
#include "app/ZQ50API/Feed/FirstPage.h"

#include "app/ZQFramework/Store/ZQSandbox.h"
#include "platform/core/records/Database.h"
#include "platform/core/records/RecordType.h"

// All seven types name the same database, so an item and the records nested in it share one file.
// The digest leaves out its deeds; the plain fields replyCnt, topCnt and isPraise hold those
// numbers for the cache.
RECORD(ZQFirstPageAuthorList, .database = ZQFirstPageModel::cacheDatabase)
RECORD(ZQFirstPageDigest, .leftOut = {"deeds"}, .database = ZQFirstPageModel::cacheDatabase)
RECORD(ZQFirstPageBookList, .database = ZQFirstPageModel::cacheDatabase)
RECORD(ZQFirstPageChannelOwner, .database = ZQFirstPageModel::cacheDatabase)
RECORD(ZQFirstPageChannel, .database = ZQFirstPageModel::cacheDatabase)
RECORD(ZQFirstPageUserInfo, .database = ZQFirstPageModel::cacheDatabase)
RECORD(ZQFirstPageDigestList, .database = ZQFirstPageModel::cacheDatabase)

Database& ZQFirstPageModel::cacheDatabase() {
    return Database::at(ZQSandbox::databaseDirectory() + "/HomePageCache.db");
}

AsyncTask<Ref<ZQFirstPageDetailRequest>> ZQ50API::loadFirstPageDetailWithTime(const QString& time,
                                                                              int pageSize) {
    // The flags go out as the number 1 without a time and as the text "true" with one. An empty
    // time that is not null counts as given, so it is sent and takes "true".
    const QVariant yes = time.isNull() ? QVariant(1) : QVariant("true");
    QVariantMap parameters{{"pageSize", pageSize}, {"isFilterSub", yes}, {"needAuthorDetail", yes}};
    if (!time.isNull()) parameters["time"] = time;
    return ZQAPI::get<ZQFirstPageDetailRequest>("homePageDetail", parameters);
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::deleteRecordByArticleId(const QString& articleId) {
    return ZQAPI::get<ZQ50Request>(
        "custRmRecord",
        {{"dataIdType", "1"}, {"dataId", articleId}, {"feature", "homepage"}, {"status", "1"}});
}

AsyncTask<Ref<ZQFirstPageRemindRequest>> ZQ50API::getHomePageRemindCountWithTime(const QString& time) {
    return ZQAPI::get<ZQFirstPageRemindRequest>("homePageRemind", {{"time", time}});
}

#include "moc_FirstPage.cpp"
