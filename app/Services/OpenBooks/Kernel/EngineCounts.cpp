/*
 * Counts the pages of a book or of one chapter in a ZQParserOperation and enters the outcome in
 * the outlines on the main queue. Both ways go through startCounting, which runs a counting
 * function and gets a Count: whether it finished, the pages, and a keep function that does the
 * entering. A count that was cancelled meanwhile is never kept. The book's count uses the layout
 * saved on the disk if it fits the files, and otherwise lays out one file after the other; the
 * chapter's lays out its one file afresh.
 */
#include "app/Services/OpenBooks/Kernel/ZQEngineKernel.h"

#include <QFileInfo>

#include <algorithm>
#include <numeric>

namespace {

// Whether the layout is that of these files. Serials grow.
bool belongsTo(const ZQBookLayoutCache& layout, const QList<Ref<ZQOutline>>& files) {
    // Lists of different length are unequal as well, so a layout that passes has its entry i for
    // file i.
    return std::ranges::equal(layout.htmlLayoutCaches, files, [](const auto& pages, const auto& file) {
        return pages.htmlFile == QFileInfo(file->documentPath).fileName() &&
               pages.startByte == file->startByte;
    });
}

}

void ZQEngineKernel::startCounting(const Counting& counting, const CountCompletion& completion,
                                   Cancelled cancelled, std::function<void()> atEnd) {
    // The functions passed in hold a bare this. It stays valid while they run because self, and
    // later kernel, holds a reference.
    auto work = [self = Ref(this), counting, completion, cancelled, atEnd,
                 started = int(cancels)](ZQParserOperation& operation) mutable {
        const Count outcome = counting(operation);
        operation.setIsFinishUsingKernel(true);
        // The kernel goes along, so that it doesn't end on this thread.
        mainQueue(nullptr, [kernel = std::move(self), operation = Ref(&operation), outcome, completion,
                            cancelled, atEnd, started] {
            // Asked only here, on the main queue, since endCounts may come after the counting is
            // done but before this runs. It raises cancels, which then differs from the value
            // taken at the start.
            const bool isCancelled = operation->isCancelled() || kernel->cancels != started;
            if (!isCancelled && outcome.keep) outcome.keep();
            // Runs for cancelled counts too, so that computesPages doesn't stay set.
            atEnd();
            if (isCancelled && cancelled == Cancelled::EndsSilently) return;
            if (completion) completion(outcome.finished && !isCancelled, outcome.pages);
        });
    };
    const auto operation = ZQParserOperation::operationWithTask(std::move(work), false);
    operation->owner = this;
    ZQParserOperation::addOperation(operation);
}

void ZQEngineKernel::startBookCount(const Counting& counting, const CountCompletion& completion,
                                    Cancelled cancelled) {
    // Only the newest count may clear computesPages. If count 2 starts while 1 runs, the end of 1
    // finds 1 != 2 and leaves it set, and the end of 2 clears it.
    const int number = ++newestBookCount;
    computesPages = true;
    startCounting(counting, completion, cancelled, [this, number] {
        if (number == newestBookCount) computesPages = false;
    });
}

void ZQEngineKernel::startChapterCount(const Counting& counting, const CountCompletion& completion,
                                       Cancelled cancelled) {
    startCounting(counting, completion, cancelled, [] {});
}

void ZQEngineKernel::endCounts() {
    // Makes outcomes stale that already wait for the main queue.
    ++cancels;
    ++newestBookCount;
    computesPages = false;
    ZQParserOperation::cancelTasksOf(this);
}

void ZQEngineKernel::getTotalPageCountWithCompletion(const CountCompletion& completion) {
    // The style may change while pages are counted.
    const QString cachePath = ZQBookLayoutCache::cachedPathForBook(documentPath(), *pageStyle());
    startBookCount(
        [this, cachePath](const ZQParserOperation& operation) { return countBook(operation, cachePath); },
        completion, Cancelled::EndsSilently);
}

ZQEngineKernel::Count ZQEngineKernel::countBook(const ZQParserOperation& operation,
                                                const QString& cachePath) {
    const QList<Ref<ZQOutline>> files = outlines();
    std::optional<ZQBookLayoutCache> layout = ZQBookLayoutCache::load(cachePath);
    bool isComplete = layout && belongsTo(*layout, files);
    if (!isComplete) {
        // A layout that doesn't fit is dropped first, as layOutBook appends to what it gets.
        layout.emplace();
        isComplete = layOutBook(operation, files, *layout);
        // layOutBook returns false for a cancelled pass and for a file without pages alike. Only
        // the first ends the count; the second merely keeps the layout from being saved.
        if (operation.isCancelled()) return {};
        if (isComplete) layout->save(cachePath);
    }

    Count count{true};
    QList<int> weights;
    for (int i = 0; i < files.size(); ++i) {
        if (operation.isCancelled()) return {};
        weights << weightedTextCount(*files[i], layout->htmlLayoutCaches[i].weightedTextCount);
        // A file that exists has at least one page, as in keepCounts. Files of 12 and 0 pages and
        // a missing one give 12 + 1 = 13.
        if (files[i]->isExist) count.pages += std::max(1, layout->getPageCount(i));
    }
    // Takes copies, because it runs after this function has returned. An incomplete layout still
    // gives numbers to the outlines, but doesn't become the layout cache, where
    // pageCountInChapterNumber would take its gaps for real counts.
    count.keep = [this, layout = *layout, weights, isComplete] {
        keepCounts(layout, weights);
        if (isComplete) setLayoutCache(layout);
    };
    return count;
}

// Whether every file has pages.
bool ZQEngineKernel::layOutBook(const ZQParserOperation& operation, const QList<Ref<ZQOutline>>& files,
                                ZQBookLayoutCache& layout) {
    bool isComplete = !files.isEmpty();
    ZQParserOperation::BookPass pass;
    for (const Ref<ZQOutline>& file : files) {
        // Stands between two files, when layOutOnce has already let go of its EngineUse.
        pass.giveWay();
        if (operation.isCancelled()) return false;
        ZQHtmlLayoutCache pages;
        if (!file->isExist || !layOut(operation, *file, pages)) isComplete = false;
        // Added for missing and failed files too, so that both lists keep the same positions.
        layout.htmlLayoutCaches << pages;
    }
    return isComplete;
}

// Again when another book has taken the engine meanwhile.
bool ZQEngineKernel::layOut(const ZQParserOperation& operation, const ZQOutline& outline,
                            ZQHtmlLayoutCache& pages) {
    while (!operation.isCancelled()) {
        // A try counts only if the number of interruptions is the same before and after. If it
        // went from 3 to 4, the pages are thrown away, whatever layOutOnce said, and the file is
        // laid out anew.
        const int before = interruptedLayouts();
        pages = {};
        const bool isDone = layOutOnce(outline, pages);
        if (interruptedLayouts() == before) return isDone;
    }
    return false;
}

bool ZQEngineKernel::layOutOnce(const ZQOutline& outline, ZQHtmlLayoutCache& pages) {
    const EngineUse use = useEngine();
    if (!use) return false;
    const engine::CEBookParams params = paramsFor(outline);
    engine::PageInfo info;
    const int count = engineFace().getPageCount(params, 1);
    // A negative count is a failure. Zero is a valid answer: no layout is fetched then, and the
    // entry is stored without pages or anchors.
    if (count < 0 || (count > 0 && !engineFace().getLayoutInfo(params, info))) return false;
    pages.htmlFile = QFileInfo(outline.documentPath).fileName();
    pages.startByte = outline.startByte;
    pages.endByte = outline.endByte;
    pages.weightedTextCount = measureText(outline);
    for (const engine::PageRange& page : info.getPageRanges())
        pages.pageInfos << page;
    for (const engine::PageAnchor& anchor : info.getAnchors())
        pages.anchors << ZQAnchor{QString::fromStdString(anchor.getName()), anchor.getPageIndex(),
                                  anchor.getStartElementIndex()};
    return true;
}

// The order matters: first the pages of each file, then the place of each labelled entry within
// its file, and last numberPages, which adds up both.
void ZQEngineKernel::keepCounts(const ZQBookLayoutCache& layout, const QList<int>& weights) {
    const QList<Ref<ZQOutline>> files = outlines();
    for (int i = 0; i < files.size(); ++i) {
        if (!files[i]->isExist) continue;
        files[i]->pageCount = std::max(1, layout.getPageCount(i));
        files[i]->weightedTextCount = weights.value(i, -1);
    }
    for (const Ref<ZQOutline>& entry : chapters()) {
        const int position = positionInOutlines(entry->outlineIndex);
        if (position == NotFound || !files[position]->isExist || entry->anchorLabel.isEmpty()) continue;
        layout.place(*entry, position);
    }
    numberPages();
}

// Files of 3 and 5 pages with a missing one between them start at 0 and 3, and the total is 8. An
// entry with pageIndex 2 in the last file then starts at 3 + 2 = 5.
void ZQEngineKernel::numberPages() {
    const QList<Ref<ZQOutline>> files = outlines();
    int pagesBefore = 0;
    for (const Ref<ZQOutline>& file : files) {
        if (!file->isExist) continue;
        file->startPageCount = pagesBefore;
        pagesBefore += file->pageCount;
    }
    for (const Ref<ZQOutline>& entry : chapters()) {
        const int position = positionInOutlines(entry->outlineIndex);
        if (position == NotFound || !files[position]->isExist) continue;
        entry->startPageCount = files[position]->startPageCount + entry->pageIndex;
    }
    setTotalPageNumber(pagesBefore);
}

void ZQEngineKernel::getPageCountWithChapterNum(int chapter, const CountCompletion& completion) {
    startChapterCount(
        [this, chapter](const ZQParserOperation& operation) { return countChapter(operation, chapter); },
        completion, Cancelled::EndsSilently);
}

// Leaves the saved layout, the start pages and the book's total alone. A file that can't be laid
// out still counts as at least one page.
ZQEngineKernel::Count ZQEngineKernel::countChapter(const ZQParserOperation& operation, int chapter) {
    const Ref<ZQOutline> outline = outlines().value(chapter);
    if (!outline) return {};
    const ZQParserOperation::Precedence beforeBook;
    ZQBookLayoutCache layout;
    layout.htmlLayoutCaches.resize(1);
    layOut(operation, *outline, layout.htmlLayoutCaches.first());
    const int pages = std::max(1, layout.getPageCount(0));
    return {true, pages, [this, outline, layout, pages] {
                outline->pageCount = pages;
                int first = -1, last = -1;
                // The last page is number pages - 1, and its last element, counted from zero,
                // gives the number of elements: 41 makes 42.
                if (layout.getPageStartIndex(first, last, pages - 1, 0)) outline->elementCount = last + 1;
                for (const Ref<ZQOutline>& entry : chapters()) {
                    if (entry->outlineIndex != outline->outlineIndex || entry->anchorLabel.isEmpty())
                        continue;
                    // The layout holds this one file, so its position is 0 whatever the chapter's
                    // number.
                    layout.place(*entry, 0);
                }
            }};
}

// Without a layout cache the engine is asked at once, on the caller's thread. NotFound means an
// unknown chapter or no use of the engine.
int ZQEngineKernel::pageCountInChapterNumber(int chapter) {
    if (const auto layout = layoutCache()) return std::max(1, layout->getPageCount(chapter));
    const Ref<ZQOutline> outline = outlines().value(chapter);
    const EngineUse use = outline ? useEngine() : EngineUse();
    return use ? std::max(1, engineFace().getPageCount(paramsFor(*outline), 1)) : NotFound;
}

std::optional<ZQBookLayoutCache> ZQEngineKernel::layoutCache() const {
    std::lock_guard lock(layoutMutex);
    // A copy, so that the caller can go on with it unlocked while setLayoutCache replaces the
    // original.
    return layout;
}

void ZQEngineKernel::setLayoutCache(const std::optional<ZQBookLayoutCache>& newLayout) {
    std::lock_guard lock(layoutMutex);
    layout = newLayout;
}
