/*
 * Shows the campaign's texts and makes an invitation that carries the user's own number. Sharing
 * and copying both start with ownNumber, which turns a guest away to the login and otherwise asks
 * the server for the number. Only when that has come is the text built, by Invitation::text in
 * both cases.
 */
#include "app/UserCenter/Wallet/Invite/PullNewUserController.h"

#include "app/Common/UserInfo.h"
#include "app/Services/WebPages/WebAddress.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/LoginPage.h"
#include "platform/core/Classes.h"
#include "platform/ui/text/UIPasteboard.h"

REGISTER_CLASS(PullNewUserController)

void PullNewUserController::buildData() {
    // Stands before the base call, so that the base class's buildData already finds a business.
    business = campaign;
    ZQViewController::buildData();
}

void PullNewUserController::buildUI() {
    ZQViewController::buildUI();
    loadData({});
}

void PullNewUserController::loadData(const QVariant&) {
    showLoadingWhile(this, campaign->askForContent(campaign->fetchPullNewUserActivityInfo()))
        .then(this, [this](const ActivityInfoOfPullNewUserBusiness::Texts& texts) {
            // Without usable texts the labels keep what they had.
            if (!texts) return;
            // The business delivers line breaks as CR LF; the label gets LF alone. remove changes
            // the string in the model itself.
            inviterLabel->setText(texts->inviter.remove('\r'));
            ruleLabel->setText(texts->ruleDescription.remove('\r'));
        });
}

AsyncTask<QString> PullNewUserController::ownNumber() {
    if (!UserInfo::isUserLogin()) {
        openLoginPage();
        // A cancelled task carries no number, so nothing is shared or copied, and the user has to
        // tap again after the login.
        return AsyncTask<QString>::cancelled();
    }
    const auto request = number->fetchPubIdNumWithToken(UserInfo::sharedInstance().token);
    return showLoadingWhile(this, request).then(this, [](const Ref<UserPubIdNumRequest>& answer) {
        return answer->pubIdNum;
    });
}

void PullNewUserController::shareInvitation() {
    ownNumber().then(this, [this](const QString& pubIdNum) {
        const auto info = make<ShareInfo>();
        info->moduleType = ContentKind::Invitation;
        info->title = info->routeInfo->pageTitle = "好书，和朋友一起读";
        info->summary = Invitation::text(pubIdNum);
        // The number goes into the link as well as into the summary, so either of them names the
        // inviter.
        info->routeInfo->pageURL = WebAddress::ofPage("invitation.html?pubIdNum=" + pubIdNum);
        SharePopupController::shareController().shareWithInfo(info, this);
    });
}

void PullNewUserController::copyInvitation() {
    ownNumber().then(this, [](const QString& pubIdNum) {
        UIPasteboard::setString(Invitation::text(pubIdNum));
        ZQHUD::alertWithMessage("邀请已复制，快去发给好友吧");
    });
}

#include "moc_PullNewUserController.cpp"
