/*
 * Turns touches and Shift-arrow keys on the current page into a selection, an underline or an
 * opened note. A touch is looked at when it comes down, then again when a recognizer asks to
 * begin; a tap is dealt with right there, while the long press and the handle drag go on to their
 * own handlers. The two touched points lie in the page's selection handler, whose update calls
 * turn them into rectangles, and the shared master keeps the handles and the pages that the
 * selection has reached. A gesture ends in the menu, in a saved underline or in clearSelection.
 */
#include "app/Reader/Selection/SelectionGestures.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/Reader/Selection/Loupe.h"
#include "app/Reader/Selection/ZQSelectionHandlerMaster.h"
#include "app/Services/OpenBooks/Kernel/ScreenPixels.h"
#include "app/Services/Reading/ReaderClicks.h"
#include "app/ZQ50UI/Widgets/ZQHelperView.h"

#include <QKeyEvent>

namespace {
constexpr double longestStillPress = 3; // points

ZQSelectionHandlerMaster& master() { return ZQSelectionHandlerMaster::shared(); }

// Both ends of a note's range count as inside. Where notes overlap, the last in the page's list
// wins, and one without rectangles is passed over.
Ref<ZQReadNote> noteAt(const ZQPageView& view, const QPointF& point) {
    if (view.page()->notes.isEmpty()) return nullptr;
    const int index = view.kernel->indexByPoint(point, *view.page());
    Ref<ZQReadNote> found;
    for (const Ref<ZQReadNote>& note : view.page()->notes)
        if (note->elementStartIndex <= index && index <= note->elementEndIndex && !note->rects.isEmpty())
            found = note;
    return found;
}
}

SelectionGestures::SelectionGestures(ZQEpubContentViewController& content, SelectionMenu& menu)
    : content(content), menu(menu) {}

SelectionGestures::~SelectionGestures() = default;

void SelectionGestures::install() {
    tapGesture = make<UITapGestureRecognizer>(); // it acts when it asks whether it may begin
    wordSelectGesture =
        make<UILongPressGestureRecognizer>(this, [this](auto&) { handleWordSelectGesture(); });
    wordSelectGesture->minimumPressDuration = 0.4;
    adjustSelectionGesture =
        make<UIPanGestureRecognizer>(this, [this](auto&) { handleAdjustSelectionGesture(); });
    adjustSelectionGesture->maximumNumberOfTouches = 1;

    for (const auto& gesture :
         QList<Ref<UIGestureRecognizer>>{tapGesture, wordSelectGesture, adjustSelectionGesture}) {
        gesture->setDelegate(this);
        content.contentView()->scrollView()->addGestureRecognizer(gesture);
    }
    // The function is stored in the content view, so it holds a guarded pointer and leaves the key
    // unhandled once this object is gone.
    content.contentView()->selectByKey = [self = QPointer(this)](const QKeyEvent& event) {
        return self && self->keyPressed(event);
    };
}

// True means that the key was used up here. Return and Tab without a selection, and arrows without
// Shift, go back to the caller.
bool SelectionGestures::keyPressed(const QKeyEvent& event) {
    ZQPageView* view = content.currentPageView();
    if (!PageRenderer::isPageViewLoaded(view) || !view->kernel) return false;
    const bool hasSelection = !view->selectionHandler->selectedRects.isEmpty();
    const int key = event.key();
    // Tab leads to the menu; among its entries it does what it does elsewhere.
    const bool leadsToMenu = (key == Qt::Key_Tab || key == Qt::Key_Backtab) && !menu.isVisible();
    if (hasSelection && (key == Qt::Key_Return || key == Qt::Key_Enter || leadsToMenu)) {
        showMenu(*view, view->selectionHandler->location.touched2);
        return true;
    }
    const bool isOn = key == Qt::Key_Right || key == Qt::Key_Down;
    const bool isBack = key == Qt::Key_Left || key == Qt::Key_Up;
    // Arrow keys may carry the keypad modifier on some platforms, so it is masked out before
    // asking for Shift and nothing else.
    if ((!isOn && !isBack) || (event.modifiers() & ~Qt::KeypadModifier) != Qt::ShiftModifier) return false;
    if (!hasSelection) {
        selectFirstWord(*view); // a page of pictures has none, and isn't turned either
        return true;
    }
    menu.hide();
    moveEnd(*view, isOn ? 1 : -1, key == Qt::Key_Down || key == Qt::Key_Up);
    return true;
}

// Probes the page from the top left in rows, 8 points apart, and selects at the first point where
// the kernel finds text.
void SelectionGestures::selectFirstWord(ZQPageView& view) {
    constexpr double step = 8; // points, less than a letter
    for (double y = step; y < view.height(); y += step) {
        for (double x = step; x < view.width(); x += step) {
            if (view.kernel->selectedRectsOnPage(*view.page(), QPointF(x, y)).isEmpty()) continue;
            selectWord(view, {x, y});
            firstPage = nullptr; // no finger follows
            removeLoupe();
            return;
        }
    }
}

// To the next character that shows, or to the same place on the next line.
void SelectionGestures::moveEnd(ZQPageView& view, int way, bool byLine) {
    constexpr int farthest = 400; // elements
    ZQSelectionHandler& handler = *view.selectionHandler;
    const QRectF before = handler.selectedRects.last();
    const int start = handler.location.startIndex, end = handler.location.endIndex;
    // Tries one element after another from the old end, but never before the start, so the
    // selection can't turn round. Elements that leave the last rectangle as it was are skipped,
    // since the reader would see no change.
    for (int moved = end + way; moved >= start && std::abs(moved - end) < farthest; moved += way) {
        const QList<QRectF> rects = view.rectsOfElements(start, moved);
        if (rects.isEmpty() || rects.last() == before) continue;
        handler.selectedRects = rects;
        const QRectF last = rects.last();
        const bool isOnOtherLine = std::abs(last.center().y() - before.center().y()) > before.height() / 2;
        // With Down from a line's right edge at 100, the search goes on until an element on
        // another line reaches 100 or more; with Up, until one ends at 100 or less. Since the
        // rectangles are stored at each visible step, a search that runs out keeps the farthest
        // place it reached.
        const bool isBelow = way > 0 ? last.right() >= before.right() : last.right() <= before.right();
        if (!byLine || (isOnOtherLine && isBelow)) break;
    }
    handler.snapToSelection();
    handler.updateSelection();
    master().updateSelectionTags();
}

void SelectionGestures::clearSelection() {
    master().clearSelection();
    firstPage = nullptr;
    removeLoupe();
}

// The finger has just come down; by the time a gesture begins it may be far away.
bool SelectionGestures::gestureRecognizerShouldReceiveTouch(UIGestureRecognizer*, UITouch* touch) {
    // Noted now, because the menu may already be gone when the tap asks to begin; handleTap needs
    // to know.
    touchClosesMenu = menu.isVisible();
    const ZQPageView* view = content.currentPageView();
    // During a drag the recognizer is no longer in this state, so a second finger can't change
    // which handle is held.
    if (view && adjustSelectionGesture->state() == UIGestureRecognizer::Possible)
        master().checkIfTagWasTouched(touch->locationInView(view), view->selectionMaskView.get());
    // Buttons on the page, such as the note icons, keep their touches for themselves.
    return !qobject_cast<UIControl*>(touch->view());
}

// Beyond giving permission, this clears the selection on a cover and carries out the tap. A
// refusal leaves the touch to other recognizers. A long press is allowed only where the kernel
// finds text to select, or on a cover, where touchedCover then keeps its handler idle.
bool SelectionGestures::gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) {
    if (content.contentDelegate && content.contentDelegate->isToolbarVisible()) return false;
    ZQPageView* view = content.currentPageView();
    if (!PageRenderer::isPageViewLoaded(view) || !view->kernel) return false;

    // A swipe that passes a cover turns the page.
    if (recognizer == adjustSelectionGesture.get()) return master().touchedTag;
    const QPointF point = recognizer->locationInView(view);
    touchedCover = touchesCover && touchesCover(*view, point);
    if (touchedCover) {
        clearSelection();
        return true;
    }
    if (recognizer == tapGesture.get()) return handleTap(*view, point);
    return !view->kernel->selectedRectsOnPage(*view->page(), point).isEmpty();
}

// The old selection goes whatever was tapped. A tap that found the menu open is claimed even on
// bare text, so that closing the menu does nothing else on the reading screen.
bool SelectionGestures::handleTap(ZQPageView& view, const QPointF& point) {
    clearSelection();
    if (takesTap && takesTap(view, point)) return true;
    const Ref<ZQReadNote> note = noteAt(view, point);
    if (note) menu.showEditNoteMenu(note, view);
    return note || touchClosesMenu;
}

void SelectionGestures::handleWordSelectGesture() {
    ZQPageView* view = content.currentPageView();
    if (!view || touchedCover) return;
    const QPointF point = wordSelectGesture->locationInView(view);
    const UIGestureRecognizer::State state = wordSelectGesture->state();
    if (state == UIGestureRecognizer::Began) return selectWord(*view, point);
    // Empty when the press found no word or the selection was cleared since; the rest of the press
    // is then ignored.
    if (!firstPage) return;
    if (state == UIGestureRecognizer::Changed) {
        dragUnderline(*view, point);
        return moveLoupe(point);
    }

    firstPage = nullptr;
    removeLoupe();
    const bool isEnded = state == UIGestureRecognizer::Ended;
    // A press that stayed still keeps its word and gets the menu. One that was dragged is saved as
    // an underline when it ends and is cleared when it is cancelled. A still press that is
    // cancelled leaves the word and its handles without a menu.
    if (isEnded && !isMoving) return showMenu(*view, point);
    if (isEnded && menu.underlineSelection()) addReaderClick("longPressAndDrag");
    if (isMoving) clearSelection();
}

void SelectionGestures::selectWord(ZQPageView& view, const QPointF& point) {
    menu.hide();
    ZQSelectionHandler& handler = *view.selectionHandler;
    master().beginSelecting(&handler, adjustSelectionGesture.get());
    // Both ends start at the same point; the update finds the word around it.
    handler.location = {point, point};
    handler.updateSelection();
    // Clearing also empties firstPage, which makes the handler ignore the later moves of this
    // press.
    if (handler.selectedRects.isEmpty()) return clearSelection();

    firstPage = &view;
    firstTouch = point;
    isMoving = false;
    master().addTag(master().tagHeader.get(), handler);
    master().addTag(master().tagTailer.get(), handler);
    master().updateSelectionTags();
    showDoLineTipIfNecessary(point);
    moveLoupe(point);
}

void SelectionGestures::dragUnderline(ZQPageView& view, const QPointF& point) {
    ZQSelectionHandler& handler = *view.selectionHandler;
    if (!isMoving) {
        const QPointF way = point - firstTouch;
        // The larger of the two distances counts: a move of (2, 3) is still a press, (2, 4) makes
        // it a drag. Once isMoving is set, coming back to the start doesn't undo it.
        if (std::max(std::abs(way.x()), std::abs(way.y())) <= longestStillPress) return;
        isMoving = true;
        // The word with its handles gives way to the line that follows the finger.
        master().removeTags();
        handler.cancelSelection();
    }
    // After turning back, the finger is the beginning of the underline and the end stays at the
    // page's lower right, as continueOnNeighbour set it. A press begun on page 12 and carried to
    // page 11 thus moves touched1 there; on page 12 or 13 it moves touched2.
    const bool hasTurnedBack = view.page()->pageNumber < firstPage->page()->pageNumber;
    if (&view == firstPage) handler.location.touched1 = firstTouch;
    (hasTurnedBack ? handler.location.touched1 : handler.location.touched2) = point;
    handler.updateActiveUnderLine();

    const std::optional<PageSide> side = cornerAt(view, point);
    if (ZQPageView* neighbour = side ? continueOnNeighbour(view, *side, point) : nullptr)
        neighbour->selectionHandler->updateActiveUnderLine();
}

void SelectionGestures::showDoLineTipIfNecessary(const QPointF& point) {
    if (ZQGlobal::isAlreadyShowDoLineTip()) return;
    ZQGlobal::setIsAlreadyShowDoLineTip(true);
    constexpr double height = 60;
    const QSizeF size = content.view()->size();
    // The tip goes into the half away from the finger. In a view 800 high, a press at 600 puts the
    // band at 170 to 230, and one at 200 puts it at 570 to 630.
    const bool isAbove = point.y() > size.height() / 2;
    const QRectF band(0, size.height() * (isAbove ? 0.25 : 0.75) - height / 2, size.width(), height);
    const auto tip = make<ZQHelperView>(QList{UIImage::imageNamed("iPhone_tshuaxian_29")}, QList{band});
    tip->showInView(content.view());
    tip->setAutoresizingMaskForImageView(
        UIView::FlexibleWidth | (isAbove ? UIView::FlexibleNone : UIView::FlexibleTopMargin), 0);
    tip->setUserInteractionEnabled(false); // it goes by itself, and the handles can be used meanwhile
}

void SelectionGestures::handleAdjustSelectionGesture() {
    ZQPageView* view = content.currentPageView();
    if (!view || !master().touchedTag) return;
    const QPointF point = adjustSelectionGesture->locationInView(view);
    switch (adjustSelectionGesture->state()) {
    case UIGestureRecognizer::Began:
        menu.hide();
        [[fallthrough]];
    case UIGestureRecognizer::Changed:
        dragHandle(*view, point);
        master().updateSelectionTags();
        return moveLoupe(point);
    case UIGestureRecognizer::Ended:
        // The next drag must come down on a handle again before it may begin.
        master().touchedTag = nullptr;
        view->selectionHandler->snapToSelection(); // one handle may have passed the other
        removeLoupe();
        return showMenu(*view, point);
    // A cancelled or failed drag drops the selection instead of leaving it half changed.
    default:
        menu.hide();
        return clearSelection();
    }
}

void SelectionGestures::dragHandle(ZQPageView& view, const QPointF& point) {
    ZQSelectedLocation& location = view.selectionHandler->location;
    (master().touchedTag->type == ZQTagView::Head ? location.touched1 : location.touched2) = point;
    view.selectionHandler->updateSelection();

    const std::optional<PageSide> side = cornerAt(view, point);
    if (!side) return;
    ZQTagView* leading = (side == NextSide ? master().tagTailer : master().tagHeader).get();
    // At the lower right the tail must lead, at the upper left the head. If the finger held the
    // other one, it takes over the leading handle and the points change places: a head pulled past
    // the tail to the lower right leaves touched1 at the old tail and touched2 at the finger.
    if (std::exchange(master().touchedTag, leading) != leading)
        std::swap(location.touched1, location.touched2);
    ZQPageView* neighbour = continueOnNeighbour(view, *side, point);
    if (!neighbour) return;
    neighbour->selectionHandler->updateSelection();
    // The leading handle moves to the new page, while the other stays where the selection began.
    master().addTag(leading, *neighbour->selectionHandler);
}

// Beyond the text, at the lower right or the upper left. None once two pages hold the selection.
std::optional<PageSide> SelectionGestures::cornerAt(const ZQPageView& view, const QPointF& point) const {
    if (master().selectionHits.size() >= 2) return {};
    const UIEdgeInsets margin = view.kernel->pageStyle()->margine;
    const int x = pointsFromPixels(margin.left()), y = pointsFromPixels(margin.top());
    // Both edges must be passed. With a page of 400 by 700 and margins of 20 and 40, the next page
    // needs x above 380 and y above 660; the bottom margin alone turns nothing.
    const QRectF edge = view.bounds().adjusted(x, y, -x, -y);
    if (point.x() > edge.right() && point.y() > edge.bottom()) return NextSide;
    if (point.x() < edge.left() && point.y() < edge.top()) return PrevSide;
    return {};
}

// Turns the page, within the chapter, and answers the new one: selected from its near end to the finger.
ZQPageView* SelectionGestures::continueOnNeighbour(const ZQPageView& view, PageSide side,
                                                   const QPointF& point) {
    const ZQContentScrollView& pages = *content.contentView();
    auto* neighbour = qobject_cast<ZQPageView*>(side == NextSide ? pages.nextContentPageView()
                                                                 : pages.prevContentPageView());
    if (!PageRenderer::isPageViewLoaded(neighbour) || !view.isSameOutlineWithPageView(neighbour))
        return nullptr;
    side == NextSide ? content.scrollToNextPage(false) : content.scrollToPreviousPage(false);
    // If the turn didn't bring the neighbour up, it is left untouched, and the callers carry on
    // with the old page.
    if (content.currentPageView() != neighbour) return nullptr;

    neighbour->selectionHandler->location =
        side == NextSide ? ZQSelectedLocation{{}, point}
                         : ZQSelectedLocation{point, neighbour->bounds().bottomRight()};
    master().hitSelection(neighbour->selectionHandler);
    return neighbour;
}

void SelectionGestures::showMenu(ZQPageView& view, const QPointF& finger) {
    if (master().selectedPassage().isEmpty()) return clearSelection();
    // The menu points at the selected area on this page; without one it points at a single point
    // under the finger.
    const QRectF area = view.selectionHandler->area();
    menu.showAddNoteMenu(area.isEmpty() ? QRectF(finger, QSizeF(1, 1)) : area, view);
}

// Made at the first need and kept until removeLoupe. It is added to the outer view, so it isn't
// part of the pages that it renders.
void SelectionGestures::moveLoupe(const QPointF& point) {
    if (!loupe) {
        loupe = make<Loupe>(content.contentView());
        content.view()->addSubview(loupe);
    }
    loupe->updateWithPoint(point);
}

void SelectionGestures::removeLoupe() {
    // The member is emptied first, so the next moveLoupe makes a new one.
    if (loupe) std::exchange(loupe, nullptr)->removeFromSuperview();
}
