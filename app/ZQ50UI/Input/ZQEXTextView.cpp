/*
 * Acts as its own delegate: questions go to the blocks, with yes as the answer where none is set.
 * A change that is too long is undone by going back to maxInputString, which setText and
 * keepWithinLimit update. The block for changes hears the text after that.
 */
#include "app/ZQ50UI/Input/ZQEXTextView.h"

#include "app/ZQFramework/Category/NSString/WholeCharacters.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQEXTextView)

ZQEXTextView::ZQEXTextView(const QRectF& frame) : PlaceholderTextView(frame) {
    setDelegate(this);
    connect(this, &UIScrollView::contentSizeChanged, this, &ZQEXTextView::grow);
}

void ZQEXTextView::setText(const QString& text) {
    maxInputString = text;
    PlaceholderTextView::setText(text);
}

bool ZQEXTextView::textViewShouldBeginEditing(UITextView*) {
    return !textViewShouldBeginEditingBlock || textViewShouldBeginEditingBlock(this);
}

bool ZQEXTextView::textViewShouldChangeText(UITextView*, NSRange range, const QString& replacement) {
    return !shouldChangeCharactersInRangeBlock ||
           shouldChangeCharactersInRangeBlock(this, range, replacement);
}

void ZQEXTextView::textViewDidChange(UITextView*) {
    // Composition isn't measured, as its marked text still changes.
    if (!markedTextRange()) keepWithinLimit();
    if (textViewEditingChangedBlock) textViewEditingChangedBlock(this, text());
}

QString ZQEXTextView::withinLimit(const QString& text) const {
    if (maxInputLength == 0) return text;
    return isDivided ? cutToWholeCharactersByCharLength(text, maxInputLength)
                     : cutToWholeCharacters(text, maxInputLength);
}

void ZQEXTextView::keepWithinLimit() {
    if (withinLimit(text()) == text()) {
        maxInputString = text();
        return;
    }
    // With a limit of 5, pasting "xyz" after "abcd" goes back to "abcd". With nothing to go back
    // to, the new text is cut instead: "abcdefg" becomes "abcde".
    setText(withinLimit(maxInputString.isEmpty() ? text() : maxInputString));
    if (textViewInputExceedMaxLengthBlock) textViewInputExceedMaxLengthBlock(this, maxInputLength);
}

void ZQEXTextView::grow() {
    if (!textViewContentSizeChangedBlock) return;
    const double contentHeight = contentSize().height();
    setHeight(contentHeight);
    // The view is now as high as its content, so any scrolling done before is undone.
    setContentOffset({0, 0}, false);
    if (textViewHCons) textViewHCons->setConstant(contentHeight);
    textViewContentSizeChangedBlock(this, contentHeight);
}

#include "moc_ZQEXTextView.cpp"
