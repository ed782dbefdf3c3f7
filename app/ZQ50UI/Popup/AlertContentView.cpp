/*
 * Links two buttons to the answers of the same index, 0 at the left and 1 at the right, and closes
 * the pop-up through home after a tap. The buttons must be loaded before setAnswers() is given
 * titles for them.
 */
#include "app/ZQ50UI/Popup/AlertContentView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(AlertContentView)
REGISTER_CLASS(AlertConfirmView)

void AlertContentView::awakeFromNib() {
    UIView::awakeFromNib();
    for (const int which : {0, 1}) {
        const Ref<UIButton>& button = which == 0 ? leftButton : rightButton;
        if (!button) continue;
        button->addTarget(
            this, [this, which] { tapped(which); }, UIControl::TouchUpInside);
    }
}

void AlertContentView::setAnswers(const Context& owner, const Answers& answers) {
    this->owner = owner;
    this->answers = answers;
    if (const QString title = answers.value(0).title; !title.isEmpty()) leftButton->setTitle(title);
    if (const QString title = answers.value(1).title; !title.isEmpty()) rightButton->setTitle(title);
    // Colours are swapped only for a deed at the left beside a plain answer: "Delete" with an
    // action, then "Cancel" without one.
    if (answers.size() < 2 || !answers[0].action || answers[1].action) return;
    const QColor colorOfDeeds = rightButton->titleColor(); // which stands at the left here
    rightButton->setTitleColor(leftButton->titleColor());
    leftButton->setTitleColor(colorOfDeeds);
}

UIButton* AlertContentView::cautiousButton() const {
    // An answer missing from the list counts as one without an action; the left button is
    // preferred.
    if (leftButton && !answers.value(0).action) return leftButton.get();
    return rightButton && !answers.value(1).action ? rightButton.get() : nullptr;
}

void AlertContentView::tapped(int button) {
    answers.value(button).giveFor(owner);
    if (button == 0 || !manualDismiss) dismiss();
}

void AlertContentView::dismiss() {
    if (home) home->dismissPopupControllerAnimated(true);
}

#include "moc_AlertContentView.cpp"
