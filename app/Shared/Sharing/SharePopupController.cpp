/*
 * Runs a share from the choice of a channel to the hand-over to that channel's sender or page.
 * Both ways of showing the pop-up go through prepareFor, which ties a tapped button to choose;
 * choose closes the pop-up, asks for a login where the channel needs one, and then calls the same
 * shareWithInfo that screens with their own buttons use. The info is one shared object, rewritten
 * on the way: first the link, then the route's copy of title and summary, then the channel's
 * wording.
 */
#include "app/Shared/Sharing/SharePopupController.h"

#include "app/Common/UserInfo.h"
#include "app/Links/BarPages.h"
#include "app/Links/UserPages.h"
#include "app/Shared/Sharing/Channels/ShareSenders.h"
#include "app/Shared/Sharing/ShareLink.h"
#include "app/Shared/Sharing/SharePages.h"
#include "app/Shared/Sharing/ShareTexts.h"
#include "app/Shared/Sharing/ShareView.h"
#include "app/Shared/Sharing/Weibo/WeiboShare.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Queue.h"
#include "platform/ui/UINib.h"

namespace {
constexpr double loginPageLeavingTime = 1;

// False from VipPage to FinishedActivity, both included. It rests on the numeric order of
// ContentKind, so a kind added between these two loses the friend button, and through hasBarButton
// the bar button as well.
bool goesToBookFriend(ContentKind type) {
    return type < ContentKind::VipPage || type > ContentKind::FinishedActivity;
}

bool hasBarButton(ContentKind type) {
    return goesToBookFriend(type) &&
           !QList<ContentKind>{ContentKind::Channel,     ContentKind::PartOfBook, ContentKind::Application,
                               ContentKind::ReadingData, ContentKind::Bar,        ContentKind::BookGift}
                .contains(type);
}

// More kinds than the pop-up offers its button for.
void shareIntoBar(const Ref<ShareInfo>& info, UIViewController* parent) {
    static const QList<ContentKind> kinds{ContentKind::Book,
                                          ContentKind::Passage,
                                          ContentKind::Note,
                                          ContentKind::Channel,
                                          ContentKind::BookList,
                                          ContentKind::ChannelArticle,
                                          ContentKind::DiscoverArticle,
                                          ContentKind::WebPage,
                                          ContentKind::Bar,
                                          ContentKind::Post,
                                          ContentKind::PictureInBook,
                                          ContentKind::GuideArticle};
    // Refused before anything is worded, so the info keeps its title and summary.
    if (!kinds.contains(info->moduleType)) {
        ZQHUD::alertWithMessage("此模块不支持分享到书吧哦~~~");
        return;
    }
    // Copied before composeBookBarText rewrites both in place, so the page gets the original words
    // as well as the new ones.
    const QVariantMap origin{{"title", info->title}, {"summary", info->summary}};
    ShareTexts::composeBookBarText(*info);
    SharePages::open(pageToShareToBars(info, origin), parent);
}

void offer(UIButton& button, bool isOffered, const QString& image, const QString& grayImage) {
    button.setEnabled(isOffered);
    button.setBackgroundImage(UIImage::imageNamed(isOffered ? image : grayImage));
}

// Needed at each presentation, as the one kept view still has the images of the share before.
void offerFriendsAndBars(ShareView& view, bool toFriend, bool toBar) {
    offer(*view.button(ShareChannel::BookFriend), toFriend, "share_shuyou", "share_shuyou_hui");
    offer(*view.button(ShareChannel::BookBar), toBar, "barLogo", "barLogoGray");
}
}

SharePopupController& SharePopupController::shareController() {
    // Held through a pointer that is never deleted, so teardown at exit does not destroy the
    // pop-up, and the blocks that capture this stay valid.
    static const auto* kept =
        new Ref<SharePopupController>(adopt(::new SharePopupController(UINib::view<ShareView>("ShareView"))));
    return **kept;
}

SharePopupController::SharePopupController(const Ref<ShareView>& view)
    : PopupController({}, {view}, {}), shareView(view) {
    theme.backgroundColor = view->backgroundColor();
}

SharePopupController::~SharePopupController() = default;

void SharePopupController::shareWithInfo(const Ref<ShareInfo>& info, UIViewController* parent) {
    prepareFor(info, parent);
    offerFriendsAndBars(*shareView, goesToBookFriend(info->moduleType), hasBarButton(info->moduleType));
    presentPopupControllerAnimated(true);
}

void SharePopupController::screeningShareChannelWithInfo(const Ref<ShareInfo>& info, UIViewController* parent,
                                                         const QList<ShareChannel>& closedChannels) {
    prepareFor(info, parent);
    // Only the closed channels decide here; the kind of content is not asked, unlike in
    // shareWithInfo.
    offerFriendsAndBars(*shareView, !closedChannels.contains(ShareChannel::BookFriend),
                        !closedChannels.contains(ShareChannel::BookBar));
    // Has to follow prepareFor, which enables all the buttons. A channel without a button gives
    // null and is skipped.
    for (const ShareChannel channel : closedChannels)
        if (UIButton* button = shareView->button(channel)) button->setEnabled(false);
    presentPopupControllerAnimated(true);
}

void SharePopupController::prepareFor(const Ref<ShareInfo>& info, UIViewController* parent) {
    // Undoes what the last share switched off.
    for (const Ref<UIButton>& button : std::as_const(shareView->buttons))
        button->setEnabled(true);
    shareView->setTitle(info->moduleType == ContentKind::BookGift ? "赠送给" : "分享到");
    // The command holds the info until a channel is chosen or another share replaces it. The
    // parent is held weakly: if its screen is gone, it reads as null and SharePages opens nothing.
    shareView->command = [this, info, parent = QPointer(parent)](ShareChannel channel) {
        choose(channel, info, parent);
    };
}

void SharePopupController::choose(ShareChannel channel, const Ref<ShareInfo>& info,
                                  const QPointer<UIViewController>& parent) {
    // Both info and parent refer to captures of this very command. They outlive the reset because
    // ShareView::tapButton runs a copy of it.
    shareView->command = nullptr; // the record is composed once, however often the leaving pop-up is tapped
    dismissPopupControllerAnimated(true);
    // Captures copies, not the references, since after a login the block runs long after this
    // method has returned.
    const Block share = [=, this] { shareWithInfo(info, channel, parent); };
    const bool needsAccount = channel == ShareChannel::BookFriend || channel == ShareChannel::BookBar;
    if (!needsAccount || UserInfo::isUserLogin()) return share();
    // The delay lets the login page leave before the share opens a page from the same parent.
    SharePages::goLogin(parent, [=, this] { mainQueueAfter(loginPageLeavingTime, this, share); });
}

void SharePopupController::shareWithInfo(const Ref<ShareInfo>& info, ShareChannel channel,
                                         UIViewController* parent) {
    // Done before any wording, while title and summary are still as the screen gave them.
    ShareLink::composeURL(*info);
    info->routeInfo->sourceName = info->title; // the reward is for these, not for the channel's wording
    info->routeInfo->summary = info->summary;
    switch (channel) {
    case ShareChannel::WeChat:
    case ShareChannel::Moments:
    case ShareChannel::QQ:
    case ShareChannel::QZone:
        // The wording changes the info in place, so it has to come before the hand-over.
        ShareTexts::composeHaoyouText(*info);
        return ShareSenders::post(info, channel, parent);
    case ShareChannel::Weibo:
        ShareTexts::composeWeiboText(*info);
        return weiboShare(info, parent);
    case ShareChannel::BookFriend:
        ShareTexts::composeIMText(*info);
        return SharePages::open(pageToShareWithFriends(info), parent);
    case ShareChannel::BookBar:
        return shareIntoBar(info, parent);
    }
}

#include "moc_SharePopupController.cpp"
