#pragma once

#include "app/ZQ50UI/Input/PlaceholderTextView.h"

// An input for free text that undoes a change which makes it too long, and that can grow with its text. It
// asks and tells blocks instead of a delegate.
class ZQEXTextView : public PlaceholderTextView, public UITextViewDelegate {
    Q_OBJECT
    FIELD(qint64, maxInputLength)                 // 0: no limit
    FIELD(bool, isDivided)                        // counts letters, of which a Chinese character takes two
    FIELD(Ref<NSLayoutConstraint>, textViewHCons) // its height, when it grows
public:
    ZQEXTextView() : ZQEXTextView(QRectF()) {}
    explicit ZQEXTextView(const QRectF& frame);

    std::function<void(ZQEXTextView*, const QString& text)> textViewEditingChangedBlock;
    std::function<void(ZQEXTextView*, qint64 maxLength)> textViewInputExceedMaxLengthBlock;
    std::function<bool(ZQEXTextView*)> textViewShouldBeginEditingBlock;
    std::function<bool(ZQEXTextView*, NSRange, const QString& replacement)>
        shouldChangeCharactersInRangeBlock;
    std::function<void(ZQEXTextView*, double height)> textViewContentSizeChangedBlock; // with one it grows

    void setText(const QString& text) override;

    bool textViewShouldBeginEditing(UITextView*) override;
    bool textViewShouldChangeText(UITextView*, NSRange range, const QString& replacement) override;
    void textViewDidChange(UITextView*) override;

private:
    QString withinLimit(const QString& text) const;
    void keepWithinLimit();
    void grow();

    QString maxInputString; // the last text within the limit
};
