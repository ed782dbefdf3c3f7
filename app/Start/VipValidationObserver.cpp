/*
 * Asks whether a reminder is due and, if there is an answer, queues a popup with its message or a
 * default text. Both ways end in finishObserver, which hands control back to StartupEventManager;
 * a way out without it would leave the list of events standing.
 */
#include "app/Start/VipValidationObserver.h"

#include "app/Links/UserPages.h"
#include "app/Start/StartupEventManager.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Popup/AskingInTurn.h"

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
    // The popup may be made after this method has returned, so the message is captured by value.
    askInTurn([=, this] {
        return askInPopup(this, "VIP到期", message,
                          {{"继续付费", [] { openVipPurchase("remind"); }}, {"以后再买"}});
    });
    finishObserver(); // the daily sign-in doesn't wait for an answer
}

void VipValidationObserver::finishObserver() { StartupEventManager::sharedInstance().finishCurrentEvent(); }

#include "moc_VipValidationObserver.cpp"
