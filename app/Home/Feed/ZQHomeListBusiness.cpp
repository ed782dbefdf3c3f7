/*
 * Loads the recommended feed page by page, keeps its first page on the phone and turns items into
 * rows. partOf makes the rows and the cursor for the next page. A first page goes through
 * takeFirstPage, which also stores the items and the server's time. The question for new articles
 * starts from that time, and the cache can fill the list before a page has come.
 */
#include "app/Home/Feed/ZQHomeListBusiness.h"

#include "app/Common/Owner.h"
#include "app/Home/Feed/FeedRows.h"
#include "app/Home/Feed/ZQHomeListDBManager.h"
#include "platform/core/UserDefaults.h"

namespace {
QString lastFeedTimeKey() { return Owner::key("LastRecommendArticleRequestTime"); }

CellViewModels emptyFeedRows() {
    return {ZQ50TableViewCellViewModel::modelWithNib("HomeNotificationEmptyCell",
                                                     QVariantMap{{"text", "没有发现内容，刷新试试吧"}})};
}

// The others are recommended to everybody.
bool isFromFollowedChannel(const ZQFirstPageDigestList& item) {
    // An item with isHomepageToAll still passes if its channel isMine; it fails if the first is
    // set and the second is not.
    return !item.digest->isHomepageToAll || item.channel->isMine;
}
}

ListPart ZQHomeListBusiness::partOf(const Items& items) const {
    CellViewModels rows;
    for (const auto& item : items)
        rows << (marksFollowedChannels && isFromFollowedChannel(*item)
                     ? ZQ50TableViewCellViewModel::modelWithNib("HomeNotificationCell", item)
                     : feedRow(item));
    // An empty page has no last item and so no cursor. With leastRowsForMore at 1 it also ends the
    // paging, which matters because a null time asks for the first page again.
    const QVariant next = items.isEmpty() ? QVariant() : QString::number(items.last()->digest->showStartDate);
    return ListPart::byCursor(rows, rows.size() >= leastRowsForMore, next);
}

AsyncTask<> ZQHomeListBusiness::loadFirstPageDetailWithTime(const QVariant& time) {
    return loadPage(time,
                    ZQ50API::loadFirstPageDetailWithTime(time.isNull() ? "" : time.toString(), pageSize),
                    [this, isFirst = time.isNull()](const Ref<ZQFirstPageDetailRequest>& answer) {
                        return isFirst ? takeFirstPage(*answer) : partOf(answer->digestList);
                    });
}

ListPart ZQHomeListBusiness::takeFirstPage(const ZQFirstPageDetailRequest& answer) {
    // Done before the test for emptiness, so that an empty first page clears out the old articles
    // too.
    ZQHomeListDBManager::replaceArticles(answer.digestList);
    if (answer.digestList.isEmpty()) return ListPart::byCursor(emptyFeedRows(), false, {});
    // A time of 0 is not stored; the earlier one stays, and the next count starts from it.
    if (answer.systemDate) {
        UserDefaults::standard().set(lastFeedTimeKey(), qint64(answer.systemDate));
        UserDefaults::standard().synchronize();
    }
    return partOf(answer.digestList);
}

void ZQHomeListBusiness::loadCacheFirstPageDetail() {
    Items items = ZQHomeListDBManager::loadCacheArticle();
    // The loop and partOf read digest and channel without a check, so incomplete items must go
    // first.
    items.removeIf([](const auto& item) { return !item->digest || !item->channel || !item->user; });
    for (const auto& item : items) {
        ZQFirstPageDigest& article = *item->digest;
        // Looked up by the article's id. If nothing is known there, the deeds are read back from
        // the article's own stored fields.
        const Ref<Deeds> shown = Deeds::of(StoreUpType::article, article.id);
        if (shown->isKnown())
            article.deeds = shown; // it is newer than what was stored
        else
            article.takeDeeds(article.toDictionary());
    }
    const ListPart part = partOf(items);
    emit willStartOver();
    setModel(part.rows);
    setHasMoreData(false); // the server's page brings the cursor
}

// Replaces the list by a single row, whose Refresh event makes FeedController load a first page.
void ZQHomeListBusiness::showEmptyRow() {
    emit willStartOver();
    setModel(QVariant::fromValue(emptyFeedRows()));
}

AsyncTask<> ZQHomeListBusiness::getFirstPageRemindCountWithTime(const QString& time) {
    const UserDefaults& defaults = UserDefaults::standard();
    // With neither a stored time nor an argument the question goes out with "0".
    const QString since = defaults.contains(lastFeedTimeKey()) ? defaults.object(lastFeedTimeKey()).toString()
                          : time.isEmpty()                     ? "0"
                                                               : time;
    return ask(ZQ50API::getHomePageRemindCountWithTime(since), "remind")
        .then(this,
              [this](const Ref<ZQFirstPageRemindRequest>& answer) { setArticleCount(answer->articleCount); });
}

void ZQHomeListBusiness::deleteArticleWithArticleID(const QString& articleId) {
    ZQHomeListDBManager::deleteArticleCacheByArticleId(articleId);
    // The cached copy is gone before the server answers. A failure is reported through setError
    // and does not bring it back.
    ZQ50API::deleteRecordByArticleId(articleId).continueWith(this, [this](const auto& ended) {
        if (ended.error()) setError(ended.takeError());
    });
}

#include "moc_ZQHomeListBusiness.cpp"
