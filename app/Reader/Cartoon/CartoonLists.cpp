/*
 * Connects the side panel's two lists to the comic on screen. The constructor makes this object
 * the delegate of both; from then on they ask it for names and page numbers and tell it what was
 * chosen or deleted. A choice moves the strip and then closes the panel.
 */
#include "app/Reader/Cartoon/CartoonLists.h"

CartoonLists::CartoonLists(ZQCartoonContentViewController& content, ReaderDrawer& drawer)
    : content(content), drawer(drawer) {
    drawer.panel->categoryView()->setDelegate(this);
    drawer.panel->bookmarkView()->setBookmarkOperationDelegate(this);
}

void CartoonLists::categoryViewControllerDidSelectedOutline(ZQReaderCategoryViewController*,
                                                            const Ref<ZQOutline>& outline) {
    content.gotoPageWithOutline(outline);
    drawer.hideLeftView();
}

QString CartoonLists::chapterNameForBookMark(const Ref<ZQBookMark>& mark) {
    const Ref<ZQOutline> file = fileAt(mark->chapterIndex);
    // Two lookups are needed: the bookmark's chapterIndex finds a file, and the file's own
    // chapterIndex finds the entry with the title. Either may be absent, which gives an empty
    // name.
    const Ref<ZQOutline> entry = file ? content.kernel->chapters().value(file->chapterIndex) : nullptr;
    return entry ? entry->text : QString();
}

int CartoonLists::pageNumForBookMark(const Ref<ZQBookMark>& mark) {
    const Ref<ZQOutline> file = fileAt(mark->chapterIndex);
    // startPageCount is the number of pages before the file, so page index 4 in a file with 20
    // pages before it is page 25. An unknown file gives 0, which no real page has.
    return file ? file->startPageCount + int(mark->pageIndex()) + 1 : 0;
}

bool CartoonLists::isChapterShowInCategoryList(int chapterIndex) {
    const Ref<ZQOutline> file = fileAt(chapterIndex);
    return file && !file->text.isEmpty();
}

void CartoonLists::gotoPageWithBookMark(const Ref<ZQBookMark>& mark) {
    content.gotoPageWithBookMark(mark);
    drawer.hideLeftView();
}

void CartoonLists::didDeleteBookMark(const Ref<ZQBookMark>& mark) {
    content.refreshPageForRemoveBookmark(*mark);
    bookmarksChanged();
}
