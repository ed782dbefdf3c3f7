#include "app/Start/VipValidationObserver.h"

#include "app/Links/UserPages.h"
#include "app/Start/StartupEventManager.h"
#include "app/ZQ50UI/Popup/AlertPopupController.h"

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
    const QVariantMap texts{
        {"title", "VIP到期"}, {"message", message}, {"left", "继续付费"}, {"right", "以后再买"}};
    const auto tapped = AlertContentView::buttonCommand(this, [](AlertContentView::Button button) {
        if (button == AlertContentView::LeftButton) openVipPurchase("remind");
    });
    const auto closed = Command::withBlock([self = QPointer(this)](const QVariant&) {
        if (self) self->finishObserver();
    });
    AlertPopupController::showView(AlertPopupController::confirmView, texts, tapped, closed);
}

void VipValidationObserver::finishObserver() { StartupEventManager::sharedInstance().finishCurrentEvent(); }

#include "moc_VipValidationObserver.cpp"
