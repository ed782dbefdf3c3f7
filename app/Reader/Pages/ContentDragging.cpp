/*
 * Turns a drag into a page turn. While the finger moves, scrollViewDidScroll loads the page coming
 * into sight, or holds the row where there is none. On release scrollViewWillEndDragging chooses
 * where to land and keeps it in turnGoal, and the turn is completed when the movement ends. The
 * flags dragging and turnGoal also tell the finger's scrolling from scrolling set by code.
 */
#include "app/Reader/Pages/ZQContentScrollView.h"

#include <cmath>

namespace {
constexpr double slowRelease = 0.3; // points per millisecond
constexpr double shortestDrag = 5;  // points
constexpr double slowPan = 100;     // points per second
}

bool ZQContentScrollView::scrollViewShouldBeginGestureRecognizer(ZQScrollView*,
                                                                 UIGestureRecognizer* recognizer) {
    UIPanGestureRecognizer* pan = scrollView_->panGestureRecognizer();
    if (recognizer != pan) return !isScrolling();
    if (type == Slide && isScrolling()) return false;
    if (animating) hurryTurn();
    const double velocity = pan->velocityInView(this).x();
    // Without a velocity the direction isn't known yet, so there must be a page on both sides.
    if (velocity == 0) return hasPage(PrevSide, true) && hasPage(NextSide, true);
    return admitsTurn(sideUncoveredBy(velocity));
}

void ZQContentScrollView::scrollViewWillBeginDragging(UIScrollView*) {
    if (delegate) delegate->contentScrollViewWillBeginDragging(this);
    turnGoal.reset();
    dragging = true;
    const double velocity = scrollView_->panGestureRecognizer()->velocityInView(this).x();
    if (velocity != 0) loadPage(sideUncoveredBy(velocity), true);
    if (type == Slide) strip.beginSlide();
    startDragOffset = strip.offset();
}

void ZQContentScrollView::scrollViewDidScroll(UIScrollView*) {
    if (strip.isSliding()) return followSlide();
    const bool isFromFinger = dragging || (turnGoal && scrollView_->isDecelerating());
    if (isFromFinger && strip.current()) followRow();
}

// A slide reaches one page far, though a mouse goes on beyond the screen's edge.
void ZQContentScrollView::followSlide() {
    animating = true;
    const double home = strip.currentOffset(), moved = strip.offset() - home;
    // Offset and finger run opposite ways, hence the minus: from 400 to 430 the finger went left
    // and uncovers the next page.
    const PageSide side = sideUncoveredBy(-moved);
    if (moved != 0 && !loadPage(side, true)) return holdAt(home);
    if (std::abs(moved) > strip.step()) return holdAt(home + int(side) * strip.step());
    strip.followSlide();
}

void ZQContentScrollView::followRow() {
    strip.removeUnnecessaryPages();
    const double pulled = scrollView_->panGestureRecognizer()->translationInView(this).x();
    const PageSide ahead = pulled > 0 || strip.offset() < startDragOffset ? PrevSide : NextSide;
    const UIView* behind = strip.neighbour(opposite(ahead));
    if (behind && !limit.allows(strip.current())) return holdAt(behind->x());
    if (!strip.neighbour(ahead)) loadPage(ahead, true);

    const double home = strip.currentOffset();
    if (strip.offset() == home) return;
    const PageSide inSight = sideUncoveredBy(home - strip.offset());
    if (!strip.neighbour(inSight) && !loadPage(inSight, true)) holdAt(home);
}

void ZQContentScrollView::holdAt(double offset) {
    // Under the finger the offset is just put back and the drag goes on. After the release the
    // turn is ended there, so that the momentum doesn't carry it further.
    if (dragging)
        scrollView_->setContentOffset({offset, 0});
    else
        completeTurn(offset, true);
}

void ZQContentScrollView::scrollViewWillEndDragging(UIScrollView*, const QPointF& velocity, QPointF& target) {
    const double step = strip.step();
    const PageSide side = sideUncoveredBy(startDragOffset - target.x());
    // A fling may aim several pages away. With a step of 400 and a start at 400, a target of 1600
    // is brought to 1200 and then to 800, one page on.
    const auto isTooFar = [&] { return (target.x() - startDragOffset) * int(side) >= 2 * step; };
    if (isTooFar()) {
        while (isTooFar())
            target.rx() -= int(side) * step;
    } else if (const auto meant = sideOfSlowRelease(velocity.x()); meant && hasPage(*meant, true)) {
        target.setX(strip.currentOffset() + int(*meant) * step);
    }
    turnGoal = target.x();
}

// The page that a short drag without a fling is meant for.
std::optional<PageSide> ZQContentScrollView::sideOfSlowRelease(double velocity) const {
    const double pulled = scrollView_->panGestureRecognizer()->translationInView(this).x();
    // From half a page on, the target is left as the scroll view has chosen it.
    if (std::abs(pulled) >= strip.step() / 2) return {};
    if (velocity == 0 && std::abs(pulled) > shortestDrag) return sideUncoveredBy(pulled);
    if (velocity <= 0 || velocity >= slowRelease) return {};
    // With a step of 300, an offset of 420 is 0.4 of a page and means the next one; 480 is 0.6 and
    // means the previous one. Exactly half decides nothing.
    const double part = std::fmod(strip.offset(), strip.step()) / strip.step();
    if (part > 1.0 / 3 && part < 0.5) return NextSide;
    if (part > 0.5 && part < 2.0 / 3) return PrevSide;
    return {};
}

void ZQContentScrollView::scrollViewDidEndDragging(UIScrollView*, bool willDecelerate) {
    dragging = false;
    // Without deceleration scrollViewDidEndDecelerating won't follow, so the turn has to be
    // finished here.
    if (!willDecelerate) hurryTurn();
}

void ZQContentScrollView::scrollViewDidEndDecelerating(UIScrollView*) {
    if (turnGoal) completeTurn(strip.offset(), true);
}

void ZQContentScrollView::scrollViewPanGestureEnd(ZQScrollView*, const QPointF& velocity,
                                                  const QPointF& translation) {
    const bool isSlow = std::abs(velocity.x()) < slowPan;
    // In a view 300 wide a slow pan of 100 points turns nothing, one of 101 does. A fast one turns
    // however short it is, and goes by its velocity instead of the distance.
    if (isSlow && std::abs(translation.x()) <= width() / 3) return;
    if (sideUncoveredBy(isSlow ? translation.x() : velocity.x()) == PrevSide)
        scrollToPrevPage(false);
    else
        scrollToNextPage(false);
}
