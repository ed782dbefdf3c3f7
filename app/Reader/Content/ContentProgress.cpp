/*
 * Keeps page counts, labels, bookmark signs and the saved reading position in step as the book is
 * counted, drawn and turned. A recount clears the chapters' numbers, and page numbers return to
 * the labels once the whole book is done. A turned page is handled at once if it is already drawn;
 * otherwise the end of its drawing takes the same steps. Both ways meet in didUpdateCurrentPage.
 */
#include "app/Reader/Content/ZQEpubContentViewController.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Content/PageLabels.h"
#include "app/ZQ50UI/Widgets/ZQHelperView.h"
#include "platform/ui/Accessibility.h"

void ZQEpubContentViewController::calculeTotalPage() {
    if (!engineKernel()) return;
    isBookCounted = false;
    // A count of 0 means not counted yet, and the jumps, hasNextPage and notePageInBook rely on
    // that. Old values would pass for those of the new layout.
    for (const Ref<ZQOutline>& chapter : kernel_->outlines())
        chapter->pageCount = chapter->startPageCount = chapter->pageIndex = 0;
    training.initTraining();
    delegate().willCaculateTotalPage();
    kernel_->getTotalPageCountWithCompletion([self = QPointer(this)](bool finished, int total) {
        if (self && finished && total > 0) self->didFinishedCaculateTotalPage();
    });
}

void ZQEpubContentViewController::cancelCalculeTotalPage() {
    if (engineKernel()) kernel_->cancel();
}

void ZQEpubContentViewController::didFinishedCaculateTotalPage() {
    isBookCounted = true;
    // The page may have been noted before the count was complete, so its number in the book is
    // taken again.
    if (currentPageView()) notePageInBook(*currentPageView()->page());
    training.didCountPages();
    delegate().didCaculateTotalPage();
    for (const Ref<ZQPageView>& view : loadedPageViews())
        if (view->page()->pageNumber >= 0) setChapterNameAndPageNumForPageView(view.get());
}

void ZQEpubContentViewController::setChapterNameAndPageNumForPageView(ZQPageView* view) {
    PageLabels::setChapterName(*view, pages());
    PageLabels::hideWhatThePageCovers(*view);
    // The chapter's name can be shown at once, but a page number has to wait for the whole book.
    if (isBookCounted) PageLabels::setPageNumber(*view, pageCount());
}

void ZQEpubContentViewController::setBookmarkStateForPageView(ZQPageView* view, bool reloadNotes) {
    const bool hasBookmark = PageBookmarks::has(view);
    view->setBookmarkIconViewHidden(!hasBookmark, false);
    if (view == currentPageView()) delegate().curPageBookmarkStateChanged(hasBookmark);
    if (reloadNotes) view->reloadNotesData();
}

// A plain bookmark changes only the corner icon. Marks of a higher type also have the notes on the
// page read again.
void ZQEpubContentViewController::refreshPageForBookmark(const Ref<ZQBookMark>& mark) {
    for (const Ref<ZQPageView>& view : loadedPageViews())
        if (PageBookmarks::contains(view.get(), *mark))
            setBookmarkStateForPageView(view.get(), mark->type > ZQBookMark::Bookmark);
}

void ZQEpubContentViewController::refreshAllLoadedPagesBookMarks() {
    for (const Ref<ZQPageView>& view : loadedPageViews())
        setBookmarkStateForPageView(view.get(), true);
}

void ZQEpubContentViewController::contentScrollViewDidScrollToPage(ZQContentScrollView*, UIView* page, bool) {
    if (isClosed) return;
    // The scroller may report the same page twice. Only a change of page stops the video and
    // counts as a turn for the training.
    if (page != curPageView) {
        curPageView = page;
        stopPlayVideo();
        training.didTurnPage();
    }
    auto* view = qobject_cast<ZQPageView*>(page);
    if (!view) {
        delegate().didScrollToPageView(page);
        delegate().curPageBookmarkStateChanged(false);
    } else if (PageRenderer::isPageViewLoaded(view)) { // any other one gets its turn when it is drawn
        didUpdateCurrentPage(view);
        // The notes were read when the page was drawn, so a turn refreshes just the bookmark.
        setBookmarkStateForPageView(view, false);
    }
}

void ZQEpubContentViewController::contentScrollViewWillBeginDragging(ZQContentScrollView*) {
    delegate().scrollViewWillBeginDragging();
    selection.dismissAll();
}

void ZQEpubContentViewController::didUpdateCurrentPage(ZQPageView* view) {
    const ZQBookPage& page = *view->page();
    position.saveCurReadBookmark(page);
    if (page.pageType & ZQBookPage::AnswerCovers) showAnswerGuideTip();
    notePageInBook(page);
    // The text is handed over as a function, which checks for a kernel and a page when it runs and
    // otherwise gives an empty text.
    Accessibility::setSpokenText(*view, [view] {
        return view->kernel && view->page() ? view->kernel->getContentByPage(*view->page()) : QString();
    });
    Accessibility::focusMoved(*view);
    delegate().didScrollToPageView(view);
}

void ZQEpubContentViewController::notePageInBook(const ZQBookPage& page) {
    // A page without a place or in an uncounted chapter leaves the last known position as it was.
    if (page.outline->pageCount == 0 || page.pageNumber < 0) return;
    readBook->currentPageNo = BookPages::numberInBook(page);
    readBook->setCurrentChapterNo(page.outline->outlineIndex);
}

void ZQEpubContentViewController::showAnswerGuideTip() {
    if (ZQGlobal::hasShowAnswerGuideView()) return;
    ZQGlobal::setHasShowAnswerGuideView(true);
    constexpr double height = 60;
    // Centred strip over the full width: in a view 800 high it starts at (800 - 60) / 2 = 370.
    const QRectF frame(0, (view()->height() - height) / 2, view()->width(), height);
    const auto guide = make<ZQHelperView>(QList{UIImage::imageNamed("cover_gesture")}, QList{frame},
                                          QColor(Qt::transparent));
    guide->showInView(view());
    guide->setAutoresizingMaskForImageView(
        UIView::FlexibleWidth | UIView::FlexibleTopMargin | UIView::FlexibleBottomMargin, 0);
}
