/*
 * Stores feed items under the user's id, by which reading and counting select them. An item holds
 * further records, so removal takes those one by one and the item itself last. replaceArticles
 * joins removal and storing in one transaction.
 */
#include "app/Home/Feed/ZQHomeListDBManager.h"

#include "app/Common/UserInfo.h"
#include "platform/core/records/Database.h"

namespace {
constexpr int cachedItemsRead = 10;

Database& feedCache() { return ZQFirstPageModel::cacheDatabase(); }
QString feedOwner() { return QString("") + UserInfo::sharedInstance().userPubId; }
Where ownFeedItems() { return Where("userPubId = ?", feedOwner()); }

void removeFromFeedCache(const Ref<Object>& record) {
    // Nested records may be missing, which must not stop the removal of the rest.
    if (record) feedCache().remove(*record);
}
}

void ZQHomeListDBManager::cacheArticleWithModelArray(const Items& items) {
    for (const auto& item : items) {
        // Set before the insert, or ownFeedItems would not find the item again.
        item->userPubId = feedOwner();
        feedCache().insert(*item);
    }
}

ZQHomeListDBManager::Items ZQHomeListDBManager::loadCacheArticle() {
    return feedCache().search<ZQFirstPageDigestList>(ownFeedItems(), "rowid", 0, cachedItemsRead);
}

int ZQHomeListDBManager::loadCacheArticleCount() {
    return feedCache().rowCount<ZQFirstPageDigestList>(ownFeedItems());
}

void ZQHomeListDBManager::deleteArticle() {
    for (const auto& item : loadCacheArticle())
        deleteArticleByModel(*item);
}

void ZQHomeListDBManager::deleteArticleCacheByArticleId(const QString& articleId) {
    // Goes on after a match, so that a second copy among the items read is removed too. Items
    // without a digest are passed over.
    for (const auto& item : loadCacheArticle())
        if (item->digest && item->digest->id == articleId) deleteArticleByModel(*item);
}

void ZQHomeListDBManager::deleteArticleByModel(const ZQFirstPageDigestList& item) {
    if (item.channel) {
        removeFromFeedCache(item.channel->bookList);
        removeFromFeedCache(item.channel->channelOwner);
    }
    if (item.digest)
        for (const auto& author : std::as_const(item.digest->authorList))
            removeFromFeedCache(author);
    removeFromFeedCache(item.channel);
    removeFromFeedCache(item.digest);
    removeFromFeedCache(item.user);
    feedCache().remove(item);
}

void ZQHomeListDBManager::replaceArticles(const Items& items) {
    feedCache().transaction([&] {
        deleteArticle();
        // Stores no more than deleteArticle can reach: of 15 items the first 10 are kept, and the
        // next replacement can remove all of them.
        cacheArticleWithModelArray(items.mid(0, cachedItemsRead));
        return true;
    });
}
