#include "app/Reader/Notes/ZQWriteNoteViewController.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Notes/NoteStore.h"
#include "app/Services/Posting/FormDraft.h"
#include "app/Services/Reading/ReaderClicks.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQWriteNoteViewController)

ZQWriteNoteViewController::ZQWriteNoteViewController(const Passage& passage, const Ref<ZQReadBook>& book,
                                                     const Ref<ZQBookMark>& editNote)
    : PassagePage(passage), book(book), editNote(editNote) {
    if (!editNote && !passage.isEmpty()) this->editNote = NoteStore::find(passage, *book);
    isEditClickDue = bool(this->editNote);
}

void ZQWriteNoteViewController::buildUI() {
    PassagePage::buildUI();
    const bool isConverted = editNote && ZQGlobal::isBig5EncodingEnabled();
    contentView->setText((isConverted ? editNote->big5Text() : passage.text).simplified());
    if (editNote) noteView->setText(textOrEmpty(editNote->noteText));
    savedText = noteView->text();
    constexpr double pause = 2;
    whenTextMayBeLost(
        *this, [this] { saveWhatIsNew(); }, pause);
}

void ZQWriteNoteViewController::viewWillDisappear(bool animated) {
    PassagePage::viewWillDisappear(animated);
    saveWhatIsNew();
}

bool ZQWriteNoteViewController::save() {
    const QString text = noteView->text();
    if (!editNote) {
        const Ref<ZQBookMark> added = NoteStore::add(passage, *book, text);
        if (!added) return false;
        editNote = added;
    } else {
        if (std::exchange(isEditClickDue, false)) addReaderClick("editNote");
        if (!NoteStore::edit(*editNote, text)) return false;
    }
    savedText = text;
    emit didSaveNote(editNote);
    return true;
}

void ZQWriteNoteViewController::saveWhatIsNew() {
    if (noteView->text() != savedText) save();
}

void ZQWriteNoteViewController::saveAndClose() {
    if (save()) return close();
    const auto giveUp = [this] {
        savedText = noteView->text();
        close();
    };
    askInAlert(this, "笔记保存失败", "请稍后再试", {{"继续编辑"}, {"放弃笔记", giveUp}});
}

#include "moc_ZQWriteNoteViewController.cpp"
