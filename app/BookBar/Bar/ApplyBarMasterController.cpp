/*
 * Takes a written application for the post of bar master and sends it through the draft. The draft
 * is keyed by barID and bound to the text view, so barID must be set before buildUI runs.
 */
#include "app/BookBar/Bar/ApplyBarMasterController.h"

#include "app/Common/UserInfo.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(ApplyBarMasterController)

void ApplyBarMasterController::buildUI() {
    ZQViewController::buildUI();
    if (const auto person = UserInfo::sharedInstance().personalInfo)
        userName->setText("  " + person->nickNameAll);
    // Both ends count as valid: 10 and 100 enable the button, 9 and 101 disable it. size() counts
    // UTF-16 units, so an emoji may count as two.
    connect(textView.get(), &UITextView::textChanged, this, [this] {
        const qsizetype length = textView->text().size();
        submitButton->setEnabled(length >= 10 && length <= 100);
    });
    draft = Draft::of("masterApplication " + barID);
    draft->bind(*textView);
    textView->becomeFirstResponder();
}

void ApplyBarMasterController::submitApplyMessage() {
    // sucessNo stays 0 until an application is accepted, so presses after that send nothing more.
    if (barID.isNull() || applyBusiness->sucessNo()) return;
    const auto application = draft->send([this] {
        return applyBusiness->joinBarRequestWithActionType(BarMemberAction::ApplyForMaster, barID,
                                                           textView->text());
    });
    keepWhile(this, application).then(this, [this](Nothing) {
        view()->endEditing();
        if (applyBarMasterBlock) applyBarMasterBlock();
        ZQHUD::alertWithMessage("提交成功，正在审核");
        // Within these 0.3 seconds another page may have come on top or this one may have gone;
        // without the check the pop would remove the wrong page.
        mainQueueAfter(0.3, this, [this] {
            UINavigationController* stack = navigationController();
            if (stack && stack->topViewController() == this) stack->popViewController(true);
        });
    });
}

#include "moc_ApplyBarMasterController.cpp"
