#include "app/UserCenter/Publications/PublishControllers.h"

#include "app/Links/BarPages.h"
#include "app/Services/Posting/Notifications.h"
#include "app/UserCenter/Lists/ItemLinks.h"
#include "app/UserCenter/Lists/ListedItemCell.h"
#include "app/ZQ50API/Bar/BarNotification.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(PostPublishController)
REGISTER_CLASS(ArticlePublishController)
REGISTER_CLASS(StrategyPublishController)

void PublishedListController::loadData(const QVariant& cursor) {
    showLoading(published->fetchPublicationsWithSelfType(SelfType::own, cursor, userPubId));
}

void PublishedListController::removeFirstRow(const std::function<bool(const QVariant&)>& isDeleted) {
    for (int row = 0; row < proxy->cellViewModels.size(); row++) {
        if (!isDeleted(proxy->cellViewModels[row]->model)) continue;
        proxy->deleteViewModelAtIndexPath({0, row});
        published->setTotalCount(published->totalCount() - 1);
        if (proxy->cellViewModels.isEmpty()) loadData({}); // there may be more, or nothing to say so
        return;
    }
}

void PostPublishController::buildData() {
    PublishedListController::buildData();
    NotificationCenter::shared().addObserver(
        this, DeletePostSuccessNotification, [this](const Notification& news) {
            const auto* deleted = qobject_cast<BarNotificationModel*>(news.object);
            if (!deleted) return;
            removeFirstRow([&](const QVariant& model) {
                const auto post = refIn<PublishPostModel>(model);
                return post->barId == deleted->barID && post->digestId == deleted->postID;
            });
        });
}

void PostPublishController::handleTableCellEvent(const CellEvent& event) {
    const auto post = itemOf<PublishPostModel>(event);
    if (event.number == CellEvent::Selected) openListedPost(post->postType, post->digestId, this);
    if (event.number == ListedItemCell::Bar) openBarPage({.barId = post->barId});
}

void ArticlePublishController::buildData() {
    PublishedListController::buildData();
    NotificationCenter::shared().addObserver(this, DigestDeleteSuccess, [this](const Notification& news) {
        removeFirstRow([&](const QVariant& model) {
            const auto article = refIn<PublishArticleModel>(model);
            return article->digestId == news.userInfo["digestId"].toString() &&
                   article->channelId == news.userInfo["channelId"].toString();
        });
    });
}

void ArticlePublishController::handleTableCellEvent(const CellEvent& event) {
    const auto article = itemOf<PublishArticleModel>(event);
    if (article->isDel != 1 && article->isShow != 0)
        openListedArticle(article->newType, article->digestId, article->channelId);
}

#include "moc_PublishControllers.cpp"
