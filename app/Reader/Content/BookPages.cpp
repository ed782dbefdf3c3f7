#include "app/Reader/Content/BookPages.h"

#include <algorithm>

namespace {

template <typename Test>
Ref<ZQOutline> findLast(const QList<Ref<ZQOutline>>& outlines, Test isWanted) {
    const auto found = std::find_if(outlines.rbegin(), outlines.rend(),
                                    [&](const Ref<ZQOutline>& outline) { return isWanted(*outline); });
    return found == outlines.rend() ? nullptr : *found;
}

}

BookPages::BookPages(ZQKernel* kernel) : kernel(kernel) {
    if (kernel) chapters = kernel->outlines();
}

QList<Ref<ZQOutline>> BookPages::entries() const {
    return kernel ? kernel->chapters() : QList<Ref<ZQOutline>>();
}

int BookPages::positionOf(const ZQOutline& chapter) const {
    return kernel ? kernel->positionInOutlines(chapter.outlineIndex) : ZQKernel::NotFound;
}

Ref<ZQOutline> BookPages::chapter(qint64 outlineIndex) const {
    if (!kernel || !std::in_range<int>(outlineIndex)) return nullptr;
    return chapters.value(kernel->positionInOutlines(int(outlineIndex)));
}

Ref<ZQOutline> BookPages::chapterBefore(const ZQOutline& chapter) const {
    return chapters.value(positionOf(chapter) - 1);
}

Ref<ZQOutline> BookPages::chapterAfter(const ZQOutline& chapter) const {
    return chapters.value(positionOf(chapter) + 1);
}

BookPages::Position BookPages::positionOfPage(int numberInBook) const {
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
    return page.pageNumber >= 0 && page.pageNumber + 1 >= page.outline->pageCount &&
           !chapterAfter(*page.outline);
}

Ref<ZQOutline> BookPages::entryWithPage(int numberInBook) const {
    return findLast(entries(), [&](const ZQOutline& entry) {
        return entry.isExist && entry.startPageCount <= numberInBook;
    });
}

Ref<ZQOutline> BookPages::entryOnPage(const Page& page, int maxLevel) const {
    const ZQOutline& chapter = *page.outline;
    const Ref<ZQOutline> found = findLast(entries(), [&](const ZQOutline& entry) {
        return entry.chapterIndex >= chapter.chapterIndex && entry.startByte == chapter.startByte &&
               entry.pageIndex <= page.pageNumber && entry.level <= maxLevel &&
               entry.documentPath == chapter.documentPath;
    });
    return found ? found : page.outline;
}
