/*
 * Ties search results to the loaded page views: it decides which page holds a result, brings that
 * page up and refreshes or clears the marks. Loaded neighbours are reached by a turn, and other
 * places by a jump.
 */
#include "app/Reader/Content/ZQEpubContentViewController.h"

void ZQEpubContentViewController::loadSearchResultsForCurPageViews() {
    // Drawn pages that have no results yet are reported to the delegate as loaded once more.
    for (const Ref<ZQPageView>& view : loadedPageViews())
        if (PageRenderer::isPageViewLoaded(view.get()) && view->page()->searchResults.isEmpty())
            delegate().didPageLoadingFinished(view.get());
}

bool ZQEpubContentViewController::isPageViewContainsSearchResult(const UIView* view,
                                                                 const ZQBookInnerSearchResult& result) {
    const auto* pageView = qobject_cast<const ZQPageView*>(view);
    if (!PageRenderer::isPageViewLoaded(pageView) || !result.outline) return false;
    const ZQBookPage& page = *pageView->page();
    // Touching the page is enough. On a page from 100 to 199, a result from 198 with its end at
    // 203 counts, but one whose end is 100 does not.
    return page.outline->outlineIndex == result.outline->outlineIndex &&
           result.keywordRange.location <= page.endElementIndex &&
           result.keywordRange.end() > page.startElementIndex;
}

void ZQEpubContentViewController::highlightSearchResult(const ZQBookInnerSearchResult& result) {
    const auto holds = [&](const UIView* view) { return isPageViewContainsSearchResult(view, result); };
    for (const Ref<ZQPageView>& view : loadedPageViews())
        view->refreshSearchResultShowing();
    if (holds(contentView_->curContentPageView())) return;
    if (holds(contentView_->prevContentPageView())) return scrollToPreviousPage(false);
    if (holds(contentView_->nextContentPageView())) return scrollToNextPage(false);
    if (result.outline) gotoPlace({result.outline->outlineIndex, int(result.keywordRange.location)});
}

void ZQEpubContentViewController::cancelHighlightSearchResult() {
    for (const Ref<ZQPageView>& view : loadedPageViews())
        view->clearSearchResultShowing();
}
