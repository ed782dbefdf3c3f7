#pragma once

#include "app/ZQ50UI/Popup/AlertContentView.h"
#include "app/ZQ50UI/Stepper/TextStepper.h"

// The alert in which a count is typed. Its model is a map with "max", "min" and "value". A count that is
// confirmed comes as the tuple's third value, and the command closes the alert.
class ProductNumerEditView : public AlertContentView {
    Q_OBJECT
    FIELD(Ref<TextStepper>, stepper)
public:
    static constexpr int position = 6;

    void buildCommand() override;
    void setModel(const QVariant& model) override;

private:
    void confirm();
};
