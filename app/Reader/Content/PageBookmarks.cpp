/*
 * Answers which bookmarks lie on a page, and adds and removes them, always from the element range
 * that the renderer has put into the page. The database is asked for that range, and what it finds
 * is narrowed to the part of a picture the page shows. Adding and removing also set the view's
 * ribbon.
 */
#include "app/Reader/Content/PageBookmarks.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Content/BookPages.h"
#include "app/Reader/Content/PageRenderer.h"
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"

namespace {
// Pages that share one tall picture have the same element index, and only the share above tells
// them apart.
bool isOnPage(const ZQBookPage& page, const ZQBookMark& place) {
    return page.elements().holds(int(place.elementStartIndex), float(place.shareAbove));
}

ZQBookMarkDatabaseManager::Marks bookmarksOf(const ZQPageView* view) {
    if (!PageRenderer::isPageViewLoaded(view)) return {};
    const ZQBookPage& page = *view->page();
    auto marks = ZQBookMarkDatabaseManager::bookmarksInRange(
        page.startElementIndex, page.endElementIndex, page.outline->outlineIndex, page.readBook->bookId);
    // The query goes by element indexes alone, so without this a bookmark in a tall picture would
    // turn up on every page the picture covers.
    marks.removeIf([&](const Ref<ZQBookMark>& mark) { return !isOnPage(page, *mark); });
    return marks;
}

// A page of pictures goes by its chapter or its book.
QString textOf(const ZQPageView& view, const QString& chapterName) {
    QString text = view.kernel ? view.kernel->getContentByPage(*view.page()) : QString();
    // Trimmed only for the test: text that has words keeps its spaces.
    if (text.trimmed().isEmpty()) text = chapterName;
    if (text.isEmpty()) text = view.page()->readBook->name;
    return ZQGlobal::isBig5EncodingEnabled() ? ZQKernel::convertStringGB(text) : text;
}

}

bool PageBookmarks::has(const ZQPageView* view) { return !bookmarksOf(view).isEmpty(); }

bool PageBookmarks::add(ZQPageView* view) {
    if (!PageRenderer::isPageViewLoaded(view)) return false;
    const ZQBookPage& page = *view->page();
    const auto mark = make<ZQBookMark>();
    mark->type = ZQBookMark::Bookmark;
    mark->bookId = page.readBook->bookId;
    mark->chapterIndex = page.outline->outlineIndex;
    mark->chapterName = BookPages(view->kernel).entryOnPage(page)->text;
    mark->elementStartIndex = page.startElementIndex;
    mark->setPlaceInPicture(page.picturePart.above);
    mark->text = textOf(*view, mark->chapterName);
    mark->bookmodversion = page.readBook->modVersion;
    // When saving fails, the ribbon stays as it was.
    if (!mark->saveAsNew()) return false;
    view->setBookmarkIconViewHidden(false, true);
    return true;
}

bool PageBookmarks::removeFirst(ZQPageView* view) {
    if (!view) return false;
    // An empty list gives a null mark here, and the answer is then false.
    const Ref<ZQBookMark> first = bookmarksOf(view).value(0);
    const bool isRemoved = first && first->markAsDelete();
    // Asked anew, because the page may hold a second bookmark, and the ribbon must then stay.
    view->setBookmarkIconViewHidden(!has(view), true);
    return isRemoved;
}

bool PageBookmarks::contains(const ZQPageView* view, const ZQBookMark& mark) {
    if (!PageRenderer::isPageViewLoaded(view)) return false;
    const ZQBookPage& page = *view->page();
    if (mark.chapterIndex != page.outline->outlineIndex) return false;
    if (mark.type <= ZQBookMark::Bookmark) return isOnPage(page, mark);
    // An end before the start counts as the start: start 40 and end 0 make a passage of element 40
    // alone, which a page from 30 to 45 still contains.
    const qint64 start = mark.elementStartIndex, end = std::max(start, mark.elementEndIndex);
    return start <= page.endElementIndex && end >= page.startElementIndex;
}
