#pragma once

#include "app/Reader/Notes/NotePopover.h"
#include "app/Reader/Selection/SelectionGestures.h"
#include "app/Reader/Selection/SelectionMenu.h"

// The text that is selected on the pages, with its gestures, its menu, and the pop-ups of notes.
class ContentSelection : public QObject {
public:
    explicit ContentSelection(ZQEpubContentViewController& content);

    SelectionMenu menu;
    SelectionGestures gestures;
    NotePopover popover;

    void install();                    // once the pages have their scroller
    void watchNotes(ZQPageView& view); // of a new page

    void clearSelection() { gestures.clearSelection(); } // the menu stays
    void dismissAll();                                   // when the page goes that they point at

private:
    ZQEpubContentViewController& content;
};
