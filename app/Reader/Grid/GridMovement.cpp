/*
 * Moves the grid: jumps to a cell, turns by a screen for wheel and keys, and answers the scroll
 * view's reports about the finger. Targets are worked out from the frames laid out elsewhere,
 * limited to the content and handed to moveTo, whose false result means that the end is reached.
 * At an end, step plays a finger's pull instead, so the delegate handles keys, wheel and drags in
 * one way. slideStart, slideDirection and jumpedCell carry what later calls need to know about the
 * last movement.
 */
#include "app/Reader/Grid/ZQGridView.h"

QPointF ZQGridView::limited(const QPointF& offset) const {
    const QPointF last = scroller->maximumContentOffset();
    return {std::clamp(offset.x(), 0.0, last.x()), std::clamp(offset.y(), 0.0, last.y())};
}

// In a column, shareAbove is the part of the cell that lies above the view: 0.25 of a cell 800
// high puts the offset 200 below its top. A row ignores it.
void ZQGridView::scrollToCellAtIndex(int index, bool animated, std::optional<double> shareAbove) {
    if (index < 0 || index >= frames.size()) return;
    QPointF target = frames[index].topLeft();
    if (!isRow() && shareAbove)
        target.ry() += *shareAbove * frames[index].height();
    else if (!isRow() && index > 0 && index == frames.size() - 1)
        target = {0, frames[index].bottom() - height()};
    const QPointF offset = limited(target);
    // If there is no way to go, no animation would end and tell the delegate, so the code goes on
    // below and tells it at once.
    if (animated && window() && moveTo(offset, true)) return;
    scroller->setContentOffset(offset, false);
    removeAndAddCellsIfNecessary();
    // Set after the offset, since scrollViewDidScroll clears it. It makes visibleCell name the
    // cell that was asked for, even when a neighbour covers more of the screen.
    jumpedCell = cellAtIndex(index);
    if (delegate) delegate->gridViewDidScroll(this);
}

// The inverse of the share in scrollToCellAtIndex: offset 1200 in a cell that begins at 1000 and
// is 800 high gives 0.25. Negative when the cell begins below the view's top.
double ZQGridView::shareAbove(const ZQGridViewCell& cell) const {
    return isRow() || cell.height() == 0 ? 0 : (scroller->contentOffset().y() - cell.y()) / cell.height();
}

bool ZQGridView::moveTo(const QPointF& offset, bool animated) {
    if (offset == scroller->contentOffset()) return false;
    scroller->setContentOffset(offset, animated);
    return true;
}

// Only asks, and moves nothing. The margin takes up rounding in the offsets.
bool ZQGridView::scrollToMaxOffset() const {
    return along(scroller->maximumContentOffset() - scroller->contentOffset()) <= (isRow() ? 0.1 : 1);
}

bool ZQGridView::scrollToMinOffset() const { return along(scroller->contentOffset()) <= 0.1; }

bool ZQGridView::isFullScreen() const {
    return isRow() || (!frames.isEmpty() && frames.last().bottom() > height());
}

bool ZQGridView::scrollToNextScreen(bool animated, Direction direction, bool scrollsToTopOrLeft) {
    const ZQGridViewCell* cell = visibleCell();
    if (!cell) return false;
    const QPointF from = scroller->contentOffset();
    // Sideways the goal is the start of the next cell: a right edge at 800 and a gap of 20 give
    // 820. Downwards it is one view height on, less near the end.
    QPointF to = limited(direction == Horizontal ? QPointF(cell->right() + itemSpacing, from.y())
                                                 : from + QPointF(0, height()));
    // The other axis is reset only if there is a move; at the end a reset alone would pass for
    // one.
    if (scrollsToTopOrLeft && to != from) (direction == Horizontal ? to.ry() : to.rx()) = 0;
    return moveTo(to, animated);
}

bool ZQGridView::scrollToPrevScreen(bool animated, Direction direction, bool scrollsToBottomOrRight) {
    const ZQGridViewCell* cell = visibleCell();
    if (!cell) return false;
    const QPointF from = scroller->contentOffset(), last = scroller->maximumContentOffset();
    // One view width before this cell's start, which shows the end of the previous cell if that is
    // zoomed wider than the view.
    QPointF to = limited(direction == Horizontal ? QPointF(cell->x() - width(), from.y())
                                                 : from - QPointF(0, height()));
    if (scrollsToBottomOrRight && to != from) direction == Horizontal ? to.setY(last.y()) : to.setX(last.x());
    return moveTo(to, animated);
}

void ZQGridView::step(PageSide side) {
    if (isZooming() || cells.isEmpty()) return;
    const auto scroll = side == PrevSide ? &ZQGridView::scrollToPrevScreen : &ZQGridView::scrollToNextScreen;
    // A row first moves down within a zoomed page, and only when that is used up does it go
    // sideways to the top of the next one, or back to the bottom of the previous one.
    if ((this->*scroll)(true, Vertical, false) || (isRow() && (this->*scroll)(true, Horizontal, true)))
        return;
    // Nothing could move, so the pull starts and ends here: slideLength() is 0, and slideDirection
    // tells the delegate which way was meant.
    slideStart = along(scroller->contentOffset());
    scrollViewTranslation(scroller.get(), QPointF(-1, -1) * int(side));
    scrollViewDidEndDragging(scroller.get(), false);
}

// In a column by a screen in all, so that nothing is passed over.
void ZQGridView::finishStep(int index, double slideLength) {
    // At least 1, so that an index out of range or an empty frame doesn't divide by zero.
    const double cellLength = std::max(1.0, frames.value(index).height());
    // The share is negative, so the offset lands before the cell's top by the way already slid:
    // 300 of a 1200 high cell gives -0.25, which is 300 above it. A longer slide is left where it
    // is.
    if (slideLength < (isRow() ? width() / 2 : height()))
        scrollToCellAtIndex(index, true, -slideLength / cellLength);
}

double ZQGridView::slideLength() const { return std::abs(along(scroller->contentOffset()) - slideStart); }

// It comes here with paging, and at an end.
bool ZQGridView::wheelTurned(const UIWheelEvent& event) {
    if (const auto side = input.sideForWheel(event)) step(*side);
    return true;
}

bool ZQGridView::keyPressed(QKeyEvent& event) {
    const auto side = PageTurnInput::sideForKey(event);
    if (side) step(*side);
    return side || UIView::keyPressed(event);
}

// The finger

void ZQGridView::scrollViewTranslation(ZQScrollView*, const QPointF& translation) {
    const double way = along(translation);
    if (way == 0)
        slideDirection = NoSlide;
    else if (isRow())
        slideDirection = way < 0 ? SlideLeft : SlideRight;
    else
        slideDirection = way < 0 ? SlideUp : SlideDown;
}

void ZQGridView::scrollViewDidScroll(UIScrollView*) {
    // During a rearrangement cells and frames don't match yet, and the offset changes for the
    // layout's sake, not by a scroll.
    if (isRearranging) return;
    jumpedCell.clear();
    // A row that really scrolls was not pulled at its end, so the direction noted for such a pull
    // no longer holds.
    if (isRow()) slideDirection = NoSlide;
    removeAndAddCellsIfNecessary();
}

void ZQGridView::scrollViewWillBeginDragging(UIScrollView*) {
    draggedCell = visibleCell();
    slideStart = along(scroller->contentOffset());
    if (delegate) delegate->gridViewWillBeginDragging(this);
}

// A zoomed row has no paging: a drag that would leave its cell stops at the beginning of one.
void ZQGridView::scrollViewWillEndDragging(UIScrollView*, const QPointF& velocity, QPointF& target) {
    constexpr double flickSpeed = 0.3, flickWay = 20;
    const int index = indexOfCell(std::exchange(draggedCell, nullptr));
    if (!isRow() || scroller->isPagingEnabled() || index == NotFound) return;
    // A target whose whole view still lies in the cell and its gap is left to run out. With a cell
    // 1600 wide, a gap of 20 and a view of 820, a target of 700 passes, while 900 would reach 1720
    // and is stopped.
    if (frames[index].adjusted(0, 0, itemSpacing, 0).contains(QRectF(target, size()))) return;
    const double pulled = scroller->panGestureRecognizer()->translationInView(this).x();
    int goal = index;
    // A quick flick or a long enough pull goes to the neighbour: a pull of -50 leads to the next
    // cell, one of -10 at rest back to the start of this one. At either end of the row the goal
    // stays the same cell.
    if ((velocity.x() > flickSpeed || pulled < -flickWay) && index + 1 < frames.size())
        ++goal;
    else if ((velocity.x() < -flickSpeed || pulled > flickWay) && index > 0)
        --goal;
    target.setX(frames[goal].left());
}

void ZQGridView::scrollViewDidEndDragging(UIScrollView*, bool willDecelerate) {
    if (delegate) delegate->gridViewDidEndDragging(this, willDecelerate);
}

void ZQGridView::scrollViewDidEndDecelerating(UIScrollView*) {
    if (delegate && !isRearranging) delegate->gridViewDidEndDecelerating(this);
}

void ZQGridView::scrollViewDidEndScrollingAnimation(UIScrollView*) {
    // The end of an animated move is reported as gridViewDidScroll, just as scrollToCellAtIndex
    // does for a jump.
    if (delegate && !isRearranging) delegate->gridViewDidScroll(this);
}
