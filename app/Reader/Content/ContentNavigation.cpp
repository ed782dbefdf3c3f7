/*
 * Moves the reader through the book and tells which number a shown page has. Jumps by share, page
 * number, bookmark or contents entry are resolved through BookPages, cancel rendering that is
 * under way, and then set a new current page. Single steps go to the content view, and the
 * delegate hears when there is nowhere to go. Pages count from 0 inside the book and from 1 in the
 * numbers given out.
 */
#include "app/Reader/Content/ZQEpubContentViewController.h"

#include "app/Reader/Ending/ZQEndingPageView.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"

void ZQEpubContentViewController::gotoProgress(double fraction) {
    const double share = fraction > 0 ? std::min(fraction, 1.0) : 0;
    // In a book of 201 pages, 0.5 leads to page 100 and 1.0 to page 200, the last one counting
    // from 0.
    gotoPageNumber(int(std::max(0, pageCount() - 1) * share));
}

void ZQEpubContentViewController::gotoPageNumber(int number) {
    const auto [chapter, pageIndex] = pages().positionOfPage(number);
    if (!chapter) return;
    cancelAllRenderOperations();
    // Taken from the place found, not from the number asked for: a number past the end has become
    // the first page.
    readBook->currentPageNo = chapter->startPageCount + pageIndex;
    setCurPageViewWithOutline(chapter, pageIndex);
}

void ZQEpubContentViewController::gotoPageWithBookmark(const Ref<ZQBookMark>& mark, bool checkCurrentPage) {
    const Ref<ZQOutline> chapter = mark ? pages().chapterUpTo(mark->chapterIndex) : nullptr;
    if (!chapter) return;
    if (chapter->outlineIndex != mark->chapterIndex) {
        // The whole book may have left it where its trial has nothing; and a book that opens shows some page.
        if (!readBook->isTrial() && currentPageView()) return;
        // The mark's chapter is missing, so the end of the chapter found instead is shown. Its
        // last page is worked out in a callback, as the chapter may not be counted yet.
        cancelAllRenderOperations();
        return showPageView(makePageView(chapter, BookPages::NotPlaced),
                            [chapter] { return chapter->pageCount - 1; });
    }
    // A caller that asks for this check stays on the page if the mark already lies there.
    if (checkCurrentPage && PageBookmarks::contains(currentPageView(), *mark)) return;
    position.curReadBookmark = mark;
    gotoPlace(ReadingPlace::of(*mark));
}

void ZQEpubContentViewController::gotoPlace(ReadingPlace place) {
    stopPlayVideo();
    cancelAllRenderOperations();
    setCurPageViewWithOutline(pages().chapter(place.chapterIndex), place.elementIndex, place.anchor,
                              place.shareAbove);
}

void ZQEpubContentViewController::gotoPageWithOutline(const Ref<ZQOutline>& entry) {
    if (!entry || !engineKernel()) return;
    // A missing chapter leads to the ending page in a trial, but to a message in a whole book. The
    // trial has to be asked first.
    if (!entry->isExist && readBook->isTrial()) return gotoEndingPage();
    if (!entry->isExist) return void(ZQHUD::alertWithMessage("书中缺少这一章", view()));
    const Ref<ZQOutline> chapter = pages().chapter(entry->outlineIndex);
    const ZQBookPage* page = ZQPageViewProtocol::pageOf(currentPageView());
    // Once a chapter's page is placed, its entries know their pages too.
    const bool isThere = page && page->outline == chapter && page->pageNumber == entry->pageIndex;
    // An entry whose chapter isn't found, or whose page is already shown, causes no move.
    if (chapter && !isThere) gotoPlace({entry->outlineIndex, 0, entry->anchorLabel});
}

// For a chapter that a trial leaves out. The reading place stays where it was.
void ZQEpubContentViewController::gotoEndingPage() {
    if (!pages().lastChapter() || !hasEndingPage() || isCurrentEndingPageView()) return;
    cancelAllRenderOperations();
    contentView_->setCurContentPageView(endingPageView());
}

void ZQEpubContentViewController::scrollToNextPage(bool animated) {
    // Asked before the scroll, which may change the current page: the message is about the page
    // being left.
    const bool isAtEnd = isAtLastPage();
    // At the end of a book without an ending page, a txt book reports to the delegate, while
    // others still pass the step to the content view.
    if (!engineKernel() || isCurrentEndingPageView() || (isAtEnd && txtKernel())) {
        delegate().hasReachedLast();
    } else {
        stopPlayVideo();
        contentView_->scrollToNextPage(animated, false);
    }
    if (isAtEnd) showReachedLastMessage();
}

void ZQEpubContentViewController::scrollToPreviousPage(bool animated) {
    if (!engineKernel() || isAtFirstPage()) {
        delegate().hasReachedFirst();
        return showReachedFirstMessage();
    }
    stopPlayVideo();
    contentView_->scrollToPrevPage(animated, false);
}

void ZQEpubContentViewController::scrollCurrentPage(PageSide side) {
    ZQPageView* view = currentPageView();
    if (!view) return;
    const QPointF offset = view->contentOffset();
    // A step back from the left edge stays at 0.
    view->setContentOffset({std::max(0.0, offset.x() + int(side) * view->width()), offset.y()}, true);
}

void ZQEpubContentViewController::contentScrollViewAttemptLoadPrevPage(ZQContentScrollView*) {
    if (isAtFirstPage()) showReachedFirstMessage();
}

void ZQEpubContentViewController::contentScrollViewAttemptLoadNextPage(ZQContentScrollView*) {
    if (isAtLastPage()) showReachedLastMessage();
}

bool ZQEpubContentViewController::isAtFirstPage() const {
    return currentPageView() && pages().isFirst(*currentPageView()->page());
}

bool ZQEpubContentViewController::isAtLastPageOfText() const {
    return currentPageView() && pages().isLast(*currentPageView()->page());
}

bool ZQEpubContentViewController::isAtLastPage() const {
    // Where there is an ending page, the last page of text is not yet the end.
    return hasEndingPage() ? isCurrentEndingPageView() : isAtLastPageOfText();
}

void ZQEpubContentViewController::showReachedFirstMessage() {
    ZQHUD::alertWithMessage("已到达第一页", view());
}
void ZQEpubContentViewController::showReachedLastMessage() {
    ZQHUD::alertWithMessage("已到达最后一页", view());
}

int ZQEpubContentViewController::pageNumForPageView(const UIView* view) const {
    const ZQBookPage* page = ZQPageViewProtocol::pageOf(view);
    // No number can be given while pages are being counted, as the chapters' starts still shift.
    if (!page || kernel_->isComputePages()) return -1;
    // The ending page comes right after the text: 201 in a book of 200 pages.
    if (qobject_cast<const ZQEndingPageView*>(view)) return pageCount() + 1;
    // A page that isn't placed yet stands for that end of its chapter from which the reader comes.
    const int lastPage = std::max(0, page->outline->pageCount - 1);
    // In a chapter of 10 pages that starts at 40, LastOfChapter gives 50, while the other waiting
    // pages give 41.
    const int number =
        page->pageNumber == BookPages::LastOfChapter ? lastPage : std::max(0, page->pageNumber);
    return page->outline->startPageCount + number + 1;
}

int ZQEpubContentViewController::pageNumForPlace(const ReadingPlace& place) const {
    const Ref<ZQOutline> chapter = pages().chapter(place.chapterIndex);
    // Here 0 stands for unknown, where pageNumForPageView gives -1.
    if (!chapter || kernel_->isComputePages()) return 0;
    return chapter->startPageCount +
           kernel_->getPageIndexByElementIndex(place.elementIndex, chapter, place.shareAbove) + 1;
}

Ref<ZQOutline> ZQEpubContentViewController::chapterForPageView(const UIView* view, int maxLevel) const {
    const ZQBookPage* page = ZQPageViewProtocol::pageOf(view);
    // This is an entry of the contents; the page's own chapter comes back when no entry up to
    // maxLevel begins there or earlier.
    return page ? pages().entryOnPage(*page, maxLevel) : nullptr;
}
