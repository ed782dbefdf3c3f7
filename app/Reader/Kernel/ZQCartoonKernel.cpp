/*
 * Reads the pictures of a book's chapters through the engine and turns them into page lists and
 * page counts. Counting runs in two halves: countBook and countChapter gather results in local
 * lists, and the closure they return with the count is what writes them to the outlines. A
 * cancelled or failed count therefore leaves the outlines as they were. A file's page count is
 * never below one, in the single chapter as in the whole book, so that both give the same numbers.
 */
#include "app/Reader/Kernel/ZQCartoonKernel.h"

#include "engine/entry/CEpubInterface.h"

namespace {
engine::CEpubInterface& epub() { return engine::CEpubInterface::getInstance(); }
}

bool ZQCartoonKernel::isCartoon() { return epub().isCartoon(documentPath().toStdString()); }

// The pictures of a chapter are its pages.
QList<ZQImageInfo> ZQCartoonKernel::readPages(const ZQOutline& chapter, int position) {
    QList<ZQImageInfo> pages;
    // Held until the method returns, so the whole loop over the engine's records runs under it. If
    // it can't be had, the chapter comes back without pictures.
    const EngineUse use = useEngine();
    if (!use) return pages;
    // The last value is the list's size before the picture is added, so three pictures get 0, 1
    // and 2.
    for (const engine::ImageRecord& image : epub().getCartoonPageList(paramsFor(chapter)))
        pages << ZQImageInfo{QString::fromStdString(image.source), QSizeF(image.width, image.height),
                             position, int(pages.size())};
    return pages;
}

int ZQCartoonKernel::findPage(const ZQOutline& chapter) {
    // An entry without an anchor keeps the page index it already has. With one, the engine is
    // asked, and a negative answer becomes page 0.
    if (chapter.anchorLabel.isEmpty()) return chapter.pageIndex;
    const EngineUse use = useEngine();
    if (!use) return 0;
    return std::max(
        0, epub().getCartoonPageIndexByAnchor(paramsFor(chapter), chapter.anchorLabel.toStdString()));
}

void ZQCartoonKernel::getTotalPageCountWithCompletion(const CountCompletion& completion) {
    startBookCount([this](const ZQParserOperation& operation) { return countBook(operation); }, completion,
                   Cancelled::IsReported);
}

ZQEngineKernel::Count ZQCartoonKernel::countBook(const ZQParserOperation& operation) {
    const QList<Ref<ZQOutline>> files = outlines();
    const QList<Ref<ZQOutline>> entries = chapters();
    QList<QList<ZQImageInfo>> pages;
    QList<int> entryPages;
    Count count;
    ZQParserOperation::BookPass pass;
    for (int i = 0; i < files.size(); ++i) {
        // No EngineUse is held here, as readPages lets go of its own when it returns.
        pass.giveWay();
        // Returning here leaves finished and keep unset, so half a count is not written anywhere.
        if (operation.isCancelled()) return count;
        // A file that doesn't exist still adds an empty list, because keep matches pages to files
        // by position.
        pages << (files[i]->isExist ? readPages(*files[i], i) : QList<ZQImageInfo>());
        // Files with 12 pictures, with none and missing altogether give 12 + 1 + 0 = 13 pages.
        if (files[i]->isExist) count.pages += std::max(1, int(pages.last().size()));
    }
    for (const Ref<ZQOutline>& entry : entries) {
        if (operation.isCancelled()) return count;
        entryPages << findPage(*entry);
    }
    count.finished = true;
    // The lists are captured by value, so keep can run after this method has returned.
    count.keep = [this, files, pages, entries, entryPages, total = count.pages] {
        int pagesBefore = 0;
        // Each start is the sum of the pages before it: files of 12 pages, missing, and 5 pages
        // start at 0, not at all, and 12. This loop has to come first, since the entries below add
        // to these starts.
        for (int i = 0; i < files.size(); ++i) {
            if (!files[i]->isExist) continue;
            files[i]->imageInfos = pages[i];
            files[i]->pageCount = std::max(1, int(pages[i].size()));
            files[i]->startPageCount = pagesBefore;
            pagesBefore += files[i]->pageCount;
        }
        for (int i = 0; i < entries.size(); ++i) {
            // An entry whose file isn't among the outlines is left alone. Otherwise page 3 of a
            // file that starts at 12 gives 15.
            const int position = positionInOutlines(entries[i]->outlineIndex);
            if (position == NotFound) continue;
            entries[i]->pageIndex = entryPages[i];
            entries[i]->startPageCount = files.value(position)->startPageCount + entryPages[i];
        }
        setTotalPageNumber(total);
    };
    return count;
}

void ZQCartoonKernel::getPageCountWithChapterNum(int chapter, const CountCompletion& completion) {
    startChapterCount([this, chapter](const ZQParserOperation&) { return countChapter(chapter); }, completion,
                      Cancelled::IsReported);
}

ZQEngineKernel::Count ZQCartoonKernel::countChapter(int chapter) {
    // value() gives null for a chapter out of range, and the answer is then an empty Count.
    const Ref<ZQOutline> outline = outlines().value(chapter);
    if (!outline) return {};
    const ZQParserOperation::Precedence beforeBook;
    const QList<ZQImageInfo> pages = readPages(*outline, chapter);
    const int count = std::max(1, int(pages.size()));
    // startPageCount is not touched, since it depends on the files before this one, which aren't
    // read here.
    return {true, count, [outline, pages, count] {
                outline->imageInfos = pages;
                outline->pageCount = count;
            }};
}

#include "moc_ZQCartoonKernel.cpp"
