#pragma once

#include "app/ZQ50UI/Popup/AlertContentView.h"
#include "app/ZQ50UI/Stepper/TextStepper.h"

// The pop-up in which a count is typed. Its model is a map with "max", "min" and "value".
class ProductNumerEditView : public AlertContentView {
    Q_OBJECT
    FIELD(Ref<TextStepper>, stepper)
public:
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;
    void beginTyping(); // in place of the count that stands there
    Q_SIGNAL void confirmed(qint64 count);

private:
    void confirm();
};
