/*
 * Builds an alert from the parts that were asked for and reports the tap. The constructor makes
 * the labels and the field first, stacks them from top to bottom, and only then adds the buttons,
 * whose layout and usual answer depend on which parts exist. A button's tag is its index in
 * actionItems, and clickAction uses that to decide whether the alert closes and which handler
 * hears of it. The height is set nowhere: it follows from the chain of constraints.
 */
#include "app/ZQ50UI/Input/ZDAlertView.h"

#include "app/ZQ50UI/Input/ZDAlertViewConfig.h"
#include "app/ZQFramework/Category/NSString/WholeCharacters.h"
#include "platform/ui/Look.h"

namespace {
constexpr double alertRowMargin = 15;
constexpr double alertRowGap = 12;

const ZDAlertViewConfig& alertLook() { return ZDAlertViewConfig::globalConfig(); }

Ref<UILabel> makeAlertLabel(const QString& text, double size, const QColor& color,
                            NSTextAlignment alignment) {
    // No text gives a null label, which stack passes over and addButtons reads as a part left out.
    if (text.isEmpty()) return nullptr;
    const auto label = make<UILabel>();
    label->setText(text);
    label->setFont(UIFont::systemFontOfSize(size));
    label->setTextColor(color);
    label->setTextAlignment(alignment);
    label->setNumberOfLines(0);
    return label;
}

Ref<ZQTextField> makeAlertField(const QString& placeholder) {
    const auto field = make<ZQTextField>();
    field->setBackgroundColor(QColor(245, 245, 245));
    field->setCornerRadius(alertLook().cornerRadius);
    // An empty view that indents the text by 10.
    field->setLeftView(make<UIView>(QRectF(0, 0, 10, 10)));
    field->setLeftViewMode(UITextField::Always);
    field->setClearButtonMode(UITextField::WhileEditing);
    field->setPlaceholder(placeholder);
    field->keyboardType = TextInputTraits::NumberPad;
    field->setFont(UIFont::systemFontOfSize(14));
    (field->heightAnchor() == alertLook().inputTextFieldHeight)->setActive(true);
    return field;
}

Ref<UIButton> makeAlertButton(const PopupItem& item, bool isLast) {
    const ZDAlertViewConfig& look = alertLook();
    const auto button = make<UIButton>();
    // Keeps two buttons from being pressed at once.
    button->setExclusiveTouch(true);
    button->setCornerRadius(2);
    button->setBackgroundColor(look.backgroundColor, UIControl::Normal);
    button->setBackgroundColor(look.itemPressedColor, UIControl::Highlighted);
    button->setTitle(item.title);
    button->setTitleColor(item.highlight ? look.itemHighlightColor : look.itemNormalColor);
    button->setBorderWidth(Look::hairline);
    button->setBorderColor(look.splitColor);
    button->setFont(isLast ? UIFont::boldSystemFontOfSize(look.buttonFontSize)
                           : UIFont::systemFontOfSize(look.buttonFontSize));
    (button->heightAnchor() == look.buttonHeight)->setActive(true);
    return button;
}
}

ZDAlertView::ZDAlertView(const QString& title, const QString& detail, const Items& items,
                         const QString& inputPlaceholder, const InputHandler& inputHandler)
    : actionItems(items), inputHandler(inputHandler) {
    const ZDAlertViewConfig& look = alertLook();
    withKeyboard = bool(inputHandler);
    setCornerRadius(look.cornerRadius);
    setBackgroundColor(look.backgroundColor);
    setBorderWidth(Look::hairline);
    setBorderColor(look.splitColor);

    titleLabel = makeAlertLabel(title, look.titleFontSize, look.titleColor, NSTextAlignment::Center);
    if (inputHandler) inputView = makeAlertField(inputPlaceholder);
    detailLabel = makeAlertLabel(detail, look.detailFontSize, look.detailColor, NSTextAlignment::Left);
    // Made even without buttons, as the alert's bottom edge is tied to it.
    buttonView = make<UIView>();
    stack(titleLabel, 18, look.innerMargin);
    stack(inputView, 16, look.innerMargin - 5);
    stack(detailLabel, 12, look.innerMargin);
    stack(buttonView, look.innerMargin, 0);
    NSLayoutConstraint::activate({widthAnchor() == look.width, buttonView->bottomAnchor() == bottomAnchor()});
    addButtons();
    if (!inputView) return;
    inputView->addTarget(this, &ZDAlertView::notifyTextDidChange, UIControl::EditingChanged);
    // The return key acts as a tap on the last button, so an alert with a field needs at least
    // one.
    inputView->addTarget(
        this, [this] { clickAction(buttons.last().get()); }, UIControl::EditingDidEndOnExit);
}

Ref<ZDAlertView> ZDAlertView::withConfirmTitle(const QString& title, const QString& detail) {
    return make<ZDAlertView>(title, detail, Items{{alertLook().defaultTextOK, {}, true}});
}

Ref<ZDAlertView> ZDAlertView::withInputTitle(const QString& title, const QString& detail,
                                             const QString& placeholder, const InputHandler& handler) {
    // The order matters: clickAction treats index 1 as the confirmation.
    const Items items{{alertLook().defaultTextCancel}, {alertLook().defaultTextConfirm, {}, true}};
    return make<ZDAlertView>(title, detail, items, placeholder, handler);
}

// Hangs a part below the one stacked before it, or below the top edge if it is the first. Without
// a title, for example, the field starts 16 below the alert's top. At the default width of 275 a
// margin of 15 leaves a part 245 wide.
void ZDAlertView::stack(const Ref<UIView>& part, double gap, double margin) {
    if (!part) return;
    addSubview(part);
    NSLayoutConstraint::activate({
        part->topAnchor() == (lowestPart ? lowestPart->bottomAnchor() : topAnchor()) + gap,
        part->leftAnchor() == leftAnchor() + margin,
        part->rightAnchor() == rightAnchor() - margin,
    });
    lowestPart = part.get();
}

void ZDAlertView::addButtons() {
    // A transparent colour, the default, means no line.
    const bool hasLine = detailLabel && alertLook().lineViewColor.alpha() > 0;
    if (hasLine) {
        const auto line = make<UIView>(QRectF(0, 0, alertLook().width, Look::hairline));
        line->setBackgroundColor(alertLook().lineViewColor);
        buttonView->addSubview(line);
    }
    for (int index = 0; index < actionItems.size(); index++) {
        const auto button = makeAlertButton(actionItems[index], index + 1 == actionItems.size());
        button->setTag(index);
        button->addTarget(this, &ZDAlertView::clickAction, UIControl::TouchUpInside);
        buttonView->addSubview(button);
        buttons << button;
        // The last button without a handler wins; with a field none is chosen here.
        if (!actionItems[index].handler && !inputView)
            usualAnswer = button.get(); // it only ends the question
    }
    if (buttons.isEmpty()) return;
    // The row loses its 12 above when it directly follows a detail; a line or a missing detail
    // keeps it.
    buttons.size() > 2 ? placeButtonsInColumn()
                       : placeButtonsInRow(detailLabel && !hasLine ? 0 : alertRowGap);
}

// Links the buttons from left to right, 15 apart and 15 from the edges. Two buttons in 275 are
// made equally wide, (275 - 3 * 15) / 2 = 115 each; one alone gets 245.
void ZDAlertView::placeButtonsInRow(double top) {
    LayoutAnchor edge = buttonView->leftAnchor();
    for (const auto& button : std::as_const(buttons)) {
        const Ref<NSLayoutConstraint> left = button->leftAnchor() == edge + alertRowMargin;
        if (!rowLeft) rowLeft = left;
        NSLayoutConstraint::activate({left, button->topAnchor() == buttonView->topAnchor() + top,
                                      button->bottomAnchor() == buttonView->bottomAnchor() - alertRowGap});
        edge = button->rightAnchor();
    }
    rowRight = edge == buttonView->rightAnchor() - alertRowMargin;
    rowRight->setActive(true);
    if (buttons.size() == 2) (buttons[1]->widthAnchor() == buttons[0]->widthAnchor())->setActive(true);
}

// Neighbours share their border.
void ZDAlertView::placeButtonsInColumn() {
    // Each button starts a hairline above the end of the previous one, and the first and last
    // reach a hairline beyond the container. With a hairline h, three buttons of 33 make it 99 -
    // 4h high.
    LayoutAnchor edge = buttonView->topAnchor();
    for (const auto& button : std::as_const(buttons)) {
        NSLayoutConstraint::activate({button->topAnchor() == edge - Look::hairline,
                                      button->leftAnchor() == buttonView->leftAnchor(),
                                      button->rightAnchor() == buttonView->rightAnchor()});
        edge = button->bottomAnchor();
    }
    (edge == buttonView->bottomAnchor() + Look::hairline)->setActive(true);
}

void ZDAlertView::clickAction(UIButton* button) {
    const int index = button->tag();
    const PopupItem& item = actionItems[index];
    if (item.disabled) return;
    // Index 1 is the confirmation: it leaves the alert open for an empty text or without
    // isRightBtnAutoHidden, but the input handler is still called, so it may get an empty text.
    // Index 0 closes the alert and goes to its own handler, if it has one.
    const bool staysOpen = inputView && index == 1 && (inputView->text().isEmpty() || !isRightBtnAutoHidden);
    if (!staysOpen) hide();
    if (inputHandler && index > 0) return inputHandler(inputView->text(), false);
    if (item.handler) item.handler(index);
}

void ZDAlertView::notifyTextDidChange() {
    if (maxLength == 0) return;
    // Text being composed is not cut yet, so the handler may hear one that is longer than
    // maxLength.
    if (!inputView->markedTextRange() && inputView->text().size() > maxLength)
        inputView->setText(cutToWholeCharacters(inputView->text(), maxLength));
    inputHandler(inputView->text(), true);
}

void ZDAlertView::setInputText(const QString& text) {
    if (inputView) inputView->setText(text);
}

void ZDAlertView::setDetail(const QString& detail) {
    if (detailLabel) detailLabel->setText(detail);
}

void ZDAlertView::setButtonMargin(double margin) {
    // Only a row sets these constraints, so a column stays as it is. The right one counts from the
    // container's right edge, hence the negative constant.
    if (!rowLeft) return;
    rowLeft->setConstant(margin);
    rowRight->setConstant(-margin);
}

void ZDAlertView::showKeyboard() {
    if (inputView) inputView->becomeFirstResponder();
}

void ZDAlertView::hideKeyboard() {
    if (inputView) inputView->resignFirstResponder();
}

#include "moc_ZDAlertView.cpp"
