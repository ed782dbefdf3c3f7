#include "app/UserCenter/Wallet/Invite/PullNewUserController.h"

#include "app/Common/UserInfo.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/ui/text/UIPasteboard.h"

REGISTER_CLASS(PullNewUserController)

void PullNewUserController::buildData() {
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
            if (!texts) return;
            inviterLabel->setText(texts->inviter.remove('\r'));
            ruleLabel->setText(texts->ruleDescription.remove('\r'));
        });
}

void PullNewUserController::invite() {
    if (!UserInfo::isUserLogin())
        return ZQRoute::route().pushViewWithURL("sb://UserCenter/ZQLoginController");
    alertOnFailure(showLoadingWhile(this, number->fetchPubIdNumWithToken(UserInfo::sharedInstance().token)))
        .then(this, [](const Ref<UserPubIdNumRequest>& answer) {
            UIPasteboard::setString(Invitation::text(answer->pubIdNum));
            ZQHUD::alertWithMessage("邀请已复制，快去发给好友吧");
        });
}

#include "moc_PullNewUserController.cpp"
