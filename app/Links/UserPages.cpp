/*
 * Opens the pages about the user, other readers and what the user owns, mostly by a fixed address
 * handed to ZQRoute. Three ways lead to the same recharge page: with all options, pushed for a
 * known shortage, or presented over another page. The last two share rechargePageFor, so both
 * describe a shortage with the same keys. activateCard answers through a task.
 */
#include "app/Links/UserPages.h"

#include "app/Common/UserInfo.h"
#include "app/ZQ50UI/Controller/ZQ50NavigationController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "app/ZQFramework/Route/UILink.h"
#include "app/ZQFramework/Route/ZQRoute.h"

void openPersonalPage(const QString& pubId) {
    // An empty id is ignored like the user's own, so callers may pass an id that isn't known.
    if (pubId.isEmpty() || UserInfo::isMe(pubId)) return;
    ZQRoute::route().pushViewWithURL("sb://UserCenter/TheirsUserCenterController", {{"userPubID", pubId}});
}

void openChatPage(const ChatLink& partner) {
    ZQRoute::route().pushViewWithURL("xib://ZQChatViewController",
                                     {{"imAccount", partner.account},
                                      {"nickName", partner.name},
                                      {"custImg", partner.picture},
                                      {"custId", partner.pubId.isNull() ? "" : partner.pubId},
                                      {"channelOwner", partner.ownsChannel}});
}

// The page is filled here but not pushed; the shared object must be in place before the caller
// shows it.
Ref<UIViewController> pageToShareWithFriends(const Ref<Object>& shared) {
    const auto page = instantiateController("xib://ZQKXShareViewController");
    setParams(*page, {{"shareInfo", QVariant::fromValue(shared)}});
    return page;
}

void openFriendsPage() { ZQRoute::route().pushViewWithURL("xib://ZQBookFriendViewController"); }
void openNearbyPage() { ZQRoute::route().pushViewWithURL("sb://Discover/DiscoverNearbyController"); }
void openShakePage() { ZQRoute::route().pushViewWithURL("code://ZQShakeViewController"); }
void openNoticesPage() { ZQRoute::route().pushViewWithURL("sb://Home/ZQHomeNotificationViewController"); }
void openBarUpdatesPage() { ZQRoute::route().pushViewWithURL("sb://Home/ZQHomeBookBarViewController"); }
void openCommunityPage() { ZQRoute::route().pushViewWithURL("sb://Home/CommunityViewController"); }
void openSubHomePage() { ZQRoute::route().pushViewWithURL("sb://SubHome"); }
void openWalletPage() { ZQRoute::route().pushViewWithURL("sb://UserCenter_Manage/ZQMyWalletViewController"); }

void openDailySignIn() { ZQRoute::route().pushViewWithURL("sb://SignEveryDay/SignEveryDayController", {}); }
void openInvitationPage() { ZQRoute::route().pushViewWithURL("sb://PullNewUser/PullNewUserController", {}); }
void openGradePage() { ZQRoute::route().pushViewWithURL("sb://UserCenter_Manage/ZQMyGradeViewController"); }
void openFeedbackPage() { ZQRoute::route().pushViewWithURL("sb://UserCenter/ZQFeedbackViewController"); }
void openSettingsPage() { ZQRoute::route().pushViewWithURL("sb://UserCenter/ZQSettingViewController"); }

void openVipPurchase(const QString& referer) {
    QVariantMap page;
    // Without a referer the key is absent; an empty but non-null one would be sent.
    if (!referer.isNull()) page["referer"] = referer;
    ZQRoute::route().pushViewWithURL("sb://MyBook/BuyVipController", page);
}

AsyncTask<> activateCard(int kind) {
    // One task is given both to the page and to the caller, which can wait for it while the page
    // is open.
    const AsyncTask<> activated;
    ZQRoute::route().pushViewWithURL("sb://UserCenter_Manage/ZQTicketAndCardActiveController",
                                     {{"activeType", kind}, {"activated", QVariant::fromValue(activated)}});
    return activated;
}

void openRechargePage() {
    ZQRoute::route().pushViewWithURL("xib://RechargeViewController", {{"needMoney", 0}});
}

namespace {
// The amounts for books only appear together with the books. With missing = 300, two books, saving
// = 50 and total = 800, the map has needMoney 300, benefitMoney 50 and totalPrice 800; without
// books it has just needMoney and bOnlyMaster. A default MissingBells gives needMoney 0, as in
// openRechargePage.
QVariantMap rechargePageFor(const MissingBells& bells) {
    QVariantMap page{{"needMoney", bells.missing}, {"bOnlyMaster", bells.inGold}};
    if (!bells.books.isEmpty())
        page.insert(
            {{"booksArray", bells.books}, {"benefitMoney", bells.saving}, {"totalPrice", bells.total}});
    return page;
}
}

void openRechargeFor(const MissingBells& bells) {
    ZQRoute::route().pushViewWithURL("xib://RechargeViewController", rechargePageFor(bells));
}

void presentRechargePage(UIViewController* page, const MissingBells& bells) {
    const auto recharge = instantiateController("xib://RechargeViewController");
    // Nothing happens without a page to present over, or when the recharge page can't be created.
    if (!page || !recharge) return;
    // Applied by hand, since presenting doesn't go through ZQRoute, which takes the parameters
    // along with a push.
    Scheme::applyParams(rechargePageFor(bells), *recharge);
    // It gets a navigation stack of its own, apart from that of the page below.
    page->presentViewController(make<ZQ50NavigationController>(recharge), true);
}
