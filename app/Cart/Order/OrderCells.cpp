/*
 * Shows or hides parts of the order page's rows according to their model, and reports taps as
 * numbered events. Each setModel calls the base class first, because has() reads the model kept
 * there.
 */
#include "app/Cart/Order/OrderCells.h"

#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(OrderAddressCell)
REGISTER_CLASS(DeliverMethodCell)
REGISTER_CLASS(InvoiceCell)
REGISTER_CLASS(OrderItemsCell)
REGISTER_CLASS(CreditsCell)
REGISTER_CLASS(CheckoutButtonsCell)

void OrderChoiceCell::showChoice(bool isMade) {
    choiceView->setHidden(!isMade);
    promptLabel->setHidden(isMade);
}

bool OrderChoiceCell::has(const QString& value) const {
    // A missing value becomes an empty string and counts as absent, but a number 0 becomes "0" and
    // counts as present.
    return !valueAtPath(model(), value).toString().isEmpty();
}

void OrderAddressCell::setModel(const QVariant& model) {
    OrderChoiceCell::setModel(model);
    showChoice(has("name") || has("phoneNumber") || has("address"));
}

void DeliverMethodCell::setModel(const QVariant& model) {
    OrderChoiceCell::setModel(model);
    // Both halves are needed; the prompt asks for delivery first, then for payment.
    showChoice(has("deliverMethod") && has("payMethod"));
    promptLabel->setText(has("deliverMethod") ? "请选择付款方式" : "请选择配送方式");
}

void InvoiceCell::setModel(const QVariant& model) {
    OrderChoiceCell::setModel(model);
    showChoice(has("title") && has("content"));
}

void OrderItemsCell::awakeFromNib() {
    ZQ50BindableTableViewCell::awakeFromNib();
    for (int index = 0; index < coverViews.size(); ++index)
        tapGestureSignal(coverViews[index].get()).subscribe(this, [this, index](UITapGestureRecognizer*) {
            notifyEvent(index, coverViews[index]);
        });
}

void OrderItemsCell::setModel(const QVariant& model) {
    ZQ50BindableTableViewCell::setModel(model);
    const qint64 count = valueAtPath(model, "count").toLongLong();
    // Set both ways, as a cell may be reused: with four covers and a count of 2, covers 0 and 1
    // show.
    for (int index = 0; index < coverViews.size(); ++index)
        coverViews[index]->setHidden(index >= count);
    if (moreLabel) moreLabel->setHidden(count <= coverViews.size());
}

void CreditsCell::switched() {
    // The model still holds the state before the tap, so the event asks for its opposite.
    notifyEvent(valueAtPath(model(), "useCredits").toBool() ? CancelUse : Use, switchControl);
}

void CheckoutButtonsCell::awakeFromNib() {
    ZQ50BindableTableViewCell::awakeFromNib();
    for (int index = 0; index < buttons.size(); ++index)
        buttons[index]->addTarget(
            this, [this, index] { notifyEvent(index, buttons[index]); }, UIControl::TouchUpInside);
}

#include "moc_OrderCells.cpp"
