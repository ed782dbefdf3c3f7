/*
 * Shows a question as an alert, a centred pop-up or a sheet, and gives the chosen answer on behalf
 * of its owner. Alerts report through an AnswerTaker, pop-ups through the buttons of their
 * content, sheets through a handler in each button. The pop-ups differ in their usual answer:
 * askInPopup() takes the one that merely ends the question, offerInPopup() one that acts.
 */
#include "app/ZQ50UI/Popup/Asking.h"

#include "app/ZQ50UI/Popup/Offering.h"
#include "app/ZQFramework/Category/NSAttributedString/NSTextAttributes.h"

namespace {
class AnswerTaker : public Object, public UIAlertViewDelegate {
public:
    AnswerTaker(const Context& owner, const Answers& answers) : owner(owner), answers(answers) {}

    // The button's number serves as index into the answers, so the alert's buttons must be added
    // in the order of the list.
    void alertViewDidDismiss(UIAlertView*, int button) override { answers[button].giveFor(owner); }

private:
    const Context owner;
    const Answers answers;
};

NSAttributedString sheetText(const QString& text, double size, const QColor& color) {
    return NSAttributedString(text, NSTextAttributes::builder()
                                        .fontWithName("FZLTHK--GBK1-0", size)
                                        .textColor(color)
                                        .paragraphStyle({.alignment = NSTextAlignment::Center})
                                        .attributes);
}

Ref<AlertPopupController> presentPopup(const Ref<AlertContentView>& content, UIButton* usualAnswer) {
    const auto popup = make<AlertPopupController>(content);
    popup->usualAnswer = usualAnswer;
    popup->presentPopupControllerAnimated(true);
    return popup;
}
}

Ref<UIAlertView> askInAlert(const Context& owner, const QString& title, const QString& message,
                            const Answers& answers, const Ref<UIView>& below) {
    constexpr double gapAbove = 10, gapBelow = 16;
    const auto taker = make<AnswerTaker>(owner, answers);
    // Needs at least one answer: the first title goes to the constructor, and sliced(1) adds the
    // others behind it.
    const auto alert = make<UIAlertView>(title, message, taker, answers.first().title);
    for (const Answer& answer : answers.sliced(1))
        alert->addButton(answer.title);
    // Ties the taker's life to the alert's, since the local reference ends with this function,
    // long before anybody answers.
    alert->attach("answers", QVariant::fromValue(Ref<Object>(taker)));
    if (below) {
        alert->contentView()->addSubview(below);
        alert->extraHeight = gapAbove + below->height();
    }
    alert->show();
    // Waits for show(), because it goes by the height that the content has then: in one of 200, a
    // view 40 high lands at y = 144, which leaves 16 below it.
    if (below) below->setY(alert->contentView()->height() - below->height() - gapBelow);
    return alert;
}

void withdraw(UIAlertView* question) {
    if (!question) return;
    // Taken away first, so that the dismissal with the cancel button's index does not reach the
    // taker and give that answer.
    question->delegate = nullptr;
    question->dismissWithClickedButtonIndex(question->cancelButtonIndex(), false);
}

Ref<AlertConfirmView> plainQuestion(const QString& title) {
    const auto content = UINib::view<AlertConfirmView>("AlertConfirmView");
    content->titleLabel->setText(title);
    return content;
}

Ref<AlertPopupController> askInPopup(const Context& owner, const QString& title, const QString& message,
                                     const Answers& answers) {
    const auto content = plainQuestion(title);
    content->messageLabel->setText(message);
    return askInPopup(owner, content, answers);
}

Ref<AlertPopupController> askInPopup(const Context& owner, const QString& title,
                                     const NSAttributedString& message, const Answers& answers) {
    const auto content = plainQuestion(title);
    content->messageLabel->setAttributedText(message);
    return askInPopup(owner, content, answers);
}

Ref<AlertPopupController> askInPopup(const Context& owner, const Ref<AlertContentView>& content,
                                     const Answers& answers) {
    // Has to come before cautiousButton(), which judges the buttons by the answers stored here.
    content->setAnswers(owner, answers);
    return presentPopup(content, content->cautiousButton());
}

Ref<AlertPopupController> offerInPopup(const Context& owner, const Ref<AlertContentView>& content,
                                       const Answers& answers) {
    content->setAnswers(owner, answers);
    // An action at the left wins over one at the right. When neither answer has one, the usual
    // answer is null.
    UIButton* right = answers.value(1).action ? content->rightButton.get() : nullptr;
    return presentPopup(content, answers.value(0).action ? content->leftButton.get() : right);
}

Ref<PopupController> askOnSheet(const Context& owner, const QString& title, const Answers& answers) {
    PopupController::Buttons buttons;
    for (const Answer& answer : answers) {
        buttons << PopupButtonItem::defaultButtonItem(sheetText(answer.title, 16, {51, 51, 51}), Qt::white);
        // The handler holds copies of owner and answer, as the tap comes after this function has
        // returned.
        buttons.last()->selectionHandler = [owner, answer](PopupButtonItem*) { answer.giveFor(owner); };
        // For "Delete" with an action and "Cancel" without, Cancel becomes the usual one.
        buttons.last()->isUsual = !answer.action;
    }
    const auto sheet =
        make<PopupController>(sheetText(title, 12, {102, 102, 102}), QList<Ref<UIView>>(), buttons);
    sheet->presentPopupControllerAnimated(true);
    return sheet;
}
