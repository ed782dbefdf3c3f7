/*
 * Lays pages out in a row in a paging scroll view and keeps the current index in step with it.
 * Other code selects a page through setCurrent, which makes it and its neighbours; a drag prepares
 * the page that reaches the middle, and finishDrag takes over the one it rests on. The two ways
 * share updateFromDragEvent: while it is set, setCurrent leaves the page to the drag. Pages sit in
 * a map by index and are placed from the scroll view's size, so each change of size places them
 * anew.
 */
#include "app/ZQFramework/Controller/SMPXViewController.h"

#include "app/ZQFramework/Controller/ChildControllers.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(SMPXViewController)

void SMPXViewController::buildUI() {
    ZQViewController::buildUI();
    // Called only to have the scroll view made.
    scrollView();
}

Ref<UIScrollView> SMPXViewController::smp_contentScrollView() {
    const auto pages = make<SWScrollView>();
    pages->setDelaysContentTouches(false);
    return pages;
}

UIScrollView* SMPXViewController::scrollView() {
    loadViewIfNeeded(); // which brings the container view
    if (scroller) return scroller.get();
    scroller = smp_contentScrollView();
    scroller->setPagingEnabled(true);
    scroller->bounces = scroller->alwaysBounceVertical = false;
    scroller->directionalLockEnabled = true;
    scroller->showsHorizontalScrollIndicator = scroller->showsVerticalScrollIndicator = false;
    scroller->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    scroller->setDelegate(this);
    if (auto* guarded = qobject_cast<SWScrollView*>(scroller.get()))
        guarded->allowScrollDirectionDelegate = this;
    if (containerView) {
        scroller->setFrame({QPointF(), containerView->size()});
        containerView->addSubview(scroller);
    }
    // Noted before the connection, so that followSize compares with the size the scroll view
    // really starts with.
    scrollerSize = scroller->size();
    connect(scroller.get(), &UIView::geometryChanged, this, &SMPXViewController::followSize);
    return scroller.get();
}

// Places

QRectF SMPXViewController::frameForPage(int index) {
    const QSizeF size = scrollView()->size();
    const UIEdgeInsets& inset = scrollView()->contentInset();
    // At a size of 320 by 480 with insets of 20 above and 30 below, page 2 begins at x 640 and is
    // 430 high.
    return {index * size.width(), inset.top(), size.width(), size.height() - inset.top() - inset.bottom()};
}

void SMPXViewController::updateContentSize() {
    const QSizeF page = frameForPage(0).size();
    scrollView()->setContentSize({page.width() * numberOfPages(), page.height()});
}

void SMPXViewController::viewDidLayoutSubviews() {
    ZQViewController::viewDidLayoutSubviews();
    placePages();
}

// The container may get its size after a page has been chosen.
void SMPXViewController::followSize() {
    const QSizeF size = scroller->size(), before = std::exchange(scrollerSize, size);
    // The signal may also come for a mere move. The new size is already stored, so a nested signal
    // ends here too.
    if (size == before) return;
    placePages();
    // The old offset would lie between pages: page 2 is at 640 for a width of 320, but at 960 for
    // 480.
    if (size.width() != before.width()) scroller->setContentOffset({current_ * size.width(), 0});
}

void SMPXViewController::placePages() {
    for (int index = 0; index < numberOfPages(); ++index) {
        // Only pages already made are placed; this must not make the others.
        if (UIViewController* page = pageAtIndex(index)) page->view()->setFrame(frameForPage(index));
    }
    updateContentSize();
}

int SMPXViewController::indexInMiddle() {
    const double width = scrollView()->width();
    // The page under the middle counts. At a width of 320, an offset of 150 gives 310 / 320, page
    // 0, and 170 gives 330 / 320, page 1. Without a width there is nothing to divide by, so the
    // current index stands.
    return width > 0 ? int((scrollView()->contentOffset().x() + width / 2) / width) : current_;
}

// Pages

void SMPXViewController::reloadData() {
    // The map is emptied first, so that nothing called during the removal finds a page that is
    // going.
    for (const Page& page : std::exchange(viewControllers, {}))
        removeChild(page);
    updateContentSize();
    // Otherwise setCurrent would only note the index, and page 0 would not be made.
    updateFromDragEvent = false;
    setCurrent(0);
}

UIViewController* SMPXViewController::createPageIfNotExist(int index) {
    if (UIViewController* known = pageAtIndex(index)) return known;
    const Page page = index >= 0 && index < numberOfPages() ? controllerAtIndex(index) : nullptr;
    if (!page) return nullptr;
    // Stored before it is added, so that a nested request for this index finds it and does not
    // make a second one.
    viewControllers[index] = page;
    addChildViewController(page);
    page->view()->setFrame(frameForPage(index));
    scrollView()->addSubview(page->view());
    page->didMoveToParentViewController(this);
    return page.get();
}

void SMPXViewController::preparePage(int index) {
    // willShowPage is called each time, also for a page made earlier.
    if (UIViewController* page = createPageIfNotExist(index)) willShowPage(page);
}

void SMPXViewController::recyclePageAroundPage(int index) {
    // keys() is a copy, so the loop may take entries out of the map. Around page 3, pages 2 to 4
    // stay.
    for (const int other : viewControllers.keys()) {
        if (std::abs(other - index) <= 1) continue;
        didHidePage(pageAtIndex(other));
        removeChild(viewControllers.take(other));
    }
}

void SMPXViewController::didReceiveMemoryWarning() {
    recyclePageAroundPage(current_);
    ZQViewController::didReceiveMemoryWarning();
}

// The page on show

void SMPXViewController::noteCurrent(int index) {
    current_ = index;
    emit currentChanged();
}

void SMPXViewController::setCurrent(int index) {
    // The flag serves one call: the first during a drag only notes the index, and finishDrag sees
    // to the page.
    const bool isLeftToDrag = std::exchange(updateFromDragEvent, false);
    noteCurrent(index);
    if (isLeftToDrag) return;
    currentPage = createPageIfNotExist(index);
    if (currentPage) willShowPage(currentPage);
    scrollToPage(index);
}

void SMPXViewController::setCurrent(int index, bool animated) {
    UIScrollView* pages = scrollView();
    if (pages->isDecelerating()) pages->setContentOffset(pages->contentOffset(), false); // ends the drag
    // Only after the drag has ended, since with its flag still set this would make no page.
    setCurrent(index);
    pages->setContentOffset({index * pages->width(), 0}, animated);
}

void SMPXViewController::scrollToPage(int index) {
    UIViewController* page = createPageIfNotExist(index);
    if (!page) return;
    didShowPage(page);
    // Without preloading, a neighbour is first made when a drag brings it to the middle.
    if (stopPreLoadingPage()) return;
    preparePage(index + 1);
    preparePage(index - 1);
}

int SMPXViewController::currentPageAllowScrollDirection() {
    const auto* content = dynamic_cast<SMPContentController*>(currentPage.data());
    // No page, or one that does not adopt SMPContentController, forbids nothing.
    return content ? content->allowDirection() : SMPContentController::BothDirections;
}

// Drags

void SMPXViewController::scrollViewWillBeginDragging(UIScrollView*) {
    updateFromDragEvent = true;
    nextCurrent = current_;
}

void SMPXViewController::scrollViewDidScroll(UIScrollView*) {
    if (!updateFromDragEvent) return;
    const int index = indexInMiddle();
    // Dragging from page 1 to 2, back to 1 and again to 2 announces page 2 once, because
    // nextCurrent stays 2.
    if (index == current_ || index == nextCurrent) return;
    nextCurrent = index;
    willScrollToPage(index);
    preparePage(index);
}

void SMPXViewController::scrollViewDidEndDragging(UIScrollView*, bool willDecelerate) {
    // With a deceleration still to come, scrollViewDidEndDecelerating finishes the drag instead.
    if (!willDecelerate) finishDrag();
}

void SMPXViewController::scrollViewDidEndDecelerating(UIScrollView*) { finishDrag(); }

void SMPXViewController::finishDrag() {
    updateFromDragEvent = false;
    const int index = indexInMiddle();
    UIViewController* page = createPageIfNotExist(index);
    // The page is compared too: if setCurrent has noted this index during the drag, currentPage is
    // still the old one and must be replaced.
    if (index == current_ && page == currentPage) return didScrollToPage(index);
    currentPage = page;
    noteCurrent(index);
    didScrollToPage(index);
    scrollToPage(index);
}

#include "moc_SMPXViewController.cpp"
