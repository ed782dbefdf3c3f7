/*
 * Looks for an invitation on the pasteboard and leads from it to the prize. The user's own
 * invitation and a campaign with status 0 end the chain; otherwise a dialog offers the prize.
 * Whoever accepts claims it at once or, as a guest, after logging in, and a page or a message
 * shows the outcome. An InvitationPrize copied into the callbacks carries all that the later steps
 * need, so the pasteboard isn't read again on the way.
 */
#include "app/UserCenter/Wallet/ZQPullNewActivityObserver.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/UserCenter/Wallet/Invite/PullNewBusinesses.h"
#include "app/UserCenter/Wallet/Invite/PullNewUserSucessVC.h"
#include "app/UserCenter/Wallet/Invite/ZQ50PullSucessAlert.h"
#include "app/ZQ50UI/Popup/AskingInTurn.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/LoginPage.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/text/UIPasteboard.h"

namespace {
struct InvitationPrize {
    QString inviter;
    QString activityId;
    ActivityInfoOfPullNewUserBusiness::Texts texts;
};

// Declared early because the calls form a circle: offer, claim, result and, after a failure
// outside the API, offer again.
void offerPrize(const InvitationPrize& prize);

void showClaimResult(const InvitationPrize& prize, const AsyncTask<Ref<PrizeForPullNewRequest>>& claim) {
    static const QMap<int, int> refusals{{100046, PullNewUserSucessVC::DeviceRefused},
                                         {100034, PullNewUserSucessVC::UserRefused}};
    const Error error = claim.takeError();
    if (!claim.succeeded() && !refusals.contains(error.code)) {
        if (error.domain != ZQAPI::domain) offerPrize(prize); // which the server hasn't refused
        return void(ZQHUD::alertWithMessage(error.message));
    }
    if (!error) NotificationCenter::shared().post(refreshBellsNotification);
    const auto page = make<PullNewUserSucessVC>();
    // Only the two codes in the map change the type; a success has neither of them and stays
    // Received.
    page->type = refusals.value(error.code, PullNewUserSucessVC::Received);
    page->titleStr = UserInfo::sharedInstance().nickName;
    page->textStr = error ? error.message : claim.result()->prizesInfo;
    page->desStr = prize.texts->ruleDescription;
    ZQRoute::route().pushView(page);
}

// A guest gets it after the next login.
void claimPrize(const InvitationPrize& prize) {
    static Subscription login;
    // At most one login observer is waiting: a newer claim replaces it, and the claim after the
    // login removes it.
    login.cancel();
    if (UserInfo::isUserLogin()) {
        ZQ50API::receivePullNewActivityReward(prize.activityId, prize.inviter)
            .continueWith(nullptr, [prize](const auto& claim) { showClaimResult(prize, claim); });
        return;
    }
    login = NotificationCenter::shared().addObserver(
        nullptr, UserDidLoginNotification,
        [prize](const Notification&) { mainQueue(nullptr, [prize] { claimPrize(prize); }); });
    openLoginPage();
}

void offerPrize(const InvitationPrize& prize) {
    UIPasteboard::setString({}); // or it would be offered at every return to the application
    askInTurn([prize]() -> Ref<Object> {
        const auto dialog = make<ZQ50PullSucessAlert>();
        // The callback holds a plain pointer, since a Ref to the dialog kept inside the dialog
        // would never let it go.
        dialog->showAlert(prize.texts->invitee, [prize, dialog = dialog.get()](bool isClosed) {
            dialog->hideAlert();
            if (!isClosed) claimPrize(prize);
        });
        return dialog;
    });
}

// Cancelled for an invitation that the user has copied to send it.
AsyncTask<> unlessOwnInvitation(const QString& inviter) {
    if (!UserInfo::isUserLogin()) return AsyncTask<>::withValue({});
    return ZQ50API::fetchPubIdNumWithToken(UserInfo::sharedInstance().token)
        .then(nullptr, [inviter](const auto& own) {
            return own->pubIdNum == inviter ? AsyncTask<>::cancelled() : AsyncTask<>::withValue({});
        });
}

AsyncTask<> offerPrizeOfCampaign(const QString& inviter) {
    const auto campaign = make<ActivityInfoOfPullNewUserBusiness>();
    // The callbacks hold campaign, which otherwise would end with this function while the requests
    // still run.
    return campaign->checkPullNewUserActivityInfo().then(nullptr, [campaign, inviter](const auto& answer) {
        if (answer->activityInfo->activityStatus == 0) return AsyncTask<>::cancelled();
        return campaign->fetchPullNewUserActivityInfo().then(
            nullptr, [campaign, answer, inviter](const auto& texts) {
                if (texts) offerPrize({inviter, answer->activityInfo->attachAccountActivityId, texts});
            });
    });
}
}

void ZQPullNewActivityObserver::checkPullNewActivity(const std::function<void()>& finished) {
    const QString inviter = Invitation::inviterIn(UIPasteboard::string());
    // finished is called once on either way: immediately without an inviter, else after the chain,
    // also when that was cancelled or failed. The user's answer to the dialog isn't waited for.
    if (inviter.isEmpty()) return finished();
    unlessOwnInvitation(inviter)
        .then(nullptr, [inviter](Nothing) { return offerPrizeOfCampaign(inviter); })
        .continueWith(nullptr, [finished](const AsyncTask<>&) { finished(); });
}
