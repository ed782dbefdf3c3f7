#include "app/BookStore/Detail/Cells/BookCountCell.h"

#include "app/BookStore/Detail/Cells/StockViewModel.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(BookCountCell)

void BookCountCell::awakeFromNib() {
    ZQ50BindableTableViewCell::awakeFromNib();
    stepper->newValueChannel().subscribe(this, [this](qint64 value) {
        notifyEvent(value > std::exchange(previousValue, value) ? Raised : Lowered, stepper);
    });
    // The event comes half a second later; a quick tap on the cart must find the count that is shown.
    connect(stepper.get(), &TextStepper::valueChanged, this, [this] {
        if (const auto stock = refIn<StockViewModel>(model())) stock->count = stepper->value();
    });
}

void BookCountCell::setModel(const QVariant& model) {
    ZQ50BindableTableViewCell::setModel(model);
    const auto stock = refIn<StockViewModel>(model);
    if (!stock) return;
    stockOutLabel->setHidden(stock->max() > 0);
    stepper->setHidden(stock->max() <= 0);
    updateWithModel(stepper.get(), model);
}

#include "moc_BookCountCell.cpp"
