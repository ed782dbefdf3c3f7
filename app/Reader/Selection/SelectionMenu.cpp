/*
 * Shows the one shared menu for either a fresh selection or an existing note, and carries out what
 * is picked. The note member tells the two apart: it is empty for a selection, and passage() reads
 * its text from the note or from the selection accordingly. Actions take their passage first and
 * clear the selection afterwards, since clearing would leave nothing to read. Saving an underline
 * or a written note stores it in the same member, so that a colour picked next applies to it.
 */
#include "app/Reader/Selection/SelectionMenu.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/Reader/Notes/NoteSharing.h"
#include "app/Reader/Notes/NoteStore.h"
#include "app/Reader/Notes/ZQCorrectErrorViewController.h"
#include "app/Reader/Notes/ZQNoteColorView.h"
#include "app/Reader/Notes/ZQNoteMenuViewController.h"
#include "app/Reader/Notes/ZQWriteNoteViewController.h"
#include "app/Reader/Selection/ZQSelectionHandlerMaster.h"
#include "app/Reader/Settings/ZQReaderSettingValues.h"
#include "app/Reader/Web/ZQWebViewController.h"
#include "app/Services/Reading/ReaderClicks.h"
#include "app/ZQ50UI/Controller/ZQ50NavigationController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/ui/UINib.h"
#include "platform/ui/dictionary/UIReferenceLibraryViewController.h"
#include "platform/ui/text/UIPasteboard.h"

namespace {
// The cloud may have changed a note while its menu was up.
Ref<ZQBookMark> asStored(const Ref<ZQBookMark>& note) {
    const auto row = note ? note->storedRow() : nullptr;
    return row ? row : note;
}
}

namespace {
ZQNoteMenuViewController& sharedMenu() { return ZQNoteMenuViewController::sharedMenuController(); }
}

// Built for each showing, as it depends on the book and the note: an imported book can't be
// corrected, and a note gets no dictionary. Underlining leaves the menu open, because addLine then
// puts the colours into it.
QList<ZQMenuItem> SelectionMenu::items() {
    QList<ZQMenuItem> items{{"复制", [this] { copy(); }},
                            {.title = "划线",
                             .action = [this] { addLine(); },
                             .dismissMenuAfterClickThis = false,
                             .selected = bool(note)},
                            {"笔记",
                             [this] {
                                 writeNote(passage(), asStored(note));
                                 addReaderClick("doNoteInReading");
                             }},
                            {"分享", [this] { share(); }}};
    if (!content.readBook->imported) items.append({"纠错", [this] { fixError(); }});
    if (!note) items.append({"字典", [this] { lookUp(); }});
    return items;
}

void SelectionMenu::showAddNoteMenu(const QRectF& rect, ZQPageView& view) {
    note = nullptr;
    show(rect, view);
}

void SelectionMenu::showEditNoteMenu(const Ref<ZQReadNote>& tapped, ZQPageView& view) {
    note = tapped;
    // The target is a small square in the middle of the note's bounds, so a long note has its menu
    // near its centre.
    show({tapped->rectPath().boundingRect().center() - QPointF(1, 1), QSizeF(2, 2)}, view);
}

// Above the text where there is room, else below it, else in its middle.
void SelectionMenu::show(const QRectF& rect, UIView& view) {
    constexpr double room = 120, gap = 15;
    // In a view 800 high, text from 200 to 240 gets the menu at 185, text from 50 to 90 gets it at
    // 105 with the arrow up, and text from 100 to 700 has no room on either side and gets it at
    // 400.
    const bool fitsAbove = rect.top() >= room;
    const bool isBelow = !fitsAbove && view.height() - rect.bottom() >= room;
    const double y = fitsAbove ? rect.top() - gap : isBelow ? rect.bottom() + gap : rect.center().y();

    ZQNoteMenuViewController& menu = sharedMenu();
    // The menu is shared and may still be up for something else, so it is closed before its
    // entries change.
    menu.hideMenu(false);
    menu.setMenuItems(items(), this);
    menu.setContentView(note ? colorView(note->noteColorIndex) : nullptr);
    menu.showMenu({rect.center().x(), y, 1, 1}, &view, isBelow ? PopoverArrow::Up : PopoverArrow::Down);
}

bool SelectionMenu::isVisible() const { return sharedMenu().isMenuVisible(); }
void SelectionMenu::hide() { sharedMenu().hideMenu(true); }

Ref<UIView> SelectionMenu::colorView(qint64 selectedIndex) {
    const auto colors = UINib::view<ZQNoteColorView>("ZQNoteColorView");
    colors->setSelectedColorIndex(int(selectedIndex));
    connect(colors.get(), &ZQNoteColorView::didClickColorButtonAtIndex, this, &SelectionMenu::recolor);
    connect(colors.get(), &ZQNoteColorView::didClickDeleteButton, this, &SelectionMenu::remove);
    return colors;
}

Passage SelectionMenu::passage() const {
    const BookPages pages(content.kernel());
    Passage passage = note ? Passage{pages.chapter(note->chapterIndex), note->elementStartIndex,
                                     note->elementEndIndex, note->text}
                           : ZQSelectionHandlerMaster::shared().selectedPassage();
    // Looked up here for both sources, so callers get the entry name for the place where the
    // passage starts.
    if (passage.chapter) passage.chapterName = pages.entryNameAt(*passage.chapter, int(passage.startIndex));
    return passage;
}

bool SelectionMenu::underlineSelection() {
    // Without this, passage() would answer the note that was last handled instead of the
    // selection.
    note = nullptr;
    const Passage selected = passage();
    content.selection.clearSelection();
    if (selected.isEmpty()) return false;
    const Ref<ZQBookMark> saved = NoteStore::add(selected, *content.readBook);
    saved ? didSaveNote(saved) : void(ZQHUD::alertWithMessage("划线保存失败", content.view()));
    return bool(saved);
}

// Also called by the writing page when it saves. The refresh puts the new line or icon on the
// page.
void SelectionMenu::didSaveNote(const Ref<ZQBookMark>& saved) {
    note = saved;
    content.refreshPageForBookmark(saved);
}

void SelectionMenu::editNote(const Ref<ZQBookMark>& edited) {
    note = edited;
    writeNote(passage(), edited);
}

void SelectionMenu::writeNote(const Passage& passage, const Ref<ZQBookMark>& edited) {
    content.selection.clearSelection();
    // A note being edited may have an empty passage; only a new one needs text.
    if (!edited && passage.isEmpty()) return;
    const auto page = make<ZQWriteNoteViewController>(passage, content.readBook, edited);
    connect(page.get(), &ZQWriteNoteViewController::didSaveNote, this, &SelectionMenu::didSaveNote);
    content.presentViewController(make<ZQ50NavigationController>(page), true);
}

void SelectionMenu::copy() {
    UIPasteboard::setString(passage().text);
    ZQHUD::alertWithMessage("已复制到剪贴板", content.view());
    addReaderClick("copyInReading");
    content.selection.clearSelection();
}

void SelectionMenu::addLine() {
    // Closes for an empty selection as well as for a failed save. Past this line note is the new
    // underline, so its colour can be read.
    if (!underlineSelection()) return hide();
    addReaderClick("doLineInReading");
    sharedMenu().setContentView(colorView(note->noteColorIndex));
}

void SelectionMenu::share() {
    // Decided before the underline is made, which fills note: a fresh selection is still shared as
    // a selection, although it is now saved too.
    const bool isNote = note && !note->text.isEmpty();
    const QString summary = passage().text;
    if (!note) underlineSelection();
    // If saving the underline failed, note is empty and the text is shared without a remark.
    sharePassage(*content.readBook, summary, note ? note->noteText : QString(),
                 isNote ? SharedPassage::Note : SharedPassage::Selection, &content);
}

void SelectionMenu::fixError() {
    const Passage faulty = passage();
    content.selection.clearSelection();
    if (faulty.isEmpty()) return;
    const auto page = make<ZQCorrectErrorViewController>(faulty, content.readBook->bookId);
    content.presentViewController(make<ZQ50NavigationController>(page), true);
}

void SelectionMenu::lookUp() {
    const QString term = passage().text;
    content.selection.clearSelection();
    if (term.isEmpty()) return;
    const auto page = make<UIReferenceLibraryViewController>(term);
    // The page holds this function, so a plain pointer to it lasts long enough, while a Ref would
    // make the page keep itself alive.
    page->searchWeb = [this, shown = page.get(), term](const QString& engine) {
        // Line breaks and runs of spaces in the selected text become single spaces for the search.
        ZQWebViewController::presentSearch(engine, term.simplified(), *shown, content);
    };
    if (ZQGlobal::getReaderNightModeState()) {
        const auto night = ZQReaderSettingValues::pageColors(true);
        page->colors = {night.page, night.row, night.title, night.text, night.line};
    }
    const auto pages = make<ZQ50NavigationController>(page);
    pages->setNavigationBarHidden(true, false);
    content.presentViewController(pages, true);
    addReaderClick("hitDictionary");
}

void SelectionMenu::recolor(int index) {
    hide();
    if (!note) return;
    // Changing the stored row keeps what a sync has altered meanwhile; saving the older copy could
    // overwrite it.
    note = asStored(note);
    note->setNoteColorIndex(index);
    note->saveAsModified();
    content.refreshPageForBookmark(note);
    ZQBookMark::setLastSelectedColorIndex(index);
}

void SelectionMenu::remove() {
    hide();
    if (!note) return;
    note->markAsDelete();
    // The note is marked before the page is refreshed, and the member is emptied so that no later
    // action reaches the deleted note.
    content.refreshPageForBookmark(std::exchange(note, nullptr));
    addReaderClick("delNoteInReading");
}
