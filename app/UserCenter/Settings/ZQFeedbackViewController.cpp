#include "app/UserCenter/Settings/ZQFeedbackViewController.h"

#include "app/Common/Owner.h"
#include "app/ZQ50API/People/Profile.h"
#include "app/ZQ50UI/Input/TextDraft.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(ZQFeedbackViewController)

namespace {
QString feedbackDraftKey() { return Owner::key("feedbackDraft"); }
}

void ZQFeedbackViewController::buildUI() {
    ZQViewController::buildUI();
    textView->textViewEditingChangedBlock = [this](ZQEXTextView*, const QString&) { showCount(); };
    textView->setText(TextDraft::load(feedbackDraftKey()));
    TextDraft::whenTextMayBeLost(*this, [this] { keepDraft(); });
    showCount();
    textView->becomeFirstResponder();
}

void ZQFeedbackViewController::viewWillDisappear(bool animated) {
    ZQViewController::viewWillDisappear(animated);
    keepDraft();
}

void ZQFeedbackViewController::keepDraft() {
    TextDraft::keep(feedbackDraftKey(), textView->text(), lastSending);
}

void ZQFeedbackViewController::showCount() {
    countLabel->setText(QString("%1/%2").arg(textView->text().size()).arg(textView->maxInputLength));
}

void ZQFeedbackViewController::send() {
    const QString text = textView->text().trimmed();
    if (text.isEmpty()) return void(ZQHUD::alertWithMessage("请先写下你的意见"));
    view()->endEditing(true);
    const auto sending =
        keepWhile(this, sendOnce(*this, "feedback", [&] { return ZQ50API::sendFeedback(text); }));
    if (sending.isCancelled()) return;
    lastSending = sending.withoutValue();
    showLoadingWhile(this, sending).then(this, [this](const auto&) {
        ZQHUD::alertWithMessage("已收到，感谢你的反馈");
        textView->setText({});
        UINavigationController* stack = navigationController();
        if (stack && stack->topViewController() == this) stack->popViewController(true);
    });
}

#include "moc_ZQFeedbackViewController.cpp"
