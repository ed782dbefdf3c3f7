/*
 * Loads a passage's note into the text view and writes it back to the store, as a new note or as a
 * change to the old one. Each save first looks at the stored row, so that words which came from
 * elsewhere are appended and not overwritten. savedText holds the text as last saved, and by it
 * the timed save and the save on leaving decide whether there is anything to do.
 */
#include "app/Reader/Notes/ZQWriteNoteViewController.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Notes/NoteStore.h"
#include "app/Services/OpenBooks/Marks/CloudMarks.h"
#include "app/Services/Posting/FormDraft.h"
#include "app/Services/Reading/ReaderClicks.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQWriteNoteViewController)

ZQWriteNoteViewController::ZQWriteNoteViewController(const Passage& passage, const Ref<ZQReadBook>& book,
                                                     const Ref<ZQBookMark>& editNote)
    : PassagePage(passage), book(book), editNote(editNote) {
    // The parameter hides the member of the same name, hence this->.
    if (!editNote && !passage.isEmpty()) this->editNote = NoteStore::find(passage, *book);
    isEditClickDue = bool(this->editNote);
}

void ZQWriteNoteViewController::buildUI() {
    PassagePage::buildUI();
    const bool isConverted = editNote && ZQGlobal::isBig5EncodingEnabled();
    contentView->setText((isConverted ? editNote->big5Text() : passage.text).simplified());
    if (editNote) noteView->setText(textOrEmpty(editNote->noteText));
    // Read back from the view, so that later comparisons are between two texts of the same view.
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
    takeWhatHasCome();
    const QString text = noteView->text();
    const bool hasTwoParts = !text.isEmpty() && !addedElsewhere.isEmpty();
    // With "mine" typed and "theirs" come from elsewhere, the note is "mine", a line break,
    // "theirs". If either is empty, no break is added.
    const QString note = text + (hasTwoParts ? "\n" : "") + addedElsewhere;
    if (!editNote) {
        const Ref<ZQBookMark> added = NoteStore::add(passage, *book, note);
        if (!added) return false;
        editNote = added;
    } else {
        if (std::exchange(isEditClickDue, false)) addReaderClick("editNote");
        if (!NoteStore::edit(*editNote, note)) return false;
    }
    // Only the typed text is remembered. With the added words in it, it would differ from the
    // view's text each time, and saveWhatIsNew would save without end.
    savedText = text;
    emit didSaveNote(editNote);
    return true;
}

// The passage may have got a note, or the note other words, while this page was open. They stay, behind what
// is written here.
void ZQWriteNoteViewController::takeWhatHasCome() {
    const Ref<ZQBookMark> row = editNote ? editNote->storedRow() : NoteStore::find(passage, *book);
    if (!row || row->statusForSync == ZQBookMark::Deleted) return;
    // From here on the stored row is the one edited; the former one serves only to tell what this
    // page knew before.
    const Ref<ZQBookMark> known = std::exchange(editNote, row);
    const QString inCloud = row->isInStep() ? textOrEmpty(row->noteText) : row->noteInCloud;
    const QString sent = known ? textOrEmpty(known->noteText) : "", before = known ? known->noteInCloud : "";
    // The cloud has nothing new if it holds the words this page knew as the note's text, or those
    // it knew as the cloud's.
    if (inCloud == sent || inCloud == before) return;
    const bool isSent = !sent.isEmpty() && inCloud.contains(sent);
    const QString news = CloudMarks::newWords(inCloud, isSent ? sent : before);
    // This also stops at empty news, since every string contains the empty one. Words that were
    // taken before aren't added again.
    if (noteView->text().contains(news) || addedElsewhere.contains(news)) return;
    addedElsewhere += (addedElsewhere.isEmpty() ? "" : "\n") + news;
}

void ZQWriteNoteViewController::saveWhatIsNew() {
    if (noteView->text() != savedText) save();
}

void ZQWriteNoteViewController::saveAndClose() {
    if (save()) return close();
    const auto giveUp = [this] {
        // Counts the text as saved, or viewWillDisappear would try once more to save what was
        // given up.
        savedText = noteView->text();
        close();
    };
    askInAlert(this, "笔记保存失败", "请稍后再试", {{"继续编辑"}, {"放弃笔记", giveUp}});
}

#include "moc_ZQWriteNoteViewController.cpp"
