/*
 * Opens the PDF and hands its pages to the scroll view, with their pictures drawn on one queue per
 * book. Page views are made when the scroll view asks for a neighbour or gotoPageNumber replaces
 * the current one. Once a page is in sight, contentScrollViewDidScrollToPage moves its drawing
 * ahead and writes the place into readBook, where currentPageNumber reads it. loadPageViews has to
 * come before a page is asked for, since pageCount is 0 until then.
 */
#include "app/Reader/PDF/ZQPDFContentController.h"

#include "platform/core/UserDefaults.h"

#include <thread>

namespace {

const QString zoomScaleKey = "LastZoomingScale";
constexpr double pageGap = 10;
constexpr double zoomDuration = 0.27;

}

// Each book has its own. A drawing ends only behind the picture that is being read, and a large one takes
// long: neither the next book nor the main thread waits for that.
std::shared_ptr<OperationQueue> ZQPDFContentController::newDrawings() {
    // Page views share the queue, so the last owner may be one of them. Whoever lets go last, the
    // destructor runs on a thread of its own.
    const auto endAside = [](OperationQueue* queue) { std::thread([queue] { delete queue; }).detach(); };
    return {new OperationQueue("PDF pages"), endAside};
}

void ZQPDFContentController::viewDidLoad() {
    UIViewController::viewDidLoad();
    view()->setBackgroundColor(Qt::black);
    view()->setClipsToBounds(true);
    contentScrollView = make<ZQContentScrollView>(view()->bounds());
    contentScrollView->setPageGap(pageGap);
    contentScrollView->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    contentScrollView->dataSource = this;
    contentScrollView->delegate = this;
    view()->addSubview(contentScrollView);
}

void ZQPDFContentController::viewDidLayoutSubviews() {
    UIViewController::viewDidLayoutSubviews();
    // The pictures are drawn for the view's size, so a new size needs new pages. gotoPageNumber
    // notes the size, and a later layout of the same size makes none.
    if (currentPageView() && pageSize != view()->size()) reloadPageViews();
}

void ZQPDFContentController::loadPageViews() {
    if (pdfKernel()) return;
    // A kernel that was opened earlier is taken over and cleared in the book. If there is none, or
    // it isn't a PDF kernel, the file is opened from its path.
    kernel = std::exchange(readBook->openedKernel, nullptr);
    if (!pdfKernel()) kernel = ZQKernel::kernelByLoadingDocumentPath(readBook->filePath);
    if (pdfKernel()) kernel->outlines(); // read now; later that would wait until a page is drawn
}

void ZQPDFContentController::stopDrawing() {
    for (const Ref<UIView>& view : contentScrollView->allContentPageViews())
        if (auto* page = qobject_cast<PDFPageView*>(view.get())) page->cancelRender();
    if (pdfKernel()) kernel->cancel();
}

PDFPageView* ZQPDFContentController::currentPageView() const {
    return contentScrollView ? qobject_cast<PDFPageView*>(contentScrollView->curContentPageView()) : nullptr;
}

void ZQPDFContentController::gotoProgress(double fraction) {
    // This undoes the (number + 1) / count that the reader saves: page 5 of 11 is stored as 6/11,
    // and 10 * 6/11 = 5.45 leads back to 5. Fractions above 1 give the last page.
    gotoPageNumber(fraction > 0 ? int((pageCount() - 1) * std::min(fraction, 1.0)) : 0);
}

void ZQPDFContentController::gotoPageNumber(int number) {
    // While no book is open pageCount is 0, so even page 0 is refused here.
    if (number < 0 || number >= pageCount()) return;
    pageSize = view()->size();
    contentScrollView->setCurContentPageView(makePageView(number));
}

void ZQPDFContentController::reloadPageViews() { gotoPageNumber(currentPageNumber()); }

Ref<PDFPageView> ZQPDFContentController::makePageView(int number) {
    const auto page = make<ZQBookPage>();
    page->readBook = readBook;
    page->pageNumber = number;

    const auto pageView = make<PDFPageView>(view()->bounds(), page, pdfKernel(), drawings);
    pageView->zoomingDelegate = this;
    pageView->gestureDelegate = gestureDelegate;
    // The lambda holds a plain pointer: a Ref kept in the page's own connection would keep the
    // page alive for ever.
    connect(pageView.get(), &PDFPageView::didShowFirstImage, this, [this, shown = pageView.get()] {
        // Going back, one enters a page at its right end. That can be set only now, as the content
        // has no size of its own before the first picture.
        if (shown->number() < currentPageNumber()) shown->scrollToRightEnd();
        if (contentDelegate) contentDelegate->didPageLoadingFinished(shown);
    });
    pageView->renderAtScale(zoomScale());
    return pageView;
}

void ZQPDFContentController::moveTowards(PageSide side) {
    PDFPageView* page = currentPageView();
    if (!page) return;
    const QPointF offset = page->contentOffset();
    // With a view 400 wide, content of 800 and an offset of 100, 300 points are hidden on the next
    // side. The step of 400 is then cut by scrollTo to the last offset, 400. Less than a point
    // left over counts as the edge, because offsets are rounded.
    const double hiddenWidth = side == PrevSide ? offset.x() : page->maximumContentOffset().x() - offset.x();
    if (hiddenWidth < 1) return turnPage(side);
    page->scrollTo(offset + QPointF(int(side) * page->width(), 0), true);
}

void ZQPDFContentController::turnPage(PageSide side) {
    ZQContentScrollView* pages = contentScrollView.get();
    if (side == PrevSide && contentScrollViewHasPrevPage(pages)) return pages->scrollToPrevPage(true, true);
    if (side == NextSide && contentScrollViewHasNextPage(pages)) return pages->scrollToNextPage(true, true);
    if (contentDelegate)
        side == PrevSide ? contentDelegate->hasReachedFirst() : contentDelegate->hasReachedLast();
}

double ZQPDFContentController::zoomScale() {
    return std::max(1.0, UserDefaults::standard().real(zoomScaleKey));
}

void ZQPDFContentController::setZoomScale(double scale) { UserDefaults::standard().set(zoomScaleKey, scale); }

// Only the page in sight is drawn anew; a neighbour is when it comes into sight.
void ZQPDFContentController::zoomAround(const QPointF& point, double scale) {
    PDFPageView* current = currentPageView();
    if (!current) return;
    // Stored first, since makePageView reads the scale for pages made from now on.
    setZoomScale(scale);
    for (const Ref<UIView>& other : contentScrollView->allContentPageViews()) {
        auto* page = qobject_cast<PDFPageView*>(other.get());
        if (!page || page == current) continue;
        // A drawing still under way for the old scale would be placed at that scale as the first
        // picture, so it is replaced. Neighbours with a picture are just stretched.
        if (!page->hasImage()) page->renderAtScale(scale);
        page->zoomAround({}, scale);
        if (page->number() < current->number()) page->scrollToRightEnd();
    }
    UIView::animate(zoomDuration, [&] { current->zoomAround(point, scale); });
    current->renderAtScale(scale);
    // After renderAtScale, because it raises the priority of the latest operation only.
    current->renderFirst();
}

void ZQPDFContentController::shouldZoomPageView(ZQPageView* page, int, double scale) {
    if (page == currentPageView()) zoomAround(page->bounds().center(), scale);
}

bool ZQPDFContentController::contentScrollViewHasPrevPage(ZQContentScrollView*) {
    return currentPageView() && currentPageView()->number() > 0;
}

bool ZQPDFContentController::contentScrollViewHasNextPage(ZQContentScrollView*) {
    return currentPageView() && currentPageView()->number() < pageCount() - 1;
}

Ref<UIView> ZQPDFContentController::contentScrollViewPageViewBeforePage(ZQContentScrollView*, UIView* page) {
    // The number isn't checked here: contentScrollViewHasPrevPage must have said yes, or page -1
    // would be made.
    return makePageView(ZQPageViewProtocol::pageOf(page)->pageNumber - 1);
}

Ref<UIView> ZQPDFContentController::contentScrollViewPageViewAfterPage(ZQContentScrollView*, UIView* page) {
    return makePageView(ZQPageViewProtocol::pageOf(page)->pageNumber + 1);
}

void ZQPDFContentController::letOthersWaitFor(const PDFPageView& page) {
    for (const Ref<UIView>& view : contentScrollView->allContentPageViews()) {
        auto* other = qobject_cast<PDFPageView*>(view.get());
        // Cancels a neighbour's drawing even if it has begun, and queues it again, so that the
        // page in sight doesn't wait for it.
        if (other && other != &page && !other->hasImage()) other->renderAnew();
    }
}

void ZQPDFContentController::contentScrollViewDidScrollToPage(ZQContentScrollView*, UIView*, bool) {
    PDFPageView* page = currentPageView();
    if (!page) return;
    page->renderAtScale(zoomScale());
    if (!page->hasImage()) {
        page->saySoIfSlow();
        letOthersWaitFor(*page);
    }
    page->renderFirst();
    // Number and chapter are set before the delegate is called, because it reads the current
    // number back to save the progress.
    readBook->currentPageNo = page->number();
    readBook->setCurrentChapterNo(pdfKernel()->outlineIdWhichContainsPageNumber(page->number()));
    if (contentDelegate) contentDelegate->didScrollToPageView(page);
}

void ZQPDFContentController::contentScrollViewWillBeginDragging(ZQContentScrollView*) {
    if (contentDelegate) contentDelegate->scrollViewWillBeginDragging();
}

#include "moc_ZQPDFContentController.cpp"
