/*
 * Lets the user write feedback, counts its length and sends it through a draft bound to the text
 * view. Sending trims the text, shows a loading state while the request runs, then thanks the user
 * and closes the page.
 */
#include "app/UserCenter/Settings/ZQFeedbackViewController.h"

#include "app/ZQ50API/People/Profile.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(ZQFeedbackViewController)

void ZQFeedbackViewController::buildUI() {
    ZQViewController::buildUI();
    connect(textView.get(), &UITextView::textChanged, this, &ZQFeedbackViewController::showCount);
    draft->bind(*textView);
    // Called once by hand so that the label is filled before the first edit.
    showCount();
    textView->becomeFirstResponder();
}

void ZQFeedbackViewController::showCount() {
    // Counts the raw text, while send() trims it: two spaces, \"ok\" and one more space count as
    // 5, but 2 characters are sent.
    countLabel->setText(QString("%1/%2").arg(textView->text().size()).arg(textView->maxInputLength));
}

void ZQFeedbackViewController::send() {
    const QString text = textView->text().trimmed();
    if (text.isEmpty()) return void(ZQHUD::alertWithMessage("请先写下你的意见"));
    view()->endEditing(true);
    const auto sending = draft->send([&] { return ZQ50API::sendFeedback(text, draft->requestId({text})); });
    keepWhile(this, showLoadingWhile(this, sending)).then(this, [this](const auto&) {
        ZQHUD::alertWithMessage("已收到，感谢你的反馈");
        UINavigationController* stack = navigationController();
        // The user may have left or opened another page meanwhile; popping then would close the
        // wrong one.
        if (stack && stack->topViewController() == this) stack->popViewController(true);
    });
}

#include "moc_ZQFeedbackViewController.cpp"
