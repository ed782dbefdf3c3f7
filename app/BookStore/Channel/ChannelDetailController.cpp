/*
 * Runs a channel's page: it loads the rows through its business, opens what is tapped and keeps
 * the page in step with news from elsewhere. buildData sets up the business and the observers
 * before buildUI starts the first load. A tap on the follow button asks for the change, and the
 * follow and unfollow notifications are what alters the header.
 */
#include "app/BookStore/Channel/ChannelDetailController.h"

#include "app/BookStore/Channel/ChannelCells.h"
#include "app/BookStore/Channel/ChannelShare.h"
#include "app/Common/SignInFirst.h"
#include "app/Links/BookPages.h"
#include "app/Links/ChannelPages.h"
#include "app/Services/Following/FollowedChannels.h"
#include "app/Services/Following/Notifications.h"
#include "app/Services/Posting/Deletions.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(ChannelDetailController)

void ChannelDetailController::buildData() {
    business = channel;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 100;
    observeNews();
}

void ChannelDetailController::observeNews() {
    NotificationCenter& center = NotificationCenter::shared();
    for (const QString& name : {FollowChannelNotification, UnfollowChannelNotification})
        center.addObserver(this, name, [this](const Notification& news) {
            const bool follows = news.name == FollowChannelNotification;
            // takeFollowing alters the header's model in place, so updating the first row is
            // enough and the list keeps its place. News of another channel returns false and
            // updates nothing.
            if (channel->takeFollowing(news.userInfo["channelID"].toString(), follows))
                proxy->updateCellAtIndexPath({0, 0});
        });
    // A login can change who UserInfo::isMe means, and a new guide can add an article, so both
    // load the page again.
    for (const QString& change : {UserDidLoginNotification, PublishGuideSuccessNotification})
        center.addObserver(this, change, [this](const Notification&) { loadSilently(); });
    dropDeleted(*this);
}

void ChannelDetailController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    setEnableRefreshAccessory(true);
    loadData({});
}

void ChannelDetailController::loadData(const QVariant& cursor) {
    showLoading(channel->loadChannelWithID(channelID, cursor));
}

void ChannelDetailController::share() {
    // Before the first answer there is no channel to share.
    if (channel->detail) shareChannel(*channel->detail->channel, this);
}

void ChannelDetailController::handleTableCellEvent(const CellEvent& event) {
    const auto row = proxy->viewModelAtIndexPath(event.indexPath);
    if (!row) return;
    // Comes before the casts, because the header's model is neither a book list nor an article.
    if (event.number == ChannelHeaderCell::FollowTapped) return toggleFollowing();
    // A row has one model, so at most one of the two pages opens; headings and the empty note open
    // none.
    if (const auto list = refIn<ChannelBookList>(row->model)) openBookListPage(channelID, list->bookListId);
    if (const auto article = refIn<ChannelArticle>(row->model))
        openArticlePage({.source = article->isGuide ? TargetSource::BookGuide : TargetSource::ChannelArticle,
                         .id = article->digestId,
                         .channelId = channelID,
                         .from = ArticleOrigin::Channel});
}

void ChannelDetailController::toggleFollowing() {
    if (!isSignedInOrLogIn()) return;
    // Asks for the opposite of the state in detail, which is there because the tapped header was
    // built from it.
    setChannelFollowed(*channel, channelID, !channel->detail->isSub);
}

#include "moc_ChannelDetailController.cpp"
