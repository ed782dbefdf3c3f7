#include "app/ZQ50UI/Stepper/ProductNumerEditView.h"

#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"
#include "platform/core/Tuple.h"

REGISTER_CLASS(ProductNumerEditView)

void ProductNumerEditView::buildCommand() {
    AlertContentView::buildCommand();
    manualDismiss = true;
    rightButton->removeTarget(this);
    rightButton->addTarget(this, &ProductNumerEditView::confirm, UIControl::TouchUpInside);
}

void ProductNumerEditView::setModel(const QVariant& model) {
    AlertContentView::setModel(model);
    if (model.isNull()) return;
    const QVariantMap numbers = model.toMap();
    stepper->maximumValue = numbers["max"].toLongLong();
    stepper->minimumValue = numbers["min"].toLongLong();
    stepper->setValue(numbers["value"].toLongLong());
}

void ProductNumerEditView::confirm() {
    const qint64 count = stepper->typedValue();
    if (count > stepper->maximumValue) return void(ZQHUD::alertWithMessage(TextStepper::tooManyMessage));
    if (count <= 0) return void(ZQHUD::alertWithMessage("至少买一件吧~"));
    const Ref<ProductNumerEditView> self(this);
    if (command) command->execute(QVariant::fromValue(Tuple::of(self, unsigned(RightButton), count)));
    if (!manualDismiss) dismissControllerWithTitle("right");
}

#include "moc_ProductNumerEditView.cpp"
