#pragma once

#include "app/Reader/Notes/PassagePage.h"
#include "app/Services/OpenBooks/Marks/ZQBookMark.h"
#include "app/Services/OpenBooks/ZQReadBook.h"

// Takes the note on a passage. Both of its buttons save; with no text, what is saved is an underline. What
// has been typed is also saved by itself, and when the page is left in another way.
class ZQWriteNoteViewController : public PassagePage {
    Q_OBJECT
public:
    // Without a note to edit, it is the one that the passage has already, if any.
    explicit ZQWriteNoteViewController(const Passage& passage = {}, const Ref<ZQReadBook>& book = {},
                                       const Ref<ZQBookMark>& editNote = {});

    Q_SIGNAL void didSaveNote(const Ref<ZQBookMark>& note);

    void buildUI() override;
    void viewWillDisappear(bool animated) override;

private:
    Q_SLOT void saveAndClose();
    bool save();
    void saveWhatIsNew();
    void takeWhatHasCome();

    Ref<ZQReadBook> book;
    Ref<ZQBookMark> editNote;
    QString savedText;           // or what was given up
    QString addedElsewhere;      // by another device since then
    bool isEditClickDue = false; // once, however often it is saved
};
