#pragma once

#include "app/ZQ50UI/Bind/UIViewBind.h"
#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/core/Signal.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UITextField.h"

// A count between a minus and a plus; a tap on it asks for a number. ValueChanged is sent once the user has
// left it alone for half a second. Bound with content="{max}{min}{count}".
class TextStepper : public ZQXibControl, public UIBindable {
    Q_OBJECT
    OBSERVED(qint64, value, setValue) // only the buttons and typing keep to the limits
    FIELD(qint64, minimumValue)
    FIELD(qint64, maximumValue)
    FIELD(qint64, stepValue)
    OBSERVED(bool, editMode, setEditMode) // larger, and the number can be typed
    FIELD(Ref<UILabel>, valueLabel)
    FIELD(Ref<UITextField>, valueField)
    FIELD(Ref<UIButton>, increaseButton)
    FIELD(Ref<UIButton>, decreaseButton)
    FIELD(Ref<UIImageView>, valueBackgroundImageView)
public:
    static inline const QString tooManyMessage = "仓库的里面那么多货~";

    TextStepper() : TextStepper(QRectF()) {}
    explicit TextStepper(const QRectF& frame);

    Q_SLOT void increase();
    Q_SLOT void decrease();
    void notifyValueChanged();
    void sendScheduledEvent();        // if there is one, without waiting any longer
    Signal<qint64> newValueChannel(); // the value at each ValueChanged

    qint64 typedValue() const;

    void setDefaultPropertyValue(const UIBProperty& property) override;
    QSizeF intrinsicContentSize() const override;

private:
    void setupUI();
    void showValue();
    void keepTypedTextInLimits();
    void askForNumber();

    Subscription scheduledEvent;
    bool isEventScheduled = false;
};
