#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UITextField.h"

// How much gift-card money an order uses. Its model is a GetZqMoneyListRequest.
class DiscountMethodCodeCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UITextField>, amountField)
    FIELD(Ref<UIButton>, actionButton)
public:
    enum Event { Use, Withdraw };

    double amount() const { return amountField->text().toDouble(); }
    void setModel(const QVariant& model) override;

private:
    Q_SLOT void checkAmount();
    Q_SLOT void act();
};
