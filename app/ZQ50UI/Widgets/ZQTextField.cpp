/*
 * A text field that is its own delegate and hands each delegate call to a block, with an optional
 * limit on the length. After a change the limit is applied first, so the block gets the text that
 * remains. Giving the field another delegate cuts off the blocks, except the one for changes,
 * which comes through a target.
 */
#include "app/ZQ50UI/Widgets/ZQTextField.h"

#include "app/ZQFramework/Category/NSString/Util.h"
#include "app/ZQFramework/Category/NSString/WholeCharacters.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQTextField)

namespace {
bool answer(const ZQTextField::Question& question, UITextField* field) {
    // An unset question is answered with yes.
    return !question || question(field);
}
}

ZQTextField::ZQTextField(const QRectF& frame) : UITextField(frame) {
    setDelegate(this);
    addTarget(this, &ZQTextField::textFieldEditingChanged, EditingChanged);
}

void ZQTextField::textFieldEditingChanged() {
    // Text that an input method is still composing may run over the limit until it is settled. A
    // limit of 0 means none.
    if (maxInputLength > 0 && !markedTextRange()) keepWithinLimit();
    if (textFieldEditingChangedBlock) textFieldEditingChangedBlock(this, text());
}

// Goes back to the last text that fitted instead of cutting the end. With a limit of 5 and
// "hello", typing x in the middle gives "hello" again, not "hexll". isDivided decides between
// charLength and UTF-16 units as the measure.
void ZQTextField::keepWithinLimit() {
    const QString typed = text();
    if ((isDivided ? charLength(typed) : typed.size()) <= maxInputLength) {
        maxInputStr = typed;
        return;
    }
    // Nothing that fitted is remembered, as when a long text is pasted into an empty field, so its
    // beginning is kept.
    if (maxInputStr.isEmpty())
        maxInputStr = isDivided ? cutToWholeCharactersByCharLength(typed, maxInputLength)
                                : cutToWholeCharacters(typed, maxInputLength);
    setText(maxInputStr);
}

bool ZQTextField::textFieldShouldBeginEditing(UITextField* field) {
    return answer(textFieldShouldBeginEditingBlock, field);
}

void ZQTextField::textFieldDidBeginEditing(UITextField* field) {
    if (textFieldDidBeginEditingBlock) textFieldDidBeginEditingBlock(field);
}

bool ZQTextField::textFieldShouldEndEditing(UITextField* field) {
    return answer(textFieldShouldEndEditingBlock, field);
}

void ZQTextField::textFieldDidEndEditing(UITextField* field) {
    if (textFieldDidEndEditingBlock) textFieldDidEndEditingBlock(field);
}

bool ZQTextField::textFieldShouldChangeCharacters(UITextField* field, NSRange range,
                                                  const QString& replacement) {
    return !shouldChangeCharactersInRangeBlock ||
           shouldChangeCharactersInRangeBlock(field, range.location, range.length, replacement);
}

bool ZQTextField::textFieldShouldClear(UITextField* field) {
    return answer(textFieldShouldClearBlock, field);
}
bool ZQTextField::textFieldShouldReturn(UITextField* field) {
    return answer(textFieldShouldReturnBlock, field);
}

#include "moc_ZQTextField.cpp"
