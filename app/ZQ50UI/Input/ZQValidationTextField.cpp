/*
 * Connects a text field to the rules in TextValidation, asking them before an edit as its own
 * delegate.
 */
#include "app/ZQ50UI/Input/ZQValidationTextField.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQValidationTextField)

ZQValidationTextField::ZQValidationTextField(const QRectF& frame)
    : UITextField(frame), TextValidation(static_cast<UIView&>(*this)) {
    setDelegate(this);
}

void ZQValidationTextField::awakeFromNib() {
    UITextField::awakeFromNib();
    configUI();
}

bool ZQValidationTextField::textFieldShouldChangeCharacters(UITextField*, NSRange range,
                                                            const QString& replacement) {
    // Replacing 3 of 10 characters keeps 7, and it is those that are held against the limit.
    return allowsChange(text().size() - range.length, bool(markedTextRange()), replacement);
}

#include "moc_ZQValidationTextField.cpp"
