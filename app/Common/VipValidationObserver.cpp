/*
 * Runs an asynchronous check and, if it yields an answer, shows a reminder to renew. Each path has
 * to reach finishObserver, which ends the current start event: directly without an answer,
 * otherwise when the alert is dismissed.
 */
#include "app/Common/VipValidationObserver.h"

#include "app/Common/StartupEventManager.h"
#include "app/ZQFramework/Route/ZQRoute.h"

void VipValidationObserver::showVipRemindDialogIfNeeded() {
    checkBusiness->checkWetherShowVipDialog().continueWith(
        this, [this](const AsyncTask<Ref<CheckVipValidationRequest>>& task) {
            const auto answer = task.result();
            if (!answer) return finishObserver();
            showVipValidationDialogWithMessage(answer->popupMessage.isEmpty()
                                                   ? "您的7天VIP体验已到期，续费享受无限畅读带来的乐趣吧！"
                                                   : answer->popupMessage);
        });
}

void VipValidationObserver::showVipValidationDialogWithMessage(const QString& message) {
    make<UIAlertView>("VIP到期", message, this, "继续付费", QStringList{"以后再买"})->show();
}

void VipValidationObserver::alertViewClickedButton(UIAlertView*, int index) {
    // Index 0 opens the purchase page. The start event isn't finished here, because the dismissal
    // that follows does it for either button.
    if (index == 0) ZQRoute::route().pushViewWithURL("sb://MyBook/BuyVipController", {{"referer", "remind"}});
}

void VipValidationObserver::finishObserver() { StartupEventManager::sharedInstance().finishCurrentEvent(); }

#include "moc_VipValidationObserver.cpp"
