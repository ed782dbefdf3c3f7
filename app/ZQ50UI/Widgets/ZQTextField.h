#pragma once

#include "platform/ui/UITextField.h"

// A text field that asks and tells blocks instead of a delegate, and that keeps its text within a length.
class ZQTextField : public UITextField, public UITextFieldDelegate {
    Q_OBJECT
    FIELD(int, maxInputLength) // 0: no limit
    FIELD(bool, isDivided)     // counts letters, of which a Chinese character takes two
public:
    using Question = std::function<bool(UITextField*)>;
    using Step = std::function<void(UITextField*)>;

    ZQTextField() : ZQTextField(QRectF()) {}
    explicit ZQTextField(const QRectF& frame);

    std::function<void(UITextField*, const QString& text)> textFieldEditingChangedBlock;
    Question textFieldShouldReturnBlock;
    Question textFieldShouldBeginEditingBlock;
    Step textFieldDidBeginEditingBlock;
    Question textFieldShouldEndEditingBlock;
    Step textFieldDidEndEditingBlock;
    std::function<bool(UITextField*, qsizetype location, qsizetype length, const QString& replacement)>
        shouldChangeCharactersInRangeBlock;
    Question textFieldShouldClearBlock;

    bool textFieldShouldBeginEditing(UITextField* field) override;
    void textFieldDidBeginEditing(UITextField* field) override;
    bool textFieldShouldEndEditing(UITextField* field) override;
    void textFieldDidEndEditing(UITextField* field) override;
    bool textFieldShouldChangeCharacters(UITextField* field, NSRange range,
                                         const QString& replacement) override;
    bool textFieldShouldClear(UITextField* field) override;
    bool textFieldShouldReturn(UITextField* field) override;

private:
    void textFieldEditingChanged();
    void keepWithinLimit();

    QString maxInputStr; // the last text within the limit
};
