/*
 * Keeps a list of the user's publications in step with changes made on other pages: a deletion
 * lowers the total and drops the row, and a new post, vote post or guide brings a silent reload.
 * Pages of the list come from the business given to the constructor, while the subclasses decide
 * what a tapped row opens.
 */
#include "app/UserCenter/Publications/PublishControllers.h"

#include "app/Links/BarPages.h"
#include "app/Services/Posting/Deletions.h"
#include "app/UserCenter/Lists/ItemLinks.h"
#include "app/UserCenter/Lists/ListedItemCell.h"
#include "app/ZQ50API/Bar/BarNotification.h"
#include "app/ZQ50API/Channel/ChannelActions.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(PostPublishController)
REGISTER_CLASS(ArticlePublishController)
REGISTER_CLASS(StrategyPublishController)

void PublishedListController::buildData() {
    MyListController::buildData();
    // The total is lowered apart from the rows; while none is known there is nothing to lower.
    onDeletion(*proxy, [this](int) {
        if (const auto total = published->totalCount()) published->setTotalCount(*total - 1);
    });
    dropDeleted(*this);
    for (const QString& news : {PublishPostSuccessNotification, PublishVotePostSuccessNotification,
                                PublishGuideSuccessNotification})
        NotificationCenter::shared().addObserver(this, news, [this](const Notification&) { loadSilently(); });
}

void PublishedListController::loadData(const QVariant& cursor) {
    showLoading(published->fetchPublicationsWithSelfType(SelfType::own, cursor, userPubId));
}

void PostPublishController::handleTableCellEvent(const CellEvent& event) {
    const auto post = itemOf<PublishPostModel>(event);
    if (event.number == CellEvent::Selected) openListedPost(post->postType, post->digestId);
    // A tap on the bar's name arrives as its own event number, so it opens the bar and not the
    // post.
    if (event.number == ListedItemCell::Bar) openBarPage({.barId = post->barId});
}

void ArticlePublishController::handleTableCellEvent(const CellEvent& event) {
    const auto article = itemOf<PublishArticleModel>(event);
    // An article with isDel 1 or isShow 0 does not open; isDel 0 with isShow 1 does.
    if (article->isDel != 1 && article->isShow != 0)
        openListedArticle(article->newType, article->digestId, article->channelId);
}

#include "moc_PublishControllers.cpp"
