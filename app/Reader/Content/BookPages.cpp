/*
 * Answers where chapters, contents entries and pages lie, using the list of outlines taken from
 * the kernel on construction. Neighbours are found by position in that list, and a position off
 * either end gives null. The questions about entries share one search, entryAt. The kernel is not
 * owned and must outlive the object.
 */
#include "app/Reader/Content/BookPages.h"

#include <algorithm>

BookPages::BookPages(ZQKernel* kernel) : kernel(kernel) {
    if (kernel) chapters = kernel->outlines();
}

int BookPages::positionOf(const ZQOutline& chapter) const {
    return kernel ? kernel->positionInOutlines(chapter.outlineIndex) : ZQKernel::NotFound;
}

Ref<ZQOutline> BookPages::chapter(qint64 outlineIndex) const {
    // The kernel takes an int; a larger number counts as not found instead of being cut down to
    // some other chapter's.
    if (!kernel || !std::in_range<int>(outlineIndex)) return nullptr;
    return chapters.value(kernel->positionInOutlines(int(outlineIndex)));
}

Ref<ZQOutline> BookPages::chapterUpTo(qint64 outlineIndex) const {
    // Relies on chapters lying in ascending order. With indices 10, 20 and 30, asking for 25 gives
    // 20, 5 gives 10, and 99 gives 30.
    const auto behind = std::ranges::find_if(
        chapters, [&](const Ref<ZQOutline>& chapter) { return chapter->outlineIndex > outlineIndex; });
    return behind == chapters.begin() ? chapters.value(0) : *std::prev(behind);
}

Ref<ZQOutline> BookPages::chapterBefore(const ZQOutline& chapter) const {
    return chapters.value(positionOf(chapter) - 1);
}

Ref<ZQOutline> BookPages::chapterAfter(const ZQOutline& chapter) const {
    return chapters.value(positionOf(chapter) + 1);
}

BookPages::Position BookPages::positionOfPage(int numberInBook) const {
    // With chapters of 10 and 5 pages, page 12 is page 2 of the second, and page 15 falls back to
    // the first page. A chapter with no pages yet is passed over.
    const auto found = std::ranges::find_if(chapters, [&](const Ref<ZQOutline>& chapter) {
        return chapter->startPageCount + chapter->pageCount > numberInBook;
    });
    if (numberInBook <= 0 || found == chapters.end()) return {chapters.value(0), 0};
    return {*found, numberInBook - (*found)->startPageCount};
}

bool BookPages::isFirst(const Page& page) const {
    return page.pageNumber == 0 && !chapterBefore(*page.outline);
}

bool BookPages::isLast(const Page& page) const {
    // The check against 0 keeps waiting pages out: in an uncounted chapter, NotPlaced plus 1 would
    // otherwise reach a pageCount of 0.
    return page.pageNumber >= 0 && page.pageNumber + 1 >= page.outline->pageCount &&
           !chapterAfter(*page.outline);
}

Ref<ZQOutline> BookPages::entryAt(const ZQOutline& chapter, int pageNumber, int maxLevel,
                                  int elementIndex) const {
    using Place = std::pair<int, int>; // a book's contents may name them in any order
    const Place wanted(positionOf(chapter), pageNumber);
    Place best(0, 0);
    Ref<ZQOutline> found;
    for (const Ref<ZQOutline>& entry : kernel ? kernel->chapters() : QList<Ref<ZQOutline>>()) {
        const Place start(positionOf(*entry), entry->pageIndex);
        // Places compare by chapter, then by page. For page 4 of chapter 2, entries at (2,0),
        // (2,3) and (1,8) leave (2,3). An equal start passes, so the later of two entries on a
        // page wins.
        if (!entry->isExist || entry->level > maxLevel || start < best || start > wanted) continue;
        // Elements matter just on the wanted page itself; an entry on an earlier page begins
        // before them anyway.
        if (start == wanted && entry->elementIndex > elementIndex) continue;
        best = start;
        found = entry;
    }
    return found;
}

Ref<ZQOutline> BookPages::entryWithPage(int numberInBook) const {
    const auto [chapter, pageNumber] = positionOfPage(numberInBook);
    return chapter ? entryAt(*chapter, pageNumber) : nullptr;
}

Ref<ZQOutline> BookPages::entryOnPage(const Page& page, int maxLevel) const {
    const Ref<ZQOutline> found = entryAt(*page.outline, page.pageNumber, maxLevel);
    return found ? found : page.outline;
}

QString BookPages::entryNameAt(const ZQOutline& chapter, int elementIndex) const {
    const Ref<ZQOutline> itself = this->chapter(chapter.outlineIndex);
    // A chapter found here also proves that there is a kernel to ask.
    const int pageNumber = itself ? kernel->getPageIndexByElementIndex(elementIndex, itself) : 0;
    const Ref<ZQOutline> found = entryAt(chapter, pageNumber, AnyLevel, elementIndex);
    return found ? found->text : chapter.text;
}
