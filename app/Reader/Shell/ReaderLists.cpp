/*
 * Links the lists in the side panel with the pages, as the delegate of those lists. A chosen
 * chapter or mark becomes a jump in content, and the drawer is closed by leaveForPage(), so that
 * it can be told from a plain closing. Chapter names come from the kernel's outlines, which are
 * left alone while chapters are loading.
 */
#include "app/Reader/Shell/ReaderLists.h"

#include "app/Reader/Actions/ReaderActions.h"
#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/Reader/Shell/ReaderDrawer.h"
#include "app/Services/Reading/ReaderClicks.h"

ReaderLists::ReaderLists(ZQEpubContentViewController& content, ReaderDrawer& drawer, ReaderActions& actions)
    : content(content), drawer(drawer), actions(actions) {
    ZQReaderLeftViewController& panel = *drawer.panel;
    panel.categoryView()->setDelegate(this);
    panel.bookmarkView()->setBookmarkOperationDelegate(this);
    // A panel may come without a list of notes.
    if (panel.noteView()) panel.noteView()->setBookmarkOperationDelegate(this);
}

void ReaderLists::categoryViewControllerDidSelectedOutline(ZQReaderCategoryViewController*,
                                                           const Ref<ZQOutline>& outline) {
    // The current place is kept before the jump; afterwards it would be the new one.
    content.keepWayBack();
    content.gotoPageWithOutline(outline);
    drawer.leaveForPage();
}

void ReaderLists::shareButtonClicked() { actions.shareBtnClicked(); }

void ReaderLists::traceButtonClicked() {
    drawer.leaveForPage(); // the trace leads to pages
    actions.traceBtnClicked();
}

QString ReaderLists::chapterName(int chapterIndex) const {
    ZQKernel* kernel = content.kernel();
    if (!kernel || content.isLoadingChapters()) return {};
    // QList::value() gives a null reference for a position outside the list, so a chapter without
    // an outline ends up with an empty name.
    const Ref<ZQOutline> chapter = kernel->outlines().value(kernel->positionInOutlines(chapterIndex));
    return chapter ? chapter->text : QString();
}

// While pages are counted it isn't known on which one the mark lies.
QString ReaderLists::chapterNameForBookMark(const Ref<ZQBookMark>& mark) {
    ZQKernel* kernel = content.kernel();
    const QString known = textOrEmpty(mark->chapterName);
    if (!kernel || content.isLoadingChapters()) return known;
    // During counting the name stored in the mark comes first and the chapter's name fills in for
    // an empty one.
    if (kernel->isComputePages()) return known.isEmpty() ? chapterName(int(mark->chapterIndex)) : known;
    const BookPages pages(kernel);
    const Ref<ZQOutline> chapter = pages.chapter(mark->chapterIndex);
    // Once pages are counted, the entry at the mark's own element is preferred, and the stored
    // name serves if the chapter isn't found.
    return chapter ? pages.entryNameAt(*chapter, int(mark->elementStartIndex)) : known;
}

bool ReaderLists::isChapterShowInCategoryList(int chapterIndex) {
    // Just a loaded txt book can answer no here, for a chapter whose name is empty.
    if (content.readBook->importType != ZQEBook::Txt || content.isLoadingChapters()) return true;
    return !chapterName(chapterIndex).isEmpty();
}

void ReaderLists::gotoPageWithBookMark(const Ref<ZQBookMark>& mark) {
    drawer.leaveForPage();
    content.keepWayBack();
    content.gotoPageWithBookmark(mark);
}

void ReaderLists::didDeleteBookMark(const Ref<ZQBookMark>& mark) {
    content.refreshPageForBookmark(mark);
    // Any mark that isn't of type Bookmark is counted as a note.
    addReaderClick(mark->type == ZQBookMark::Bookmark ? "delLableInListing" : "delNoteInListing");
}
