#include "app/Reader/Shell/ReaderLists.h"

#include "app/Reader/Shell/ReaderDrawer.h"
#include "app/Reader/Shell/ZQReaderViewController.h"
#include "app/Services/Reading/ReaderClicks.h"

ReaderLists::ReaderLists(ZQReaderViewController& reader, ZQReaderLeftViewController& panel) : reader(reader) {
    panel.categoryView()->setDelegate(this);
    panel.bookmarkView()->setBookmarkOperationDelegate(this);
    if (panel.noteView()) panel.noteView()->setBookmarkOperationDelegate(this);
}

void ReaderLists::categoryViewControllerDidSelectedOutline(ZQReaderCategoryViewController*,
                                                           const Ref<ZQOutline>& outline) {
    reader.contentViewController->gotoPageWithOutline(outline);
    reader.drawer->hideLeftView();
}

void ReaderLists::shareButtonClicked() { reader.actions.shareBtnClicked(); }

void ReaderLists::traceButtonClicked() {
    reader.drawer->hideLeftView(); // the trace leads to pages
    reader.actions.traceBtnClicked();
}

QString ReaderLists::chapterName(int chapterIndex) const {
    ZQKernel* kernel = reader.contentViewController->kernel();
    if (!kernel || reader.isLoadingChapters()) return {};
    const Ref<ZQOutline> chapter = kernel->outlines().value(kernel->positionInOutlines(chapterIndex));
    return chapter ? chapter->text : QString();
}

// While pages are counted it isn't known on which one the mark lies.
QString ReaderLists::chapterNameForBookMark(const Ref<ZQBookMark>& mark) {
    ZQKernel* kernel = reader.contentViewController->kernel();
    const QString known = textOrEmpty(mark->chapterName);
    if (!kernel || reader.isLoadingChapters()) return known;
    if (kernel->isComputePages()) return known.isEmpty() ? chapterName(int(mark->chapterIndex)) : known;
    const BookPages pages(kernel);
    const Ref<ZQOutline> chapter = pages.chapter(mark->chapterIndex);
    return chapter ? pages.entryNameAt(*chapter, int(mark->elementStartIndex)) : known;
}

bool ReaderLists::isChapterShowInCategoryList(int chapterIndex) {
    if (reader.book->importType != ZQEBook::Txt || reader.isLoadingChapters()) return true;
    return !chapterName(chapterIndex).isEmpty();
}

void ReaderLists::gotoPageWithBookMark(const Ref<ZQBookMark>& mark) {
    reader.drawer->hideLeftView();
    reader.contentViewController->gotoPageWithBookmark(mark);
}

void ReaderLists::didDeleteBookMark(const Ref<ZQBookMark>& mark) {
    reader.contentViewController->refreshPageForBookmark(mark);
    addReaderClick(mark->type == ZQBookMark::Bookmark ? "delLableInListing" : "delNoteInListing");
}
