#pragma once

#include "app/ZQ50UI/Input/TextValidation.h"
#include "platform/ui/UITextField.h"

// A field of a form, with the rules of TextValidation. Its warning goes around the view that it lies in. It
// is its own delegate: screens listen to validateSignal().
class ZQValidationTextField : public UITextField, public TextValidation, public UITextFieldDelegate {
    Q_OBJECT
    TEXT_VALIDATION_PROPERTIES
public:
    ZQValidationTextField() : ZQValidationTextField(QRectF()) {}
    explicit ZQValidationTextField(const QRectF& frame);

    virtual void configUI() {} // for subclasses, once the layout file is read

    void awakeFromNib() override;
    bool textFieldShouldChangeCharacters(UITextField*, NSRange, const QString& replacement) override;

protected:
    UIView* defaultWarningView() override { return superview(); }
};
