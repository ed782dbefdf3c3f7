/*
 * Carries a reader's taps on an article to the server, to the share popup or to another page. Most
 * of what it sends is read from the business's current article at the moment of the tap, so an
 * article has to be loaded first. The address given at construction adds the kind and the channel.
 * Deletion takes two steps, a question on a sheet and then sendDeletion, whose handler works on
 * its own copies instead of this object.
 */
#include "app/Discover/Article/ArticleActions.h"

#include "app/Common/SignInFirst.h"
#include "app/Common/ZQStoreUpBusiness.h"
#include "app/Discover/Article/ArticleHeaderView.h"
#include "app/Discover/Tipping/DaShangViewController.h"
#include "app/Services/Following/FollowedChannels.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/UIViewController.h"

ArticleActions::ArticleActions(UIViewController* page, const Ref<DiscoverDetailBusiness>& business,
                               const ArticleAddress& address)
    : page(page), business(business), address(address) {}

ArticleActions::~ArticleActions() = default;

void ArticleActions::toggleCollected() {
    ZQStoreUpBusiness::toggle(article().deeds, [](bool isCollected) {
        ZQHUD::alertWithMessage(isCollected ? "收藏成功" : "取消收藏成功");
    });
}

void ArticleActions::deleteDigest() {
    // Only the first button carries an action, so choosing the second changes nothing.
    askOnSheet(this, "确认要从频道中删除该文章吗？", {{"确定", [this] { sendDeletion(); }}, {"取消"}});
}

// The lists hear of it also when the page has been left meanwhile.
void ArticleActions::sendDeletion() {
    business->deleteDigest(article().digestId)
        .continueWith(nullptr, [deeds = article().deeds, page = QPointer(page)](const auto& deletion) {
            if (const Error error = deletion.takeError())
                ZQHUD::alertWithMessage(error.message.isEmpty() ? "删除失败" : error.message);
            const Ref<PraiseCommentRequest> change = deletion.result();
            // Without a result nothing is announced: the lists keep the article and the page stays
            // open.
            if (!change) return;
            ZQHUD::alertWithMessage(
                QString("文章删除成功，经验%1，积分%2").arg(change->experience, change->integral));
            deeds->announceDeletion();
            // By now the page may be destroyed or out of its navigation stack, and then there is
            // nothing to pop.
            if (page && page->navigationController()) ZQRoute::route().popView(page);
        });
}

void ArticleActions::shareChapter() {
    const TargetSource::Kind kind = address.articleType;
    const auto info = make<ShareInfo>();
    // Depends on the order of TargetSource::Kind: BookGuide and every kind with a higher value is
    // shared as a guide. A kind added after it would be too.
    info->moduleType = kind >= TargetSource::BookGuide        ? ContentKind::GuideArticle
                       : kind == TargetSource::ChannelArticle ? ContentKind::ChannelArticle
                                                              : ContentKind::DiscoverArticle;
    info->title = article().cardTitle;
    info->summary = article().cardRemark;
    info->imageURL = article().pic1Path;
    info->urlResource = ZQNetworkConfigure::sharedConfigure().baseHost() + article().cardUrl;
    info->routeInfo->digestID = article().digestId;
    info->routeInfo->targetSource = int(kind);
    info->routeInfo->channelID = address.channelID;
    SharePopupController::shareController().shareWithInfo(info, page);
}

void ArticleActions::reward() {
    const Ref<Channel> channel = business->article()->channel;
    const auto tip = make<DaShangViewController>();
    tip->userBaseInfo = business->article()->userBaseInfo;
    tip->digestId = article().digestId;
    // The channel in the answer comes before the one in the address, which serves when the answer
    // has none.
    tip->cId = channel ? channel->channelId : address.channelID;
    ZQRoute::route().pushView(tip);
}

void ArticleActions::followOrUnfollow(const Ref<ArticleHeaderView>& header) {
    if (!isSignedInOrLogIn()) return;
    const Ref<Channel> channel = business->article()->channel;
    if (channel->isOwner) {
        ZQHUD::alertWithMessage("您是道主，不能取消订阅哦~");
        return;
    }
    // Unfollowing takes two taps. The first turns Following into AskedToStop and sends nothing;
    // the second finds AskedToStop, so follows is false below and the request goes out. From
    // NotFollowing a single tap sends true.
    if (header->followState() == ArticleHeaderView::Following)
        return header->setFollowState(ArticleHeaderView::AskedToStop);

    const bool follows = header->followState() == ArticleHeaderView::NotFollowing;
    setChannelFollowed(*this, channel->channelId, follows).then(this, [=](Nothing) {
        ZQHUD::alertWithMessage(follows ? "订阅成功！" : "取消订阅成功！");
    });
}

#include "moc_ArticleActions.cpp"
