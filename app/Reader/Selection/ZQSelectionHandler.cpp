/*
 * Turns the two points of a location into a range of elements and the rectangles that cover it,
 * and hands those to the page's mask view. Both updates run the same search, which rewrites the
 * handler's own state, and differ only in what the mask is told to show. Cancelling empties that
 * state and the mask together.
 */
#include "app/Reader/Selection/ZQSelectionHandler.h"

#include "app/Reader/Pages/ZQPageView.h"

ZQSelectionHandler::ZQSelectionHandler(ZQPageView* pageView) : pageView(pageView) {}
ZQSelectionHandler::~ZQSelectionHandler() = default;

void ZQSelectionHandler::findElements() {
    const auto [first, second] = pageView->kernel->selectedElementLocationOnPage(
        *pageView->page(), location.touched1, location.touched2);
    // The points may come in either order: 9 and 4 become start 4 and end 9.
    location.startIndex = std::min(first, second);
    location.endIndex = std::max(first, second);
}

// The rectangles are those of the elements, so that a note lies just where its selection lay.
void ZQSelectionHandler::findRects() {
    selectedRects.clear();
    if (!pageView->kernel) return;
    if (location.touched1 == location.touched2) {
        selectedRects = pageView->kernel->selectedRectsOnPage(*pageView->page(), location.touched1);
        // With nothing under the point the indices keep their earlier values, so only the empty
        // rectangles tell that nothing is selected.
        if (selectedRects.isEmpty()) return;
        // Spreads the equal points to both ends of the word, so that findElements() has a range to
        // look up.
        snapToSelection();
    }
    findElements();
    selectedRects = pageView->rectsOfElements(location.startIndex, location.endIndex);
}

void ZQSelectionHandler::updateSelection() {
    if (!pageView) return;
    findRects();
    pageView->selectionMaskView->setSelectedRects(selectedRects);
}

void ZQSelectionHandler::updateActiveUnderLine() {
    if (!pageView) return;
    findRects();
    pageView->selectionMaskView->setActiveUnderLine(selectedRects);
}

void ZQSelectionHandler::snapToSelection() {
    if (selectedRects.isEmpty()) return;
    const QRectF first = selectedRects.first(), last = selectedRects.last();
    // One unit inside the edges and at mid-height, so that the points fall on the outer elements
    // and not beside them.
    location.touched1 = {first.left() + 1, first.center().y()};
    location.touched2 = {last.right() - 1, last.center().y()};
}

void ZQSelectionHandler::cancelSelection() {
    location = {};
    selectedRects.clear();
    // The page view may be gone by now; the handler's own state is cleared all the same.
    if (!pageView) return;
    pageView->selectionMaskView->setSelectedRects({});
    pageView->selectionMaskView->setActiveUnderLine({});
}

QRectF ZQSelectionHandler::area() const {
    return selectedRects.isEmpty() ? QRectF() : selectedRects.first() | selectedRects.last();
}
