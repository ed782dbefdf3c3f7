/*
 * Keeps a count that is changed by two buttons or in a pop-up, and reports it with a delay. Each
 * such change sets the value and calls notifyValueChanged(), which starts the wait afresh, so a
 * run of quick taps sends one ValueChanged with the last value. Setting the value redraws label
 * and field through valueChanged. Typing in the field only corrects the text there; typedValue()
 * reads it, and value() stays as it was.
 */
#include "app/ZQ50UI/Stepper/TextStepper.h"

#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Stepper/ProductNumerEditView.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Tuple.h"

#include <QRegularExpression>

REGISTER_CLASS(TextStepper)

namespace {
constexpr double quietTime = 0.5;

// Reads the number at the start and ignores the rest: "12abc" gives 12, "-2.5kg" gives -2.5, and
// "abc" or an empty text gives 0.
double leadingNumber(const QString& text) {
    static const QRegularExpression number(R"(^\s*[-+]?[0-9]*\.?[0-9]+)");
    return number.match(text).captured().toDouble();
}
}

TextStepper::TextStepper(const QRectF& frame) : ZQXibControl(frame) {
    loadView();
    stepValue = 1;
    maximumValue = 100;
    setupUI();
    // Drawn by hand once, since no change of the value has been signalled yet.
    showValue();
    connect(this, &TextStepper::valueChanged, this, &TextStepper::showValue);
    connect(this, &TextStepper::editModeChanged, this, &TextStepper::setupUI);
    tapGestureSignal(valueLabel.get()).subscribe(this, [this](auto) { askForNumber(); });
    NotificationCenter::shared().addObserver(
        this, UITextFieldTextDidChangeNotification, [this](const Notification&) { keepTypedTextInLimits(); },
        valueField.get());
}

void TextStepper::setupUI() {
    const auto image = [this](const QString& part) {
        return UIImage::imageNamed(part + (editMode() ? "-70h" : "-50h"));
    };
    increaseButton->setImage(image("add"), Normal);
    increaseButton->setImage(image("add-hilite"), Highlighted);
    decreaseButton->setImage(image("reduce"), Normal);
    decreaseButton->setImage(image("reduce-hilite"), Highlighted);
    valueBackgroundImageView->setImage(image("number"));
    valueLabel->setHidden(editMode());
    valueField->setHidden(!editMode());
    // The two modes use images of different names, and the control's size is worked out from them.
    invalidateIntrinsicContentSize();
}

QSizeF TextStepper::intrinsicContentSize() const {
    if (!increaseButton) return ZQXibControl::intrinsicContentSize();
    const QSizeF button = increaseButton->image().size(), number = valueBackgroundImageView->image().size();
    return {2 * button.width() + number.width(), std::max(button.height(), number.height())};
}

void TextStepper::showValue() {
    valueLabel->setText(QString::number(value()));
    valueField->setText(QString::number(value()));
}

void TextStepper::increase() {
    // A step that would pass the limit is refused, not shortened: at 98 with a step of 3 and a
    // maximum of 100 the value stays 98. decrease() treats the minimum alike.
    if (value() + stepValue > maximumValue) return void(ZQHUD::alertWithMessage(tooManyMessage));
    setValue(value() + stepValue);
    notifyValueChanged();
}

void TextStepper::decrease() {
    if (value() < minimumValue + stepValue) return void(ZQHUD::alertWithMessage("数量不可以再减少了"));
    setValue(value() - stepValue);
    notifyValueChanged();
}

void TextStepper::notifyValueChanged() {
    scheduledEvent.cancel();
    isEventScheduled = true;
    scheduledEvent = mainQueueAfter(quietTime, this, [this] { sendScheduledEvent(); });
}

void TextStepper::sendScheduledEvent() {
    // The flag is cleared before sending. After an early call the timer still runs out but finds
    // nothing to send, and a receiver that changes the value again can schedule a new event.
    if (std::exchange(isEventScheduled, false)) sendActions(ValueChanged);
}

Signal<qint64> TextStepper::newValueChannel() {
    // Each subscriber gets its own connection, which its Subscription cuts. The weak pointer lets
    // the channel outlive the stepper; subscribing then yields an empty Subscription.
    return Signal<qint64>([stepper = QPointer(this)](const Receiver<qint64>& receiver) {
        if (!stepper) return Subscription();
        const auto link = connect(stepper, &UIControl::sent, [=](UIControl*, int event) {
            if (event == ValueChanged) receiver.next(stepper->value());
        });
        return Subscription([link] { disconnect(link); });
    });
}

qint64 TextStepper::typedValue() const { return qint64(leadingNumber(valueField->text())); }

void TextStepper::keepTypedTextInLimits() {
    // Left empty, so that the user can clear the field and type anew.
    if (valueField->text().isEmpty()) return;
    const double typed = leadingNumber(valueField->text());
    // With limits 1 and 100, "250" becomes 100, "0" becomes 1 and "12.5" becomes 12. The
    // comparison comes before the conversion, so a very long number is cut to the maximum and does
    // not overflow.
    const qint64 kept = typed > maximumValue   ? maximumValue
                        : typed < minimumValue ? minimumValue
                                               : qint64(typed);
    if (valueField->text() != QString::number(kept)) valueField->setText(QString::number(kept));
}

void TextStepper::askForNumber() {
    const auto content = UINib::view<ProductNumerEditView>("ProductNumerEditView");
    content->setModel(QVariantMap{{"max", maximumValue}, {"min", minimumValue}, {"value", value()}});
    connect(content.get(), &ProductNumerEditView::confirmed, this, [this](qint64 count) {
        // The count is not checked here; confirm() in the pop-up has already held it against the
        // maximum.
        setValue(count);
        notifyValueChanged();
    });
    askInPopup(this, content);
    content->beginTyping();
}

void TextStepper::setDefaultPropertyValue(const UIBProperty& property) {
    // The placeholders may come in any order, because setting the value does not look at the
    // limits. No ValueChanged is scheduled, as this is not the user's doing.
    for (const UIBPlaceHolder& placeholder : property.placeholders) {
        const qint64 number = placeholder.value.toLongLong();
        if (placeholder.keypath == "max") maximumValue = number;
        if (placeholder.keypath == "min") minimumValue = number;
        if (placeholder.keypath == "count") setValue(number);
    }
}

#include "moc_TextStepper.cpp"
