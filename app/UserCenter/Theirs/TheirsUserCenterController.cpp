/*
 * Shows another user's page from two independent loads: the profile for the header, and the paged
 * table of the book being read, plans, channel and publications. The table is loaded when the view
 * is built, the profile each time the page is about to appear. A new profile fills the header and
 * hands its relation to relationShipBusiness, whose signal then updates the follow button, as it
 * also does after a follow or unfollow. Taps on rows are sorted by the cell or its model and lead
 * to other pages or to the card for taking a book.
 */
#include "app/UserCenter/Theirs/TheirsUserCenterController.h"

#include "app/Common/BuryPoint.h"
#include "app/Common/SignInFirst.h"
#include "app/Links/PlanPages.h"
#include "app/Links/UserPages.h"
#include "app/Services/Messages/ZQIMMsgManager.h"
#include "app/Services/Posting/Deletions.h"
#include "app/Shared/PopTip/PopTip.h"
#include "app/UserCenter/Channels/TheirsChannelListController.h"
#include "app/UserCenter/Theirs/OtherCenterCells.h"
#include "app/UserCenter/Theirs/PublicationEvents.h"
#include "app/UserCenter/Theirs/StealBookViewController.h"
#include "app/UserCenter/Theirs/TheirsShelfViewController.h"
#include "app/ZQ50API/People/OtherCenter.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Controller/SilentLoad.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/services/Messaging.h"

REGISTER_CLASS(TheirsUserCenterController)

void TheirsUserCenterController::buildData() {
    // Assigned before the base buildData runs, so that the setup there can already use it.
    business = articleAndPostListBusiness;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 100;
    dropDeleted(*this);
    // What can be seen may depend on who is signed in, so both changes start the list again from
    // its first page.
    for (const QString& change : {UserDidLoginNotification, UserDidLogoutNotification})
        NotificationCenter::shared().addObserver(this, change, [this](const Notification&) { loadData({}); });
    connect(getUserInfoBusiness.get(), &ZQBusiness::modelChanged, this, [this] { configUserInfo(); });
    connect(relationShipBusiness.get(), &ZQBookFriendRelationShipBusiness::relationShipChanged, this,
            [this] { showRelationShip(); });
}

void TheirsUserCenterController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    promptEdgeInsets.setTop(209);
    // The bar's background is made fully transparent here; a page without one is left as it is.
    if (UIView* bar = navigationBarBackground()) bar->setAlpha(0);
    const auto chat = buttonWithNormalImageName("Theirs_SendMessage", {}, {}, this, [this] { goToChatVC(); });
    chat->setFrame({0, 0, 30, 30});
    chat->setImageEdgeInsets({8, 0, 0, 0});
    chat->accessibilityLabel = "私信";
    navigationItem()->setRightBarButtonItem(itemWithView(chat));
    loadData({});
}

void TheirsUserCenterController::viewWillAppear(bool animated) {
    ZQTableContentWithProxyViewController::viewWillAppear(animated);
    // Asked again on each return to the page, so that the header follows changes made elsewhere in
    // the meantime.
    loadProfile();
}

void TheirsUserCenterController::viewDidAppear(bool animated) {
    ZQTableContentWithProxyViewController::viewDidAppear(animated);
    BuryPoint::modelWrap().setWay(BuryPoint::Way::UserCenter);
}

void TheirsUserCenterController::loadData(const QVariant& cursor) {
    // Trying the list again also retries a profile that failed, so one action mends both. On the
    // first load there is normally no error, and the profile is left to viewWillAppear.
    if (error() || SilentLoad::isSo()) retryProfile();
    showLoading(articleAndPostListBusiness->loadCenterOf(userPubID, cursor));
}

ZQPromptMetadata TheirsUserCenterController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    return {"blank_zhikantiezi", "空空如也怎么能忍"};
}

void TheirsUserCenterController::loadProfile() {
    getUserInfoBusiness->getPersonalInfoWithPubId(userPubID).continueWithError(
        this, [this](const AsyncTask<>& ended) {
            // A failed refresh keeps the name already shown; the retry text appears only when
            // there is no profile at all. The error is taken first, so that happens in both cases.
            if (ended.takeError() && !profile()) nameLabel->setText("加载失败，点击重试");
        });
}

void TheirsUserCenterController::retryProfile() {
    // Does nothing once a profile is there, which makes it harmless to call from loadData.
    if (profile()) return;
    nameLabel->setText("");
    loadProfile();
}

// Null until the first profile has arrived; callers that can run earlier check for that.
Ref<ZQTheirsPersonalInfoModel> TheirsUserCenterController::profile() const {
    return refIn<ZQTheirsPersonalInfoModel>(getUserInfoBusiness->model());
}

void TheirsUserCenterController::configUserInfo() {
    // Runs on modelChanged, and counts on a profile with both userInfo and imUser filled.
    const ZQTheirsUserInfo& user = *profile()->userInfo;
    nameLabel->setText(shownName(user.nickName));
    nameLabel->setUserInteractionEnabled(false); // there is nothing left to load again
    userHeadImageView->setImageWithURL(user.custImg, UIImage::imageNamed("ZQ_USER_DEFAULT"));
    levelView->setHidden(false);
    levelLabel->setText(QString::number(user.level));
    VImageView->setHidden(!isChannelOwner(profile()->imUser->channelOwner));
    // Line breaks and runs of spaces become single spaces, so "a", two line breaks and "b" show as
    // "a b".
    sloganLabel->setText(user.introduct.simplified());
    const int ownerLevel = user.barOwnerLevel.toInt();
    // Text that is empty or no number gives level 0, and the empty image then removes a badge set
    // by an earlier profile.
    barLevelImage->setImage(ownerLevel > 0 ? barManagerBadge(ownerLevel) : UIImage());
    // Comes through relationShipChanged to showRelationShip, so the button is not touched here.
    relationShipBusiness->setRelationShip(profile()->imUser->relationShip);
}

void TheirsUserCenterController::showRelationShip() {
    // A relation without a name gives a null title, and the button then keeps the one it had.
    if (const QString title = relationShipBusiness->buttonTitle(); !title.isNull())
        relationshipBtn->setTitle(title);
    const bool isFollowed = relationShipBusiness->relationShip() == RelationShip::Followed;
    // Green stands for the one-way relation alone; a mutual one is black like the rest. Naming
    // UIView picks its version of the setter over one that UIButton may declare.
    relationshipBtn->UIView::setBackgroundColor(isFollowed ? QColor(61, 171, 53) : QColor(Qt::black));
    relationshipBtn->setHidden(false);
}

void TheirsUserCenterController::handleBookFriendRelationShip() {
    if (!isSignedInOrLogIn()) return;
    const auto followOrLeave = [this] {
        relationShipBusiness->addOrCancelBookFriendWithFriendPubId(userPubID);
    };
    // Following happens at once, while leaving has to be chosen on a sheet, which offers a chat as
    // well.
    if (!relationShipBusiness->isFollowing()) return followOrLeave();
    askOnSheet(this, {}, {{"取消关注", followOrLeave}, {"私信TA", [this] { goToChatVC(); }}});
}

void TheirsUserCenterController::goToChatVC() {
    if (!isSignedInOrLogIn()) return;
    const auto refuse = [] { ZQHUD::alertWithMessage("网络开小差啦，过会儿才能聊哦！"); };
    // openChat reads the partner from the profile, so without one there is nobody to open a chat
    // with.
    if (!profile()) return refuse();
    if (Messaging::shared().isSignedIn()) return openChat();
    // The user's other phone may have taken the line.
    const auto signIn = sendAhead(*this, "chat", [] { return ZQIMMsgManager::baseConfiguration(); });
    showLoadingWhile(this, signIn).continueWith(this, [=, this](const AsyncTask<>& ended) {
        if (ended.takeError()) refuse();
        // Signing in takes time; if the user has left the page by then, no chat is pushed over
        // whatever is shown now.
        if (ended.succeeded() && isOnScreen()) openChat();
    });
}

void TheirsUserCenterController::openChat() {
    const ZQImUserInfo& partner = *profile()->imUser;
    openChatPage({.account = partner.imAccount,
                  .name = partner.nickName,
                  .picture = partner.custImg,
                  .pubId = partner.pubCustId,
                  .ownsChannel = partner.channelOwner.toInt()});
}

void TheirsUserCenterController::openGroup(int group) {
    // Only these two groups have a page of their own; for the other headers nothing happens. The
    // id is set before the push, because the new page loads with it.
    if (group == OtherUserCenterHeaderCell::Reading) {
        const auto shelf = make<TheirsShelfViewController>();
        shelf->userPubId = userPubID;
        ZQRoute::route().pushView(shelf);
    }
    if (group == OtherUserCenterHeaderCell::Channel) {
        const auto channels = make<TheirsChannelListController>();
        channels->userPubId = userPubID;
        ZQRoute::route().pushView(channels);
    }
}

void TheirsUserCenterController::handleTableCellEvent(const CellEvent& event) {
    // Each cell in this table has to implement the protocol and carry a view model, as both are
    // used before the kind of row is known.
    const QVariant model = ZQ50TableViewCellProtocol::of(event.cell.get())->viewModel->model;
    // Checked first because a header's model is just its group number, not a record.
    if (qobject_cast<OtherUserCenterHeaderCell*>(event.cell.get())) return openGroup(model.toInt());
    // The sale id is not empty here, since a book without one gets no row.
    if (const auto book = refIn<OtherCenterBookInfoModel>(model))
        return StealBookViewController::offer(book->saleId, *this);
    if (const auto plan = refIn<PlanDetail>(model))
        return openPlanOffer({.id = plan->planId, .name = plan->name});
    // What is left are posts, articles and the channel, which tell their own taps apart by the
    // event number.
    handlePublicationEvent(event, *pushHandler);
}

#include "moc_TheirsUserCenterController.cpp"
