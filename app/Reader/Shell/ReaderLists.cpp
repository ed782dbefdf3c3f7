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

QString ReaderLists::chapterName(int chapterIndex) const {
    ZQKernel* kernel = reader.contentViewController->kernel();
    if (!kernel || reader.isLoadingChapters()) return {};
    const Ref<ZQOutline> chapter = kernel->outlines().value(kernel->positionInOutlines(chapterIndex));
    return chapter ? chapter->text : QString();
}

QString ReaderLists::chapterNameForBookMark(const Ref<ZQBookMark>& mark) {
    return chapterName(int(mark->chapterIndex));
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
