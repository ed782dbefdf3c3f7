#pragma once

#include "app/Cart/Cells/CheckedCartCell.h"
#include "app/ZQ50UI/Stepper/TextStepper.h"

// A product of the paper cart, or the gift below it. Its model is a PaperBookCartCellViewModel.
class PaperBookCartCell : public CheckedCartCell {
    Q_OBJECT
    FIELD(Ref<TextStepper>, stepperControl)
public:
    enum { Increased = 1, Decreased = 2 }; // the sender is the stepper

    void awakeFromNib() override;
    void setModel(const QVariant& model) override;
};

// A gift that can be chosen: its mark always shows.
class PbookCartExchangeCell : public CheckedCartCell {
    Q_OBJECT
};

// Invites to choose a gift. Its model is an ExchangeGiftHeaderCellViewModel.
class ExchangeHeaderCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, promptLabel)
public:
    void awakeFromNib() override;
};
