/*
 * Shows a serial as a moving window of whole chapters. A list of chapters, from the device or the
 * server, goes through takeNewestChapters into setChapters, which gives the same list to the
 * kernel, the download manager and the reader. The first list also opens the saved place. When the
 * strip comes to rest, currentPageChanged notes the chapter in sight and asks for more at an end
 * or for the neighbours. A chapter's outlineIndex is used as its position in chapters, and pages
 * has to stay in step with the grid's cells.
 */
#include "app/Reader/Cartoon/ZQOriginalCartoonViewController.h"

#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"

// Opening

void ZQOriginalCartoonViewController::viewDidLoad() {
    view()->setBackgroundColor(Qt::white);
    // Added before the base class sets up its own views, so it lies beneath them and shows while
    // the grid is hidden.
    const auto loadingBgImage = make<UIImageView>(UIImage::imageNamed("reader_cartoon_loading_bg"));
    loadingBgImage->setFrame(view()->bounds());
    loadingBgImage->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    loadingBgImage->setContentMode(UIView::Center);
    view()->addSubview(loadingBgImage);
    ZQCartoonContentViewController::viewDidLoad();
}

void ZQOriginalCartoonViewController::loadKernelData() {
    grid->setBackgroundColor(Qt::white);
    grid->itemSpacing = 0;
    grid->setHidden(true);
    SerialChapters::loadFlags(book);
    // What the phone has is shown as soon as the reader around has its parts. The server may be silent for
    // long.
    newestChapters = make<NewestChapters>(book);
    connect(newestChapters.get(), &NewestChapters::haveCome, this,
            &ZQOriginalCartoonViewController::takeNewestChapters);
    const AsyncTask<SerialChapters::List> newest = newestChapters->load();
    const SerialChapters::List known = SerialChapters::known(*book);
    if (known.isEmpty())
        showLoadingWhile(this, newest);
    else
        mainQueue(this, [this, known] { takeNewestChapters(known); });
    newest.continueWith(this, [this, needsIt = known.isEmpty()](const AsyncTask<SerialChapters::List>& list) {
        if (list.succeeded()) return takeNewestChapters(list.result());
        // The error is taken in either case, but shown only if there was no known list to read
        // from.
        const Error failure = list.takeError();
        if (needsIt && !isClosed)
            SerialChapters::showFailure(failure, this, [this] { reader().closeCartoonView(); });
    });
}

void ZQOriginalCartoonViewController::takeNewestChapters(const QList<Ref<ZQOutline>>& newest) {
    if (isClosed) return;
    // Zero means that this is the first usable list: it is taken as it is and the saved place is
    // opened. Later lists are joined to the kernel's rows without moving the reader. If 10
    // readable chapters become 12, the last one may have got a neighbour to load.
    const qsizetype known = chapters.size();
    const SerialChapters::List rows = known ? SerialChapters::continued(kernel->chapters(), newest) : newest;
    if (!rows.isEmpty()) setChapters(rows);
    if (!known) return reloadData();
    if (chapters.size() > known && !pages.isEmpty()) loadNeighbours();
}

void ZQOriginalCartoonViewController::setChapters(const QList<Ref<ZQOutline>>& rows) {
    chapters = SerialChapters::readable(rows);
    int pagesBefore = 0;
    for (const Ref<ZQOutline>& chapter : std::as_const(chapters)) {
        SerialChapters::locate(*book, *chapter, true);
        cartoonChapter(*chapter).setIsFileExist(SerialChapters::isHere(*chapter));
        // Page counts of 20, 15 and 30 give starts of 0, 20 and 35.
        chapter->startPageCount = pagesBefore;
        pagesBefore += chapter->pageCount;
    }
    kernel->setChapters(rows);
    kernel->setOutlines(chapters);
    cartoonDownLoadManager->setBook(book);
    cartoonDownLoadManager->setOutlines(chapters);
    // Comes last, because the reader reads the kernel's chapters and the new total at once.
    reader().resetLeftViewChapterInfo();
}

void ZQOriginalCartoonViewController::reloadData() {
    if (chapters.isEmpty() || isClosed) return;
    pages.clear();
    grid->reloadData();
    grid->setHidden(true);
    curReadBookmark = ZQBookMarkDatabaseManager::curReadBookmarkForBook(book->bookId);
    // value gives null for an index outside the list, so a mark in a chapter that is not there
    // falls back to the first chapter.
    const bool hasPlace = curReadBookmark && chapters.value(curReadBookmark->chapterIndex);
    hasPlace ? gotoPageWithBookMark(curReadBookmark) : showChapter(0, 0);
}

void ZQOriginalCartoonViewController::stopUsingKernel() {
    // A request made earlier is no longer the newest one after this.
    ++newestRequest;
    removePrompt();
    ZQCartoonContentViewController::stopUsingKernel();
    cartoonDownLoadManager->puaseDownloadOutlines();
    // counts is emptied first, so the loop runs over a list of its own even if a cancelled task
    // touches the member.
    for (AsyncTask<>& count : std::exchange(counts, {}))
        count.cancel();
}

// Lying across, a serial scrolls downwards only.
void ZQOriginalCartoonViewController::didRotateFromInterfaceOrientation(UIInterfaceOrientation former) {
    // If the reader was upright before, it lies across now. Turning back does not restore sideways
    // scrolling.
    if (!isLandscape(former)) setScrollHorizonal(false);
}

// Going somewhere

void ZQOriginalCartoonViewController::gotoPageWithBookMark(const Ref<ZQBookMark>& mark) {
    showChapter(mark->chapterIndex, mark->pageIndex(), mark->placeInPicture());
}

bool ZQOriginalCartoonViewController::isAtEnd() const {
    // The window may end before the serial does: with 12 chapters it has to reach index 11. The
    // test for empty pages comes first because chapterAtEnd reads the last page.
    return !pages.isEmpty() && chapterAtEnd(NextSide) + 1 == chapters.size() &&
           ZQCartoonContentViewController::isAtEnd();
}

void ZQOriginalCartoonViewController::gotoNextChapter() {
    if (currentCartoonChapter + 1 < chapters.size()) return showChapter(currentCartoonChapter + 1, 0);
    ZQHUD::alertWithMessage("当前已在最后一章");
}

void ZQOriginalCartoonViewController::gotoPrevChapter() {
    if (currentCartoonChapter > 0) return showChapter(currentCartoonChapter - 1, 0);
    ZQHUD::alertWithMessage("当前已在第一章");
}

void ZQOriginalCartoonViewController::gridViewScroll() { ZQHUD::hideHUDInView(view(), false); }

void ZQOriginalCartoonViewController::currentPageChanged() {
    using enum ZQGridView::SlideDirection;
    // Read and cleared in one step, even if no page is shown, so that one drag is not taken for a
    // pull again at the next rest.
    const auto slide = std::exchange(grid->slideDirection, NoSlide);
    const Ref<ZQOutline> shown = currentShowingOutline();
    if (!shown || isClosed) return;
    // progressValue and trimWindow go by this, so it is set before the base class and the loading
    // below run.
    currentCartoonChapter = shown->outlineIndex;
    book->setCurrentChapterNo(currentCartoonChapter);
    ZQCartoonContentViewController::currentPageChanged();

    // Only a drag towards an end that the strip has already reached counts as a pull beyond it.
    if ((slide == SlideUp || slide == SlideLeft) && grid->scrollToMaxOffset())
        loadBeyondEnd(NextSide);
    else if ((slide == SlideDown || slide == SlideRight) && grid->scrollToMinOffset())
        loadBeyondEnd(PrevSide);
    else
        loadNeighbours();
}

// The window

void ZQOriginalCartoonViewController::loadingCurrentChapterWithOutline(const ZQOutline& chapter,
                                                                       int pageIndex,
                                                                       std::optional<double> shareAbove) {
    const auto pagesOf = [this](int index) {
        // The first chapter asks for index -1 and the last for one past the end; both give no
        // pages.
        return chapters.value(index) ? chapters[index]->imageInfos : QList<ZQImageInfo>();
    };
    const QList<ZQImageInfo> before = pagesOf(chapter.outlineIndex - 1);
    grid->scrollView()->setContentOffset(grid->scrollView()->contentOffset(), false); // ends a movement
    pages = before + chapter.imageInfos + pagesOf(chapter.outlineIndex + 1);
    grid->reloadData();
    grid->setHidden(false);
    setScrollMinRange();
    // With 20 pages before the chapter, pageIndex 4 becomes page 25 of the strip. In a chapter of
    // 30 pages, 99 is held to 29 and becomes page 50. The chapter needs at least one page, or the
    // upper bound would fall below the lower.
    gotoPageNum(int(before.size()) + std::clamp(pageIndex, 0, int(chapter.imageInfos.size()) - 1) + 1,
                shareAbove);
}

int ZQOriginalCartoonViewController::chapterAtEnd(PageSide side) const {
    // pages must not be empty here.
    return (side == PrevSide ? pages.first() : pages.last()).outlineIndex;
}

void ZQOriginalCartoonViewController::addToWindow(const ZQOutline& chapter) {
    const int count = int(chapter.imageInfos.size());
    if (pages.isEmpty() || count == 0) return;
    // A window of chapters 4 to 6 takes 7 at the back or 3 at the front. Chapter 8 would leave a
    // gap and 5 would be there twice, so both are ignored. pages changes before the grid is told,
    // because the grid asks it for the number of cells.
    if (chapter.outlineIndex == chapterAtEnd(NextSide) + 1) {
        pages << chapter.imageInfos;
        grid->loadBackData(count);
        trimWindow(PrevSide);
    } else if (chapter.outlineIndex == chapterAtEnd(PrevSide) - 1) {
        pages = chapter.imageInfos + pages;
        grid->loadFrontData(count);
        trimWindow(NextSide);
    }
    setScrollMinRange();
}

// Never a neighbour of the chapter in sight: it would come back at once, and push out the other one.
void ZQOriginalCartoonViewController::trimWindow(PageSide side) {
    constexpr int largeWindow = 200, smallestWindow = 100;
    const int outermost = chapterAtEnd(side);
    const int count = int(std::ranges::count(pages, outermost, &ZQImageInfo::outlineIndex));
    // Of 230 pages an outermost chapter of 60 may go, since 170 remain. Of 210 pages one of 120
    // stays, since only 90 would be left.
    if (pages.size() < largeWindow || pages.size() - count < smallestWindow) return;
    if (std::abs(outermost - currentCartoonChapter) <= 1) return;
    pages.remove(side == PrevSide ? 0 : pages.size() - count, count);
    side == PrevSide ? grid->removeFrontData(count) : grid->removeBackData(count);
}

// A pull at an end is only noticed in a strip that can be dragged.
void ZQOriginalCartoonViewController::setScrollMinRange() {
    // One point more than the view in the scrolling direction is enough: a view of 375 by 667 that
    // scrolls down gets content at least 668 high. expandedTo leaves larger content as it is.
    const QSizeF least = view()->size() + (book->scrollHorizonal ? QSizeF(1, 0) : QSizeF(0, 1));
    grid->scrollView()->setContentSize(grid->scrollView()->contentSize().expandedTo(least));
}

#include "moc_ZQOriginalCartoonViewController.cpp"
