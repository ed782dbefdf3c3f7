#pragma once

#include "app/ZQ50UI/Stepper/TextStepper.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"

// How many copies of a paper book. Its model is a StockViewModel.
class BookCountCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, stockOutLabel)
    FIELD(Ref<TextStepper>, stepper)
public:
    enum Event { Raised, Lowered };

    void awakeFromNib() override;
    void setModel(const QVariant& model) override;

private:
    qint64 previousValue = 1;
};
