#pragma once

#include "app/Services/OpenBooks/Kernel/ZQKernel.h"

#include <limits>

// Finds the way among a book's chapters, the entries of its contents and its pages, by what has been counted
// so far. A chapter is one of the kernel's `outlines`, an entry one of its `chapters`. Made for a question;
// without a kernel the book is empty.
class BookPages {
public:
    static constexpr int AnyLevel = std::numeric_limits<int>::max();
    // The numbers of pages whose chapter is still being counted.
    enum WaitingPage { NotPlaced = -1, LastOfChapter = -3, FirstOfChapter = -5 };
    using Page = ZQPageModelProtocol;
    struct Position {
        Ref<ZQOutline> chapter;
        int pageNumber = 0;
    };

    explicit BookPages(ZQKernel* kernel);

    // Null where there is none.
    Ref<ZQOutline> chapter(qint64 outlineIndex) const;
    Ref<ZQOutline> chapterUpTo(qint64 outlineIndex) const; // the last one up to there, or the first
    Ref<ZQOutline> chapterBefore(const ZQOutline& chapter) const;
    Ref<ZQOutline> chapterAfter(const ZQOutline& chapter) const;
    Ref<ZQOutline> lastChapter() const { return chapters.value(chapters.size() - 1); }
    int positionOf(const ZQOutline& chapter) const; // as the kernel is asked for it

    // Pages of the book count from 0. A page past the end is the first one.
    static int numberInBook(const Page& page) { return page.outline->startPageCount + page.pageNumber; }
    Position positionOfPage(int numberInBook) const;
    bool isFirst(const Page& page) const;
    bool isLast(const Page& page) const;

    // The last entry that begins there or before, in whichever chapter.
    Ref<ZQOutline> entryWithPage(int numberInBook) const;
    Ref<ZQOutline> entryOnPage(const Page& page, int maxLevel = AnyLevel) const; // else the page's chapter
    QString entryNameAt(const ZQOutline& chapter, int elementIndex) const;

private:
    // Up to a whole page, or up to one of its elements.
    static constexpr int AnyElement = std::numeric_limits<int>::max();
    Ref<ZQOutline> entryAt(const ZQOutline& chapter, int pageNumber, int maxLevel = AnyLevel,
                           int elementIndex = AnyElement) const;

    ZQKernel* kernel;
    QList<Ref<ZQOutline>> chapters;
};
