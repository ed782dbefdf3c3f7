/*
 * Checks a typed count before it is passed on. The right button and the field's return key both
 * lead to confirm(), which either shows a message and leaves the pop-up open, or emits confirmed()
 * and closes it.
 */
#include "app/ZQ50UI/Stepper/ProductNumerEditView.h"

#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ProductNumerEditView)

void ProductNumerEditView::awakeFromNib() {
    AlertContentView::awakeFromNib();
    rightButton->removeTarget(this); // which would close it in any case
    rightButton->addTarget(this, &ProductNumerEditView::confirm, UIControl::TouchUpInside);
    stepper->valueField->addTarget(this, &ProductNumerEditView::confirm, UIControl::EditingDidEndOnExit);
}

void ProductNumerEditView::beginTyping() {
    stepper->valueField->becomeFirstResponder();
    stepper->valueField->setSelectedTextRange({0, stepper->valueField->text().size()});
}

void ProductNumerEditView::setModel(const QVariant& model) {
    AlertContentView::setModel(model);
    // A null model leaves the stepper's limits and value as they are.
    if (model.isNull()) return;
    const QVariantMap numbers = model.toMap();
    stepper->maximumValue = numbers["max"].toLongLong();
    stepper->minimumValue = numbers["min"].toLongLong();
    stepper->setValue(numbers["value"].toLongLong());
}

void ProductNumerEditView::confirm() {
    const qint64 count = stepper->typedValue();
    if (count > stepper->maximumValue) return void(ZQHUD::alertWithMessage(TextStepper::tooManyMessage));
    // An empty field, or text that does not start with a number, reads as 0 and ends here.
    if (count <= 0) return void(ZQHUD::alertWithMessage("至少买一件吧~"));
    emit confirmed(count);
    dismiss();
}

#include "moc_ProductNumerEditView.cpp"
