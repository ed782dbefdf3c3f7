/*
 * Shows a money row in one of two states, told apart by whether the model's used sum is above
 * zero. In use, the field is locked and the button withdraws; otherwise the user types an amount
 * and the button applies it. setModel paints the state, checkAmount then decides whether the
 * button works, and act passes the tap on as an event.
 */
#include "app/Cart/OrderOptions/DiscountMethodCodeCell.h"

#include "app/ZQ50API/Order/Discounts.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(DiscountMethodCodeCell)

void DiscountMethodCodeCell::setModel(const QVariant& model) {
    const QColor red(255, 78, 78), grey(195, 195, 195), white(Qt::white);
    ZQ50TableViewCell::setModel(model);
    const auto money = refIn<GetZqMoneyListRequest>(model);
    if (!money) return;
    const bool isInUse = money->used > 0;
    if (isInUse) amountField->setText(QString::number(money->used, 'f', 2));
    amountField->setEnabled(!isInUse);
    amountField->setPlaceholder("可用" + ZQ50Formater::yuanText(money->remainingSumRMB));
    actionButton->setTitle(isInUse ? "取消使用" : "使用");
    actionButton->setTitleColor(isInUse ? red : white);
    actionButton->setBorderColor(red);
    actionButton->setBackgroundColor(isInUse ? white : red, UIControl::Normal);
    actionButton->setBackgroundColor(grey, UIControl::Disabled);
    checkAmount();
}

void DiscountMethodCodeCell::checkAmount() {
    const auto money = refIn<GetZqMoneyListRequest>(model());
    if (!money) return;
    const bool isInUse = money->used > 0;
    // With an orderAmount of 30, a typed 50 becomes "30.00".
    if (!isInUse && amount() > money->orderAmount)
        amountField->setText(QString::number(money->orderAmount, 'f', 2));
    // Below 0.005 an amount rounds to 0.00, and empty text counts as 0, so neither can be sent.
    actionButton->setEnabled(isInUse || (amount() >= 0.005 && amount() <= money->remainingSumRMB));
    actionButton->setBorderWidth(actionButton->isEnabled() ? 0.5 : 0);
}

void DiscountMethodCodeCell::act() {
    if (!actionButton->isEnabled()) return;
    amountField->resignFirstResponder();
    notifyEvent(refIn<GetZqMoneyListRequest>(model())->used > 0 ? Withdraw : Use, actionButton);
}

#include "moc_DiscountMethodCodeCell.cpp"
