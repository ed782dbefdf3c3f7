/*
 * Makes the page views that the scroller shows and works out which page of a chapter goes into
 * them. A jump or a request for a neighbour gives a view whose number may still be open. Once the
 * kernel has counted the chapter, a finder function supplies the number and the renderer draws the
 * page. The end of drawing comes back to didFinishedLoadPageView, which marks the view up and has
 * the scroller ask for the pages on both sides. Until then jumpTarget keeps the scroller from
 * getting neighbours for a page whose place is not settled.
 */
#include "app/Reader/Content/ZQEpubContentViewController.h"

#include "app/Reader/Ending/ZQEndingPageView.h"

using enum BookPages::WaitingPage;

ZQPageView* ZQEpubContentViewController::currentPageView() const {
    return contentView_ ? qobject_cast<ZQPageView*>(contentView_->curContentPageView()) : nullptr;
}

QList<Ref<ZQPageView>> ZQEpubContentViewController::loadedPageViews() const {
    QList<Ref<ZQPageView>> views;
    // The scroller also holds views of other types, such as the ending page, so the cast picks out
    // those that show book text.
    for (const Ref<UIView>& view : contentView_->allContentPageViews())
        if (auto* pageView = qobject_cast<ZQPageView*>(view.get())) views << pageView;
    return views;
}

bool ZQEpubContentViewController::isCurrentEndingPageView() const {
    return qobject_cast<ZQEndingPageView*>(contentView_->curContentPageView());
}

// The chapter may be null: the calls that supply neighbours pass none, and configPageViewBefore or
// configPageViewAfter fills in the outline before a page is looked for. Nothing is drawn here, so
// the caller must still place the view.
Ref<ZQPageView> ZQEpubContentViewController::makePageView(const Ref<ZQOutline>& chapter, int pageNumber) {
    const auto page = make<ZQBookPage>();
    page->readBook = readBook;
    page->outline = chapter;
    page->pageNumber = pageNumber;

    const auto pageView = make<ZQPageView>(view()->bounds(), ZQPageView::Reflowable);
    pageView->setPage(page);
    pageView->maximumZoomScale = 1;
    pageView->setBackgroundColor(view()->backgroundColor());
    pageView->setAutoresizingMask(UIView::FlexibleHeight);
    pageView->kernel = kernel();
    pageView->gestureDelegate = gestureDelegate;
    pageView->setIsNightMode(isNightMode);
    connect(pageView->pullStrip.get(), &ZQPullToAddBookMarkView::wasPulled, this,
            [this] { delegate().pageWasPulled(); });
    selection.watchNotes(*pageView);
    taps.watchOverlays(*pageView);
    return pageView;
}

Ref<UIView> ZQEpubContentViewController::endingPageView() {
    const QRectF frame = contentView_->bounds();
    if (readBook->isTrial()) return asEndingPage(make<ZQTrialEndingPageView>(frame, readBook));
    return asEndingPage(make<ZQEndingPageView>(frame, readBook));
}

void ZQEpubContentViewController::bookIsOwned() {
    for (const Ref<UIView>& view : contentView_->allContentPageViews())
        if (auto* ending = qobject_cast<ZQTrialEndingPageView*>(view.get())) ending->bookIsOwned();
}

Ref<UIView> ZQEpubContentViewController::asEndingPage(const Ref<ZQEndingPageView>& ending) {
    const auto page = make<ZQBookPage>();
    page->readBook = readBook;
    page->outline = pages().lastChapter();
    // Pages count from 0, so this is one past the last real page: after 12 pages, numbered 0 to
    // 11, the ending gets 12. The chapter comes along so that turning back leads to its last page.
    page->pageNumber = page->outline->pageCount;

    ending->setPage(page);
    ending->endingDelegate = contentDelegate;
    ending->setIsNightMode(isNightMode);
    return ending;
}

// A chapter without a count yet starts as NotPlaced instead of claiming a number that may not
// exist. The finder returns the wanted index either way, and placePageView cuts it to the
// chapter's length.
void ZQEpubContentViewController::setCurPageViewWithOutline(const Ref<ZQOutline>& chapter, int pageIndex) {
    if (!chapter) return;
    showPageView(makePageView(chapter, chapter->pageCount != 0 ? pageIndex : NotPlaced),
                 [pageIndex] { return pageIndex; });
}

// Goes to an element or an anchor, whose page number depends on the layout and so is looked up
// only after the chapter is counted. An anchor that is not empty wins over the element index. The
// place is noted at once, before its page is known.
void ZQEpubContentViewController::setCurPageViewWithOutline(const Ref<ZQOutline>& chapter, int elementIndex,
                                                            const QString& anchor, double shareAbove) {
    if (!chapter) return;
    const ReadingPlace place{chapter->outlineIndex, elementIndex, anchor, shareAbove};
    position.place = place;
    // Held by reference because showPageView replaces it long before the training can refuse the
    // new page, and it must still exist to be put back.
    const Ref<UIView> former = contentView_->curContentPageView();
    const Ref<ZQPageView> view = makePageView(chapter, NotPlaced);
    // Read now and not in the finder, so a limit switched on while the chapter is being counted
    // does not touch this jump.
    const bool isLimited = training.isStartTraning(); // the book opens where it was left, in any case
    // Runs later, so it keeps copies of the arguments. The plain pointers to the controller and
    // the view hold because placePageView checks that both still exist before it calls. An empty
    // answer means that the view is not to be drawn.
    showPageView(view, [=, this, target = view.get()]() -> std::optional<int> {
        const int number = anchor.isEmpty()
                               ? kernel_->getPageIndexByElementIndex(elementIndex, chapter, shareAbove)
                               : kernel_->getPageIndexByAnchor(anchor, chapter);
        if (!isLimited || trainingAllows(target, number, place)) return number;
        if (former) contentView_->setCurContentPageView(former);
        return {};
    });
}

// Asks the training about a page that has not been drawn. The page therefore gets its number
// first, and its end is marked as unknown. The block passed along repeats the jump to the same
// place, provided the controller still exists.
bool ZQEpubContentViewController::trainingAllows(ZQPageView* view, int pageNumber,
                                                 const ReadingPlace& place) {
    constexpr int notKnownYet = -9999; // the training then goes by the page's number
    view->page()->pageNumber = pageNumber;
    view->page()->endElementIndex = notKnownYet;
    return contentView_->readLimitedAndCalcPageIndex(view, [self = QPointer(this), place] {
        if (self) self->gotoPlace(place);
    });
}

void ZQEpubContentViewController::showPageView(const Ref<ZQPageView>& view, const PageFinder& findPage) {
    selection.dismissAll();
    // Set before the scroller gets the view, so that hasPreviousPage and hasNextPage already say
    // no if they are asked during the switch.
    jumpTarget = view.get();
    contentView_->setCurContentPageView(view);
    placePageView(view.get(), findPage);
}

// Finding a page in a counted chapter needs no layout, so it never holds the main thread up.
void ZQEpubContentViewController::placePageView(ZQPageView* view, const PageFinder& findPage) {
    if (!engineKernel()) return;
    const int chapter = pages().positionOf(*view->page()->outline);
    kernel_->getPageCountWithChapterNum(
        chapter, [self = QPointer(this), view = QPointer(view), findPage](bool finished, int count) {
            // The answer may come late: the count may have been cut short, the controller or view
            // may be gone, or the view may have left the screen. The page is then no longer
            // wanted.
            if (!finished || !self || !view || !view->superview()) return;
            // The last page is the limit: page 7 of a chapter that now has 5 pages becomes 4.
            if (const auto number = findPage()) self->shouldLoadPageView(view, std::min(*number, count - 1));
        });
}

// Page 3 leads straight to page 2 of the same chapter. Page 0 leads to the end of the chapter
// before, which may have to be counted first. The ending page leads to the end of its own chapter,
// whatever its number says.
void ZQEpubContentViewController::configPageViewBefore(ZQPageView* view, const ZQBookPage& existing) {
    ZQBookPage& page = *view->page();
    const bool isEnding = isCurrentEndingPageView(); // whose number may be that of another layout
    page.outline = existing.outline;
    if (!isEnding && existing.pageNumber > 0) return shouldLoadPageView(view, existing.pageNumber - 1);
    if (!isEnding) page.outline = pages().chapterBefore(*existing.outline);
    page.pageNumber = LastOfChapter;
    // The length is read when the finder runs, because it may still be 0 while the chapter is
    // uncounted.
    placePageView(view, [chapter = page.outline] { return chapter->pageCount - 1; });
}

// In a chapter of 5 pages, page 3 leads to 4, while page 4 leads to the start of the next chapter.
// The caller gives the book's last page an ending view instead, so there is a chapter to go on to.
void ZQEpubContentViewController::configPageViewAfter(ZQPageView* view, const ZQBookPage& existing) {
    ZQBookPage& page = *view->page();
    page.outline = existing.outline;
    if (existing.pageNumber + 1 < existing.outline->pageCount)
        return shouldLoadPageView(view, existing.pageNumber + 1);
    page.outline = pages().chapterAfter(*existing.outline);
    page.pageNumber = FirstOfChapter;
    placePageView(view, [] { return 0; });
}

void ZQEpubContentViewController::shouldLoadPageView(ZQPageView* view, int pageNumber) {
    view->page()->pageNumber = pageNumber;
    if (engineKernel()) renderer.render(view);
}

void ZQEpubContentViewController::didFinishedLoadPageView(ZQPageView* view) {
    // Cleared first, since the neighbours requested below would otherwise be refused for this very
    // view.
    if (view == jumpTarget) jumpTarget = nullptr;
    setBookmarkStateForPageView(view, true);
    setChapterNameAndPageNumForPageView(view);
    if (view == currentPageView()) {
        didUpdateCurrentPage(view);
        // No neighbours are requested from here while a page is still moving.
        if (!contentView_->isAnimating()) {
            contentView_->loadNextContentPageView(false);
            contentView_->loadPrevContentPageView(false);
        }
    }
    // Comes after drawing because a page is weighed by its first and last element, and one without
    // them is passed over.
    if (view == currentPageView()) training.updateTrainingPersent();
    delegate().didPageLoadingFinished(view);
    speech.didLoadPage();
}

// A number below 0 belongs to a page still waiting for its place, so nothing can be said about
// what comes before it. The ending page has a page before it without asking whether it is the
// first.
bool ZQEpubContentViewController::hasPreviousPage(const UIView* view) const {
    const ZQBookPage* page = ZQPageViewProtocol::pageOf(view);
    if (!engineKernel() || !page || page->pageNumber < 0 || view == jumpTarget) return false;
    return qobject_cast<const ZQEndingPageView*>(view) || !pages().isFirst(*page);
}

bool ZQEpubContentViewController::hasNextPage(const UIView* view) const {
    const auto* pageView = qobject_cast<const ZQPageView*>(view);
    if (!engineKernel() || !pageView || view == jumpTarget) return false;
    const ZQBookPage& page = *pageView->page();
    // Also refuses while a recount has set the chapter's length to 0, and for a number left over
    // from a longer layout.
    if (page.pageNumber < 0 || page.pageNumber >= page.outline->pageCount) return false;
    return !pages().isLast(page) || hasEndingPage();
}

bool ZQEpubContentViewController::hasEndingPage() const {
    return epubKernel() && !readBook->imported &&
           (readBook->importType == ZQEBook::Epub || readBook->importType == ZQEBook::Preset);
}

bool ZQEpubContentViewController::contentScrollViewHasPrevPage(ZQContentScrollView* scroller) {
    return hasPreviousPage(scroller->curContentPageView());
}

bool ZQEpubContentViewController::contentScrollViewHasNextPage(ZQContentScrollView* scroller) {
    return hasNextPage(scroller->curContentPageView());
}

Ref<UIView> ZQEpubContentViewController::contentScrollViewPageViewBeforePage(ZQContentScrollView*,
                                                                             UIView* current) {
    if (!hasPreviousPage(current)) return nullptr;
    const Ref<ZQPageView> view = makePageView(nullptr, NotPlaced);
    configPageViewBefore(view.get(), *ZQPageViewProtocol::pageOf(current));
    return view;
}

Ref<UIView> ZQEpubContentViewController::contentScrollViewPageViewAfterPage(ZQContentScrollView*,
                                                                            UIView* current) {
    if (!hasNextPage(current)) return nullptr;
    const ZQBookPage& page = *ZQPageViewProtocol::pageOf(current);
    // hasNextPage has let the last page through only if the book has an ending page.
    if (pages().isLast(page)) return endingPageView();
    const Ref<ZQPageView> view = makePageView(nullptr, NotPlaced);
    configPageViewAfter(view.get(), page);
    return view;
}
