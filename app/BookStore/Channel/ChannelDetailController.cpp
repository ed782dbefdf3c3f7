#include "app/BookStore/Channel/ChannelDetailController.h"

#include "app/BookStore/Channel/ChannelCells.h"
#include "app/Common/SignInFirst.h"
#include "app/Links/BookPages.h"
#include "app/Links/ChannelPages.h"
#include "app/Services/Following/FollowedChannels.h"
#include "app/Services/Following/Notifications.h"
#include "app/Services/Posting/Notifications.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(ChannelDetailController)

void ChannelDetailController::buildData() {
    business = channel;
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 100;
    observeNews();
}

void ChannelDetailController::observeNews() {
    NotificationCenter& center = NotificationCenter::shared();
    for (const QString& name : {FollowChannelNotification, UnfollowChannelNotification})
        center.addObserver(this, name, [this](const Notification& news) {
            const bool follows = news.name == FollowChannelNotification;
            if (channel->takeFollowing(news.userInfo["channelID"].toString(), follows))
                proxy->updateCellAtIndexPath({0, 0});
        });
    for (const QString& name : {UserDidLoginNotification, DigestDeleteSuccess})
        center.addObserver(this, name, [this](const Notification&) { loadData({}); });
    center.addObserver(this, QuitChapterDetailNotification,
                       [this](const Notification& news) { showCountsOfArticle(news.userInfo); });
}

void ChannelDetailController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    setEnableRefreshAccessory(true);
    loadData({});
}

void ChannelDetailController::loadData(const QVariant& cursor) {
    showLoading(channel->loadChannelWithID(channelID, cursor));
}

void ChannelDetailController::handleTableCellEvent(const CellEvent& event) {
    const auto row = proxy->viewModelAtIndexPath(event.indexPath);
    if (!row) return;
    if (event.number == ChannelHeaderCell::FollowTapped) return toggleFollowing();
    if (const auto list = refIn<ChannelBookList>(row->model)) openBookListPage(channelID, list->bookListId);
    if (const auto article = refIn<ChannelArticle>(row->model))
        openArticlePage({.source = article->isGuide ? TargetSource::BookGuide : TargetSource::ChannelArticle,
                         .id = article->digestId,
                         .channelId = channelID,
                         .from = ArticleOrigin::Channel});
}

void ChannelDetailController::toggleFollowing() {
    if (!isSignedInOrLogIn()) return;
    alertOnFailure(setChannelFollowed(*channel, channelID, !channel->detail->isSub));
}

void ChannelDetailController::showCountsOfArticle(const QVariantMap& news) {
    for (int row = 0; row < proxy->cellViewModels.size(); ++row) {
        const auto article = refIn<ChannelArticle>(proxy->cellViewModels[row]->model);
        if (!article || article->digestId != news["digestID"].toString()) continue;
        if (news["praise"].toBool() && !std::exchange(article->isPraise, true)) ++article->praiseCount;
        article->commentCount = news["comment"].toLongLong();
        proxy->updateCellAtIndexPath({0, row});
    }
}

#include "moc_ChannelDetailController.cpp"
