#include "app/Reader/Notes/ZQWriteNoteViewController.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Notes/NoteStore.h"
#include "app/Services/Reading/ReaderClicks.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQWriteNoteViewController)

ZQWriteNoteViewController::ZQWriteNoteViewController(const Passage& passage, const Ref<ZQReadBook>& book,
                                                     const Ref<ZQBookMark>& editNote)
    : PassagePage(passage), book(book), editNote(editNote) {
    if (!editNote && !passage.isEmpty()) this->editNote = NoteStore::find(passage, *book);
}

void ZQWriteNoteViewController::buildUI() {
    PassagePage::buildUI();
    const bool isConverted = editNote && ZQGlobal::isBig5EncodingEnabled();
    contentView->setText((isConverted ? editNote->big5Text() : passage.text).simplified());
    if (editNote) noteView->setText(textOrEmpty(editNote->noteText));
}

Ref<ZQBookMark> ZQWriteNoteViewController::saveNote() {
    if (!editNote) return NoteStore::add(passage, *book, noteView->text());
    addReaderClick("editNote");
    return NoteStore::edit(*editNote, noteView->text()) ? editNote : nullptr;
}

void ZQWriteNoteViewController::saveAndClose() {
    if (const Ref<ZQBookMark> saved = saveNote()) {
        emit didSaveNote(saved);
        return close();
    }
    askInAlert(this, "笔记保存失败", "请稍后再试", {{"继续编辑"}, {"放弃笔记", [this] { close(); }}});
}

#include "moc_ZQWriteNoteViewController.cpp"
