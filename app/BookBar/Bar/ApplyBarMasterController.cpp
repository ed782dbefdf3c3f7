#include "app/BookBar/Bar/ApplyBarMasterController.h"

#include "app/Common/Owner.h"
#include "app/Common/UserInfo.h"
#include "app/ZQ50UI/Input/TextDraft.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(ApplyBarMasterController)

namespace {
QString draftKeyFor(const QString& barId) { return Owner::key("masterApplication " + barId); }
}

void ApplyBarMasterController::buildUI() {
    ZQViewController::buildUI();
    if (const auto person = UserInfo::sharedInstance().personalInfo)
        userName->setText("  " + person->nickNameAll);
    connect(textView.get(), &UITextView::textChanged, this, [this] {
        const qsizetype length = textView->text().size();
        submitButton->setEnabled(length >= 10 && length <= 100);
    });
    textView->setText(TextDraft::load(draftKeyFor(barID)));
    TextDraft::whenTextMayBeLost(*this, [this] { keepDraft(); });
    textView->becomeFirstResponder();
}

void ApplyBarMasterController::viewWillDisappear(bool animated) {
    ZQViewController::viewWillDisappear(animated);
    keepDraft();
}

void ApplyBarMasterController::keepDraft() {
    TextDraft::keep(draftKeyFor(barID), textView->text(), lastSending);
}

void ApplyBarMasterController::submitApplyMessage() {
    if (barID.isNull() || applyBusiness->sucessNo()) return;
    const AsyncTask<> application =
        applyBusiness->joinBarRequestWithActionType(BarMemberAction::ApplyForMaster, barID, textView->text());
    if (application.isCancelled()) return; // one is on its way
    lastSending = application;
    keepWhile(this, application).then(this, [this](Nothing) {
        view()->endEditing();
        textView->setText({});
        if (applyBarMasterBlock) applyBarMasterBlock();
        ZQHUD::alertWithMessage("提交成功，正在审核");
        mainQueueAfter(0.3, this, [this] {
            UINavigationController* stack = navigationController();
            if (stack && stack->topViewController() == this) stack->popViewController(true);
        });
    });
}

#include "moc_ApplyBarMasterController.cpp"
