#include "app/ZQ50UI/Input/ZQValidationTextView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQValidationTextView)

ZQValidationTextView::ZQValidationTextView(const QRectF& frame)
    : UITextView(frame), TextValidation(static_cast<UIView&>(*this)) {
    setDelegate(this);
}

void ZQValidationTextView::awakeFromNib() {
    UITextView::awakeFromNib();
    configUI();
}

bool ZQValidationTextView::textViewShouldChangeText(UITextView*, NSRange range, const QString& replacement) {
    const auto& ownCheck = validate_shouldChangeTextInRangeWithReplacementStringBlock;
    if (ownCheck && !ownCheck(this, range, replacement)) return false;
    const QString kept = text().remove(range.location, range.length);
    return allowsChange(textLength(kept), bool(markedTextRange()), replacement);
}

#include "moc_ZQValidationTextView.cpp"
