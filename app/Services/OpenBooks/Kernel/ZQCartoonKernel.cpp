/*
 * Counts a comic's pages by asking the engine for the pictures of each file, since every picture
 * is a page. Both counts hand their work to the base class and get back a Count. The work itself
 * changes no chapter: it gathers its results in lists of its own and leaves the changes to the
 * function in keep, so a book count that is cancelled halfway leaves the chapters as they were.
 */
#include "app/Services/OpenBooks/Kernel/ZQCartoonKernel.h"

#include "engine/entry/CEpubInterface.h"

namespace {

engine::CEpubInterface& comicEngine() { return engine::CEpubInterface::getInstance(); }

void keepPages(ZQOutline& chapter, const QList<ZQImageInfo>& pages) {
    chapter.imageInfos = pages;
    chapter.pageCount = int(pages.size());
}

}

bool ZQCartoonKernel::isCartoon() { return comicEngine().isCartoon(documentPath().toStdString()); }

// The pictures of a chapter are its pages; one without any has none.
QList<ZQImageInfo> ZQCartoonKernel::readPages(const ZQOutline& chapter, int position) {
    QList<ZQImageInfo> pages;
    // Held until the list is complete. The lock is taken anew for each file, so others can have
    // the engine between two files of a book count.
    const EngineUse use = useEngine();
    if (!use) return pages;
    // The index is the size of the list before the picture is added, so pages count from 0 within
    // their chapter.
    for (const engine::ImageRecord& image : comicEngine().getCartoonPageList(paramsFor(chapter)))
        pages << ZQImageInfo{QString::fromStdString(image.source), QSizeF(image.width, image.height),
                             position, int(pages.size())};
    return pages;
}

// An entry without an anchor keeps the page it has. An anchor that the engine doesn't find, or an
// engine without this book, gives page 0.
int ZQCartoonKernel::findPage(const ZQOutline& chapter) {
    if (chapter.anchorLabel.isEmpty()) return chapter.pageIndex;
    const EngineUse use = useEngine();
    if (!use) return 0;
    return std::max(
        0, comicEngine().getCartoonPageIndexByAnchor(paramsFor(chapter), chapter.anchorLabel.toStdString()));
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
        pass.giveWay();
        // Cancelling is noticed here between files; the count returned then isn't marked as
        // finished and has nothing to keep.
        if (operation.isCancelled()) return count;
        // A file that doesn't exist adds an empty list too, so that pages[i] goes on belonging to
        // files[i].
        pages << (files[i]->isExist ? readPages(*files[i], i) : QList<ZQImageInfo>());
        count.pages += int(pages.last().size());
    }
    for (const Ref<ZQOutline>& entry : entries) {
        if (operation.isCancelled()) return count;
        entryPages << findPage(*entry);
    }
    count.finished = true;
    // Captures copies of the lists, as the local ones are gone when this runs. The lists hold
    // references to the outlines themselves, which are what it changes.
    count.keep = [this, files, pages, entries, entryPages] {
        for (int i = 0; i < files.size(); ++i)
            if (files[i]->isExist) keepPages(*files[i], pages[i]);
        for (int i = 0; i < entries.size(); ++i)
            entries[i]->pageIndex = entryPages[i];
        // Comes last, when the chapters have their new page counts and the entries their new
        // pages.
        numberPages();
    };
    return count;
}

void ZQCartoonKernel::getPageCountWithChapterNum(int chapter, const CountCompletion& completion) {
    startChapterCount([this, chapter](const ZQParserOperation&) { return countChapter(chapter); }, completion,
                      Cancelled::IsReported);
}

ZQEngineKernel::Count ZQCartoonKernel::countChapter(int chapter) {
    // value() gives a null reference for a chapter outside the list, which ends as an unfinished
    // count.
    const Ref<ZQOutline> outline = outlines().value(chapter);
    if (!outline) return {};
    const ZQParserOperation::Precedence beforeBook;
    const QList<ZQImageInfo> pages = readPages(*outline, chapter);
    return {true, int(pages.size()), [outline, pages] { keepPages(*outline, pages); }};
}

#include "moc_ZQCartoonKernel.cpp"
