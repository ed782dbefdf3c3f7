/*
 * Sets the fixed look of the note box: one ink colour serves both border and text, and the
 * placeholder has its own smaller font.
 */
#include "app/Reader/Notes/ZQNoteTextView.h"

#include "platform/core/Classes.h"
#include "platform/ui/Look.h"
#include "platform/ui/UIColor.h"

REGISTER_CLASS(ZQNoteTextView)

ZQNoteTextView::ZQNoteTextView() {
    const QColor ink(186, 162, 136);
    setBackgroundColor({242, 238, 227});
    setBorderColor(ink);
    setBorderWidth(1);
    setTextColor(ink);
    setFont(UIFont::systemFontOfSize(Look::bodySize));
    setPlaceholderColor(UIColor::lightGrayColor());
    placeholderFont = UIFont::systemFontOfSize(13);
}

#include "moc_ZQNoteTextView.cpp"
