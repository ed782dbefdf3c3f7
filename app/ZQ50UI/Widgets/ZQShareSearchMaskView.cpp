/*
 * Turns what happens in a search bar into calls of blocks, each of which may be left unset; the
 * filtering is up to whoever sets them. The views come from the nib, and awakeFromNib colours them
 * and connects the field.
 */
#include "app/ZQ50UI/Widgets/ZQShareSearchMaskView.h"

#include "app/ZQFramework/Category/UIView/XibReuse.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQShareSearchMaskView)

Ref<ZQShareSearchMaskView> ZQShareSearchMaskView::maskView() {
    return loadNibWithName<ZQShareSearchMaskView>("ZQShareSearchMaskView");
}

void ZQShareSearchMaskView::awakeFromNib() {
    UIView::awakeFromNib();
    bgImageView->setBackgroundColor(QColor(86, 94, 107));
    bgView->setBackgroundColor(QColor(40, 44, 51));
    textfield->setPlaceholderColor(QColor(170, 177, 188));
    textfield->setDelegate(this);
    textfield->addTarget(this, &ZQShareSearchMaskView::searchSug, UIControl::EditingChanged);
}

void ZQShareSearchMaskView::searchSug() {
    if (textfield->markedTextRange()) return; // an input method is still composing
    const QString text = textfield->text();
    // An emptied field calls both blocks, and the one that restores the list comes last.
    if (searchBlock) searchBlock(text);
    if (text.isEmpty() && showOriginDataBlock) showOriginDataBlock();
}

void ZQShareSearchMaskView::tapInView() {
    if (cancelBlock) cancelBlock();
}

void ZQShareSearchMaskView::cancelSearch() {
    // cancelBlock runs before the text is read, so if it empties the field, enterSearchBlock gets
    // the empty text.
    tapInView();
    enterSearch();
}

void ZQShareSearchMaskView::enterSearch() {
    if (!enterSearchBlock) return;
    textfield->resignFirstResponder();
    enterSearchBlock(textfield->text());
}

void ZQShareSearchMaskView::textFieldDidBeginEditing(UITextField*) {
    if (beginEditingBlock) beginEditingBlock();
}

bool ZQShareSearchMaskView::textFieldShouldClear(UITextField*) {
    // Called while the old text is still there, since the answer is what allows the clearing.
    if (clearBlock) clearBlock();
    return true;
}

bool ZQShareSearchMaskView::textFieldShouldReturn(UITextField*) {
    enterSearch();
    return true;
}

#include "moc_ZQShareSearchMaskView.cpp"
