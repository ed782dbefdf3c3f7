#include "app/ZQ50UI/Popup/AlertContentView.h"

#include "platform/core/Classes.h"
#include "platform/core/Tuple.h"

REGISTER_CLASS(AlertContentView)
REGISTER_CLASS(AlertConfirmView)
REGISTER_CLASS(AlertMergeContentView)

Ref<Command> AlertContentView::buttonCommand(const Context& owner,
                                             const std::function<void(Button)>& tapped) {
    return Command::withBlock([owner, tapped](const QVariant& input) {
        if (!owner.gone()) tapped(Button(input.value<Tuple>().second().toUInt()));
    });
}

void AlertContentView::awakeFromNib() {
    UIView::awakeFromNib();
    buildCommand();
}

void AlertContentView::buildCommand() {
    for (const Button which : {LeftButton, RightButton}) {
        const Ref<UIButton>& button = which == LeftButton ? leftButton : rightButton;
        if (!button) continue;
        button->removeTarget(this);
        button->addTarget(
            this, [this, which] { tapped(which); }, UIControl::TouchUpInside);
    }
}

void AlertContentView::tapped(Button button) {
    const Ref<AlertContentView> self(this);
    if (command) command->execute(QVariant::fromValue(Tuple::of(self, unsigned(button))));
    if (button == LeftButton) return dismissControllerWithTitle("left");
    if (!manualDismiss) dismissControllerWithTitle("right");
}

void AlertContentView::dismissControllerWithTitle(const QString& title) {
    if (home) home->dismissPopupControllerAnimated(true, title);
}

void AlertConfirmView::awakeFromNib() {
    AlertContentView::awakeFromNib();
    observe(this, "model", this, [this](const QVariant& texts) {
        if (texts.isValid()) show(texts.toMap());
    });
}

void AlertConfirmView::show(const QVariantMap& texts) {
    titleLabel->setText(texts["title"].toString());
    messageLabel->setText(texts["message"].toString());
    if (texts.contains("messageAttr"))
        messageLabel->setAttributedText(texts["messageAttr"].value<NSAttributedString>());
    leftButton->setTitle(texts["left"].toString());
    rightButton->setTitle(texts["right"].toString());
}

#include "moc_AlertContentView.cpp"
