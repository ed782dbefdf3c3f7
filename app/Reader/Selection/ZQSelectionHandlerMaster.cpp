/*
 * Keeps a status, the handlers of the pages that the selection touches, and two handles that sit
 * as subviews on those pages' masks. Selecting begins by clearing what was there and then collects
 * handlers as they are hit. Clearing takes the handles off and cancels the handlers, and the
 * passage is put together from the ranges the handlers have found.
 */
#include "app/Reader/Selection/ZQSelectionHandlerMaster.h"

#include "app/Reader/Pages/ZQPageView.h"

ZQSelectionHandlerMaster& ZQSelectionHandlerMaster::shared() {
    static auto* master = new ZQSelectionHandlerMaster;
    return *master;
}

void ZQSelectionHandlerMaster::beginSelecting(const Ref<ZQSelectionHandler>& handler,
                                              UIGestureRecognizer* adjustSelectionGesture) {
    // Has to come first, since it resets the status and the list that are filled next.
    clearSelection();
    status = Selecting;
    handleGesture = adjustSelectionGesture;
    hitSelection(handler);
}

bool ZQSelectionHandlerMaster::allowsGesture(const UIGestureRecognizer* recognizer) const {
    return status == None || recognizer == handleGesture;
}

void ZQSelectionHandlerMaster::hitSelection(const Ref<ZQSelectionHandler>& handler) {
    if (handler && !selectionHits.contains(handler)) selectionHits << handler;
}

void ZQSelectionHandlerMaster::clearSelection() {
    status = None;
    removeTags();
    // The member is emptied before the loop, which runs over a list of its own even if cancelling
    // leads to a change of selectionHits.
    for (const Ref<ZQSelectionHandler>& handler : std::exchange(selectionHits, {}))
        handler->cancelSelection();
}

Passage ZQSelectionHandlerMaster::selectedPassage() const {
    const ZQPageView* view = nullptr;
    // Start values that give way to the first range; 5 to 9 and 10 to 14 together make 5 to 14.
    int start = std::numeric_limits<int>::max(), end = -1;
    for (const Ref<ZQSelectionHandler>& handler : selectionHits) {
        // A handler without rectangles may still hold the indices of an earlier search, so it must
        // not widen the range.
        if (!handler->pageView || handler->area().isEmpty()) continue;
        view = handler->pageView;
        start = std::min(start, handler->location.startIndex);
        end = std::max(end, handler->location.endIndex);
    }
    if (!view || !view->kernel) return {};
    return {view->page()->outline, start, end, view->kernel->selectContentOnPage(*view->page(), start, end)};
}

void ZQSelectionHandlerMaster::addTag(ZQTagView* tag, ZQSelectionHandler& handler) {
    handler.pageView->selectionMaskView->addSubview(tag);
}

void ZQSelectionHandlerMaster::removeTags() {
    touchedTag = nullptr;
    tagHeader->removeFromSuperview();
    tagTailer->removeFromSuperview();
}

void ZQSelectionHandlerMaster::updateSelectionTags() {
    for (const Ref<ZQSelectionHandler>& handler : selectionHits) {
        // placeAt() reads the first and the last rectangle, so an empty list must not reach it.
        if (!handler->pageView || handler->selectedRects.isEmpty()) continue;
        // A handle follows only the handler on whose mask it sits, so over two pages each keeps to
        // its own page's lines.
        for (const Ref<ZQTagView>& tag : {tagHeader, tagTailer})
            if (tag->superview() == handler->pageView->selectionMaskView.get())
                tag->placeAt(handler->selectedRects);
    }
}

// A handle reaches a little into the selection, but never as far as the other one does.
void ZQSelectionHandlerMaster::checkIfTagWasTouched(const QPointF& point, const UIView* mask) {
    const QRectF head = tagHeader->frame(), tail = tagTailer->frame();
    const bool hasHead = tagHeader->superview() == mask, hasTail = tagTailer->superview() == mask;
    const double gap = tail.left() - head.right();
    // Close handles share the gap: one of 30 gives each a reach of 13 and leaves 4 between them.
    // Below 4 the reach turns negative and trims the frames instead.
    const bool areClose = hasHead && hasTail && gap < 40 && head.bottom() > tail.top() + 1;
    const double reach = areClose ? gap / 2 - 2 : 20;
    const double slack = head.height() > 40 ? 0 : 10;

    touchedTag = nullptr;
    // The head is tested first and wins where both areas hold the point.
    if (hasHead && head.adjusted(0, -slack, reach, slack).contains(point))
        touchedTag = tagHeader.get();
    else if (hasTail && tail.adjusted(-reach, -slack, 0, slack).contains(point))
        touchedTag = tagTailer.get();
}
