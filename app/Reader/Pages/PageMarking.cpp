/*
 * Turns ranges of text elements into rectangles on this view's own page and hands them to the
 * selection mask view, for notes, search hits and passing highlights. Ranges count through the
 * text and may reach beyond the page, so they first go through rectsOfElements, which clips them.
 * Other search hits and highlightContent fill the same list in the mask, so the later call
 * replaces what the earlier one showed.
 */
#include "app/Reader/Pages/ZQPageView.h"

#include "app/Reader/Selection/ZQSelectionHandlerMaster.h"

// Both ends are inclusive. On a page of elements 100 to 199, the range 180 to 250 becomes 180 to
// 199, while 250 to 260 leaves start 250 above end 199 and gives no rectangles.
QList<QRectF> ZQPageView::rectsOfElements(qint64 from, qint64 to) const {
    if (!kernel || !page_) return {};
    const qint64 start = std::max<qint64>(from, page_->startElementIndex);
    const qint64 end = std::min<qint64>(to, page_->endElementIndex);
    if (start < 0 || start > end) return {};
    return kernel->selectedRectsOnPage(*page_, int(start), int(end));
}

void ZQPageView::reloadNotesData() {
    if (!page_ || !selectionMaskView) return;
    page_->loadNotes();
    for (const Ref<ZQReadNote>& note : page_->notes)
        note->rects = rectsOfElements(note->elementStartIndex, note->elementEndIndex);
    selectionMaskView->setNotes(page_->notes);
}

void ZQPageView::refreshSearchResultShowing() {
    if (!page_ || !selectionMaskView) return;
    QList<QRectF> current, others;
    for (const Ref<ZQBookInnerSearchResult>& result : page_->searchResults) {
        // The range ends one past its last element, hence the minus one.
        const NSRange range = result->keywordRange;
        (result->highlighted ? current : others) << rectsOfElements(range.location, range.end() - 1);
    }
    selectionMaskView->setCurrentHitRects(current);
    selectionMaskView->setHighlightedRects(others);
}

void ZQPageView::clearSearchResultShowing() {
    if (page_) page_->searchResults.clear();
    refreshSearchResultShowing();
}

void ZQPageView::highlightContent(qint64 from, qint64 to) {
    if (selectionMaskView) selectionMaskView->setHighlightedRects(rectsOfElements(from, to));
}

void ZQPageView::cancelHighlightContent() {
    if (selectionMaskView) selectionMaskView->setHighlightedRects({});
}

// A touch beside the handles ends the selection.
void ZQPageView::touchesBegan(const UITouches& touches, const UIEvent& event) {
    if (!selectionMaskView) return UIScrollView::touchesBegan(touches, event);
    ZQSelectionHandlerMaster& master = ZQSelectionHandlerMaster::shared();
    if (!master.touchedTag) master.clearSelection();
}
