/*
 * Shows a comic as a strip of pages in a grid, remembers the reading place and handles bookmarks.
 * viewDidLoad builds the grid and asks the kernel for its page count; when that is done,
 * loadContent fills pages, reads the saved place and goes there. Scrolling that comes to rest
 * leads to currentPageChanged, which tells the reader and saves the place again. Pages are counted
 * from 1 in calls that take a number, but from 0 in pages and within a file. After
 * stopUsingKernel, isClosed holds back saving, syncing and messages to the reader.
 */
#include "app/Reader/Cartoon/ZQCartoonContentViewController.h"

#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/OpenBooks/DamagedFile.h"
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "app/Services/OpenBooks/Marks/ZQSyncManager.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Queue.h"
#include "platform/ui/input/ByHand.h"

namespace {
// The same page index serves as both ends of the range, which narrows it to one page of one file.
ZQBookMarkDatabaseManager::Marks bookmarksOnPage(const QString& bookId, const ZQImageInfo& page) {
    return ZQBookMarkDatabaseManager::bookmarksInRange(page.pageIndex, page.pageIndex, page.outlineIndex,
                                                       bookId);
}

ZQSyncManager::ChapterNames namesIn(ZQKernel& kernel) {
    // The names are read now and kept in the block, so a sync that asks for them later doesn't
    // need the kernel.
    return [known = ZQSyncManager::chapterNamesIn(kernel)] {
        return ZQSyncManager::NamesTask::withValue(known);
    };
}
}

// Opening

void ZQCartoonContentViewController::viewDidLoad() {
    UIViewController::viewDidLoad();
    view()->setClipsToBounds(true);
    grid = make<ZQGridView>(view()->bounds());
    grid->setBackgroundColor(Qt::black);
    grid->itemSpacing = 8;
    grid->zoomEnabled = true;
    grid->delegate = this;
    grid->dataSource = this;
    view()->addSubview(grid);
    // Taking the kernel out of the book passes it on once. If it is there and is a comic's, the
    // file needn't be opened again; otherwise this controller's own kernel loads it.
    const Ref<ZQKernel> opened = std::exchange(book->openedKernel, nullptr);
    if (auto* comic = qobject_cast<ZQCartoonKernel*>(opened.get()))
        kernel = comic;
    else
        kernel->loadDocumentWithFilePath(book->filePath);
    loadKernelData();
    connect(absence.get(), &Absence::hasBegun, this, &ZQCartoonContentViewController::sendBookmarks);
    connect(absence.get(), &Absence::hasEnded, this, &ZQCartoonContentViewController::fetchBookmarks);
    NotificationCenter::shared().addObserver(this, UserDidLoginNotification, [this](const Notification&) {
        // After a login the place on screen is handed over, unless the book has been closed.
        if (!isClosed) ZQBookMarkDatabaseManager::goOnFrom(curReadBookmark);
    });
}

void ZQCartoonContentViewController::loadKernelData() {
    // The count may finish after this controller has gone, hence the QPointer. An unfinished count
    // loads nothing.
    kernel->getTotalPageCountWithCompletion([self = QPointer(this)](bool finished, int) {
        if (self && finished) self->loadContent();
    });
}

void ZQCartoonContentViewController::loadContent() {
    // The files' pictures are joined in the order of the outlines, so that startPageCount is also
    // a file's first index in pages.
    for (const Ref<ZQOutline>& file : kernel->outlines())
        pages << file->imageInfos;
    // Read before reloadGridView, which goes to this place.
    curReadBookmark = ZQBookMarkDatabaseManager::curReadBookmarkForBook(book->bookId);
    reader().resetLeftViewChapterInfo();
    reloadGridView();
    // A comic without a single picture counts as damaged: the reader is told and the shelf
    // discards the file.
    if (!pages.isEmpty()) return fetchBookmarks();
    ZQHUD::alertWithMessage(damagedFileText(*book), view());
    ZQShelfInterface::discardUnreadableFile(book->bookId);
}

void ZQCartoonContentViewController::stopUsingKernel() {
    // Has to come before isClosed is set, since maySync refuses a closed book.
    sendBookmarks();
    isClosed = true;
    // Cells on screen stop rendering before the kernel they draw from is cancelled.
    for (ZQGridViewCell* cell : grid->visibleCells())
        static_cast<ZQCartoonPageView*>(cell)->stopRendering();
    kernel->cancel();
}

ZQCartoonContentDelegate& ZQCartoonContentViewController::reader() const {
    // Stands in when there is no delegate or the book is closed, so callers can send messages
    // without testing for either.
    static ZQCartoonContentDelegate nobody;
    return delegate && !isClosed ? *delegate.get() : nobody;
}

// The strip

UIInterfaceOrientationMask ZQCartoonContentViewController::supportedInterfaceOrientations() {
    return book->landscapeMode ? MaskLandscapeRight : MaskPortrait;
}

void ZQCartoonContentViewController::viewDidLayoutSubviews() {
    UIViewController::viewDidLayoutSubviews();
    // The estimated size is the view size of the last setup, so a difference means the screen has
    // turned or been resized. Other layout passes leave the strip alone.
    if (grid->estimatedItemSize != view()->size()) reloadGridView();
}

void ZQCartoonContentViewController::setScrollHorizonal(bool isHorizontal) {
    // The grid is rebuilt only if the direction really changes.
    if (std::exchange(book->scrollHorizonal, isHorizontal) != isHorizontal) reloadGridView();
}

// In a row the gap between two pages lies just beyond the screen.
void ZQCartoonContentViewController::setupGridView() {
    const bool isRow = book->scrollHorizonal;
    // With 8 between pages, a view 375 wide gets a grid 383 wide. Paging moves by the grid's
    // width, which is just one page and its gap, so each page comes to rest flush with the screen.
    grid->setFrame(view()->bounds().adjusted(0, 0, isRow ? grid->itemSpacing : 0, 0));
    grid->estimatedItemSize = view()->size();
    grid->scrollDiection = isRow ? ZQGridView::Horizontal : ZQGridView::Vertical;
    grid->setPagingEnabled(isRow);
    grid->setZoomScale(1);
}

void ZQCartoonContentViewController::reloadGridView() {
    // Held separately, because scrolling during the reload can save a new curReadBookmark before
    // the old place is reached.
    const Ref<ZQBookMark> position = curReadBookmark;
    setupGridView();
    grid->reloadData();
    if (pages.isEmpty() || isClosed) return;
    position ? gotoPageWithBookMark(position) : gotoPageNum(1);
}

// A picture that can't be read keeps an empty page.
QSizeF ZQCartoonContentViewController::gridViewSizeForCellAtIndex(ZQGridView*, int index) {
    const ZQImageInfo& page = pages[index];
    const QSizeF screen = view()->size();
    const double zoom = grid->zoomScale();
    if (page.imageSize.isEmpty()) return screen * zoom;
    // In a column a page fills the width, and its height follows from the picture. The size is
    // rounded to whole units.
    if (!book->scrollHorizonal) return (page.imageSizeFitWidth(screen.width()) * zoom).toSize();
    // In a row a page is never narrower than the screen. On 375 x 667, a picture that fits at 300
    // wide gets a cell 375 wide at zoom 1; at zoom 2 the cell is 600 wide and 1334 high.
    return {std::max(screen.width(), page.imageSizeFitSize(screen).width() * zoom), screen.height() * zoom};
}

Ref<ZQGridViewCell> ZQCartoonContentViewController::gridViewCellForIndex(ZQGridView*, int index) {
    // A used cell is taken back if there is one. It may still show another page, so picture and
    // bookmark are both set anew.
    Ref<ZQGridViewCell> cell = grid->dequeueReusableCellWithIdentifier(ZQCartoonPageView::identifier);
    if (!cell) cell = make<ZQCartoonPageView>();
    if (isClosed) return cell;
    auto* view = static_cast<ZQCartoonPageView*>(cell.get());
    view->showPage(pages[index], kernel);
    setBookMarkStateForPageView(view);
    return cell;
}

// The place

ZQCartoonPageView* ZQCartoonContentViewController::currentPageView() const {
    // Null before the grid is made and while no page is visible; the methods below rely on that
    // answer.
    return grid ? static_cast<ZQCartoonPageView*>(grid->visibleCell()) : nullptr;
}

Ref<ZQOutline> ZQCartoonContentViewController::currentShowingOutline() const {
    const ZQCartoonPageView* view = currentPageView();
    return view ? kernel->outlines().value(view->imageInfo().outlineIndex) : nullptr;
}

Ref<ZQOutline> ZQCartoonContentViewController::currentShowingChapter() const {
    const Ref<ZQOutline> file = currentShowingOutline();
    // A page belongs to a file, and the file names its chapter by an index of its own, so the
    // title takes a second lookup.
    return file ? kernel->chapters().value(file->chapterIndex) : nullptr;
}

int ZQCartoonContentViewController::currentShowingPageNum() const {
    const Ref<ZQOutline> file = currentShowingOutline();
    // The third page (index 2) of a file with 12 pages before it is 12 + 2 + 1 = 15. With no page
    // on screen the answer is 1.
    return file ? file->startPageCount + currentPageView()->imageInfo().pageIndex + 1 : 1;
}

bool ZQCartoonContentViewController::isAtEnd() const {
    return currentPageView() && grid->scrollToMaxOffset();
}

void ZQCartoonContentViewController::gridViewWillBeginDragging(ZQGridView*) {
    reader().hideToolbar();
    gridViewScroll();
}

void ZQCartoonContentViewController::gridViewDidEndDragging(ZQGridView*, bool willDecelerate) {
    // If the strip glides on, the page isn't settled yet.
    if (!willDecelerate) currentPageChanged();
}

void ZQCartoonContentViewController::gridViewDidScroll(ZQGridView*) {
    // Catches moves made by code, such as a jump to a page. Scrolls under the finger or while
    // gliding are passed over, so the place isn't saved at each step.
    if (!grid->scrollView()->isDragging() && !grid->scrollView()->isDecelerating()) currentPageChanged();
}

void ZQCartoonContentViewController::currentPageChanged() {
    using enum ZQGridView::SlideDirection;
    // Reading the direction also clears it, so the notice at the end of a trial comes once per
    // slide and not again when the page is reported without a new one.
    const auto slide = std::exchange(grid->slideDirection, NoSlide);
    reader().currentPageChanged();
    saveCurReadBookmark();
    const bool isReadToEnd = (slide == SlideUp || slide == SlideLeft) && grid->scrollToMaxOffset();
    if (isReadToEnd && book->isTrial() && !isClosed)
        ZQHUD::alertWithMessage("试读结束，购买后可以继续阅读", view());
}

void ZQCartoonContentViewController::saveCurReadBookmark() {
    // With no page visible, or after closing, the last saved place stays as it is.
    if (!currentPageView() || isClosed) return;
    const ZQImageInfo& page = currentPageView()->imageInfo();
    curReadBookmark = ZQBookMark::curReadBookmarkWithBookID(book->bookId, page.outlineIndex, page.pageIndex);
    // Besides the page, the place within it is kept, so a tall picture can be reopened partway
    // down.
    curReadBookmark->shareAbove = grid->shareAbove(*currentPageView());
    ZQBookMarkDatabaseManager::keepCurReadBookmark(curReadBookmark);
}

// Going somewhere

void ZQCartoonContentViewController::gotoPageNum(int number, std::optional<double> shareAbove) {
    if (pages.isEmpty()) return;
    // Numbers outside the book go to its nearest end: in a book of 120 pages, 0 leads to index 0
    // and 500 to index 119.
    grid->scrollToCellAtIndex(std::clamp(number, 1, int(pages.size())) - 1, false, shareAbove);
}

// What a trial leaves out lies behind its last page.
void ZQCartoonContentViewController::gotoPageWithOutline(const Ref<ZQOutline>& entry) {
    // In a full book a missing chapter is reported and the strip stays put. In a trial the jump
    // goes to the last page instead.
    if (!entry->isExist && !book->isTrial()) return void(ZQHUD::alertWithMessage("书中缺少这一章", view()));
    gotoPageNum(entry->isExist ? entry->startPageCount + 1 : int(pages.size()));
}

void ZQCartoonContentViewController::gotoPageWithBookMark(const Ref<ZQBookMark>& mark) {
    const Ref<ZQOutline> file = kernel->outlines().value(mark->chapterIndex);
    // The whole book may have left it behind the end of its trial.
    if (!file) return gotoPageNum(int(pages.size()));
    // The mark's page index counts from 0 within its file, so the pages before the file and 1 are
    // added.
    gotoPageNum(file->startPageCount + int(mark->pageIndex()) + 1, mark->placeInPicture());
}

// A file without pictures has no page, and is passed over either way.
void ZQCartoonContentViewController::gotoNextChapter() {
    const Ref<ZQOutline> file = currentShowingOutline();
    if (!file) return;
    const int pagesToItsEnd = file->startPageCount + file->pageCount;
    // A file of 10 pages with 20 before it ends at page 30, so the next one starts at page 31. If
    // the book has no more than 30, there is nothing to go to.
    if (pagesToItsEnd < pages.size()) return gotoPageNum(pagesToItsEnd + 1);
    ZQHUD::alertWithMessage("已是最后一章");
}

void ZQCartoonContentViewController::gotoPrevChapter() {
    const Ref<ZQOutline> file = currentShowingOutline();
    if (!file) return;
    if (file->startPageCount > 0)
        return gotoPageNum(file->startPageCount - pages[file->startPageCount - 1].pageIndex);
    ZQHUD::alertWithMessage("已是第一章");
}

bool ZQCartoonContentViewController::handleTapAtPoint(const QPointF& point) {
    constexpr double edge = 90;
    // On 375 x 667 the middle runs from x = 90 to 285 and from y = 90 to 577; a tap there is left
    // to the caller. Of the rest, x below 90 goes back and everything else goes on, so a tap at
    // (200, 50) turns forward.
    if (pages.isEmpty() || view()->bounds().adjusted(edge, edge, -edge, -edge).contains(point)) return false;
    grid->step(point.x() < edge ? PrevSide : NextSide);
    return true;
}

void ZQCartoonContentViewController::handleDoubleTapAtPoint(const QPointF& point) {
    // Any zoom below 2 goes to 2, and from 2 upwards back to 1. The point comes in this view's
    // coordinates and has to be converted to the grid's.
    grid->setZoomScale(grid->zoomScale() < 2 ? 2 : 1, view()->convertPointToView(point, grid.get()));
}

// Bookmarks

// The answer comes in a later turn, however quick it is: a new cell is not in the grid yet.
void ZQCartoonContentViewController::setBookMarkStateForPageView(ZQCartoonPageView* view) {
    const ZQImageInfo page = view->imageInfo();
    // The page is copied, because by then the cell may have been reused for another one. Such a
    // cell, or one no longer in the grid, is left alone.
    mainQueue(view, [view, id = book->bookId, page] {
        if (view->superview() && view->shows(page.outlineIndex, page.pageIndex))
            view->setHasBookMark(!bookmarksOnPage(id, page).isEmpty(), false);
    });
}

bool ZQCartoonContentViewController::hasBookmarkForCurPage() const {
    return currentPageView() && !bookmarksOnPage(book->bookId, currentPageView()->imageInfo()).isEmpty();
}

bool ZQCartoonContentViewController::addBookmarkForCurPage() {
    ZQCartoonPageView* view = currentPageView();
    if (!view) return false;
    const Ref<ZQOutline> chapter = currentShowingChapter();
    const auto mark = make<ZQBookMark>();
    mark->type = ZQBookMark::Bookmark;
    mark->elementEndIndex = ZQBookMark::bookmarkEnd;
    mark->bookId = book->bookId;
    mark->chapterIndex = view->imageInfo().outlineIndex;
    mark->setPageIndex(view->imageInfo().pageIndex);
    mark->chapterName = mark->text = chapter ? chapter->text : "";
    // The page gets its sign only after the mark is stored, so a failed save leaves no trace on
    // it.
    if (!mark->saveAsNew()) return false;
    view->setHasBookMark(true, true);
    return true;
}

// The cloud has to hear that a bookmark of a bought book has gone.
bool ZQCartoonContentViewController::removeBookmarkForCurPage() {
    ZQCartoonPageView* view = currentPageView();
    // Takes the first mark on the page; without a page or a mark nothing is removed.
    const Ref<ZQBookMark> mark = view ? bookmarksOnPage(book->bookId, view->imageInfo()).value(0) : nullptr;
    if (!mark) return false;
    const bool isRemoved = mark->markAsDelete();
    // The marks are looked up again, so the sign stays if the page has another one or the removal
    // failed.
    view->setHasBookMark(hasBookmarkForCurPage(), true);
    return isRemoved;
}

bool ZQCartoonContentViewController::maySync() const {
    // Syncing needs an open book with pages, leave to sync by itself, and a book the sync manager
    // accepts. Both sending and fetching ask here first.
    const ZQSyncManager& manager = ZQSyncManager::sharedManager();
    return !isClosed && !pages.isEmpty() && manager.canAutoSync() == ZQSyncManager::Allowed &&
           manager.canSyncForBook(*book);
}

void ZQCartoonContentViewController::fetchBookmarks() {
    if (!maySync()) return;
    const ByHand byHand(false); // those here are good without the cloud's
    ZQSyncManager::sharedManager()
        .downloadBookMarks(book->bookId, namesIn(*kernel))
        .then(this, [this](Nothing) {
            // The book may have been closed during the download. Otherwise the visible pages read
            // their marks again, since their cells were filled before the new ones came.
            if (isClosed) return;
            for (ZQGridViewCell* cell : grid->visibleCells())
                setBookMarkStateForPageView(static_cast<ZQCartoonPageView*>(cell));
            reader().marksHaveCome();
        });
}

void ZQCartoonContentViewController::sendBookmarks() {
    if (!maySync()) return;
    const ByHand byHand(false);
    ZQSyncManager::sharedManager().sendBookMarks(book->bookId, namesIn(*kernel));
}

void ZQCartoonContentViewController::refreshPageForRemoveBookmark(const ZQBookMark& mark) {
    // Pages off the screen need nothing here: their marks are looked up when a cell next shows
    // them.
    for (ZQGridViewCell* cell : grid->visibleCells()) {
        auto* view = static_cast<ZQCartoonPageView*>(cell);
        if (view->shows(mark.chapterIndex, mark.pageIndex())) view->setHasBookMark(false, false);
    }
}

#include "moc_ZQCartoonContentViewController.cpp"
