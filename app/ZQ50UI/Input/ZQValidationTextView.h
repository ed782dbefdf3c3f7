#pragma once

#include "app/ZQ50UI/Input/TextValidation.h"
#include "platform/ui/UITextView.h"

// A text area with the rules of TextValidation. It is its own delegate: screens listen to validateSignal().
class ZQValidationTextView : public UITextView, public TextValidation, public UITextViewDelegate {
    Q_OBJECT
    TEXT_VALIDATION_PROPERTIES
public:
    ZQValidationTextView() : ZQValidationTextView(QRectF()) {}
    explicit ZQValidationTextView(const QRectF& frame);

    // Asked before the rules, whether they hold or not.
    std::function<bool(UITextView*, NSRange, const QString& replacement)>
        validate_shouldChangeTextInRangeWithReplacementStringBlock;

    virtual void configUI() {} // for subclasses, once the layout file is read

    void awakeFromNib() override;
    bool textViewShouldChangeText(UITextView*, NSRange range, const QString& replacement) override;
};
