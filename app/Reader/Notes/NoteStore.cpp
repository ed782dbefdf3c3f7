/*
 * Stores notes and underlines as marks identified by book, chapter and the start and end of the
 * passage. A mark built from these looks up the stored row or is saved as a new one. Whether it is
 * a note or an underline follows from its text alone, which setNoteText() decides for both add()
 * and edit().
 */
#include "app/Reader/Notes/NoteStore.h"

#include "app/Common/ZQGlobal.h"
#include "app/Services/OpenBooks/Kernel/ZQKernel.h"
#include "app/Services/OpenBooks/ZQReadBook.h"
#include "app/ZQFramework/Category/NSString/WholeCharacters.h"

namespace {
Ref<ZQBookMark> markOfPassage(const Passage& passage, const ZQReadBook& book) {
    const auto mark = make<ZQBookMark>();
    mark->bookId = book.bookId;
    mark->chapterIndex = passage.chapter->outlineIndex;
    mark->elementStartIndex = passage.startIndex;
    mark->elementEndIndex = passage.endIndex;
    return mark;
}

void setNoteText(ZQBookMark& mark, const QString& text) {
    // The limit counts UTF-16 units, and the cut does not split a character.
    mark.noteText = cutToWholeCharacters(text, NoteStore::longestText);
    mark.type = text.isEmpty() ? ZQBookMark::Underline : ZQBookMark::Note;
}
}

Ref<ZQBookMark> NoteStore::find(const Passage& passage, const ZQReadBook& book) {
    const Ref<ZQBookMark> row = markOfPassage(passage, book)->storedRow();
    // An underline or a row marked as deleted counts as no note.
    return row && row->type >= ZQBookMark::Note && row->statusForSync != ZQBookMark::Deleted ? row : nullptr;
}

Ref<ZQBookMark> NoteStore::add(const Passage& passage, const ZQReadBook& book, const QString& noteText) {
    // Looked up before saving. If the passage holds the note "abc", adding an underline saves a
    // note with "abc" again instead of losing it.
    const Ref<ZQBookMark> former = noteText.isEmpty() ? find(passage, book) : nullptr;
    const Ref<ZQBookMark> mark = markOfPassage(passage, book);
    const QString text = cutToWholeCharacters(passage.text, longestText);
    mark->text = ZQGlobal::isBig5EncodingEnabled() ? ZQKernel::convertStringGB(text) : text;
    mark->chapterName = passage.chapterName;
    mark->bookmodversion = book.modVersion;
    mark->setNoteColorIndex(ZQBookMark::lastSelectedColorIndex());
    setNoteText(*mark, former ? textOrEmpty(former->noteText) : noteText);
    return mark->saveAsNew() ? mark : nullptr;
}

bool NoteStore::edit(ZQBookMark& note, const QString& noteText) {
    // An empty text turns the note into an underline; it does not delete the mark.
    setNoteText(note, noteText);
    return note.saveAsModified();
}
