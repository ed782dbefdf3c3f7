/*
 * Turns pages by steering the strip's scroll offset, and fetches neighbours from the data source
 * when they are needed. A turn first loads its neighbour, then moves or fades to turnGoal, and
 * completeTurn settles it: it sets the offset, puts the pages back into the middle, loads new
 * neighbours and tells the delegate. Whatever must interrupt a turn calls hurryTurn to finish it,
 * or giveUpTurn to drop it where it stands. The training limit is asked before a turn, but not
 * when neighbours are merely made ready after one.
 */
#include "app/Reader/Pages/ZQContentScrollView.h"

#include "app/Reader/Notes/ZQNoteMenuViewController.h"
#include "app/Reader/Notifications.h"
#include "app/Reader/Selection/ZQSelectionHandlerMaster.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/input/DeskFocus.h"
#include "platform/ui/text/UIPasteboard.h"

#include <QKeyEvent>

namespace {
constexpr double fadeDuration = 0.2;

// Of the selection, or of the menu of a note. The selection stays when it is copied, and both go by Escape.
bool answerSelection(const QKeyEvent& event) {
    // Keys other than copy and Escape return false, so that they can still turn pages or move
    // through the menu.
    const bool isCopy = event.matches(QKeySequence::Copy);
    if (isCopy) UIPasteboard::setString(ZQSelectionHandlerMaster::shared().selectedPassage().text);
    if (event.key() != Qt::Key_Escape) return isCopy;
    NotificationCenter::shared().post(ZQNotificationClearSelection);
    return true;
}
}

ZQContentScrollView::ZQContentScrollView(const QRectF& frame)
    : UIView(frame), scrollView_(make<ZQScrollView>(bounds())), strip(*scrollView_) {
    setExclusiveTouch(true);
    scrollView_->bounces = false;
    scrollView_->showsHorizontalScrollIndicator = scrollView_->showsVerticalScrollIndicator = false;
    scrollView_->setPagingEnabled(true);
    scrollView_->directionalLockEnabled = true;
    scrollView_->decelerationRate = UIScrollView::decelerationRateFast;
    scrollView_->numberOfTouchesToIgnoreForPanGesture = 2;
    scrollView_->panGestureRecognizer()->maximumNumberOfTouches = 1;
    addSubview(scrollView_);
    // Done before the delegate is set, so this first change of offset isn't taken for scrolling.
    strip.recenter();
    scrollView_->setDelegate(this);

    NotificationCenter::shared().addObserver(this, UIApplicationWillEnterForegroundNotification,
                                             [this](const Notification&) {
                                                 hurryTurn();
                                                 // hurryTurn acts only on a turn with a goal; this
                                                 // also ends a drag, which has none.
                                                 giveUpTurn();
                                                 resetContentPageView();
                                             });
}

ZQContentScrollView::~ZQContentScrollView() {
    // Comes first, because giveUpTurn sets the offset and the scroll view would report that to an
    // object being destroyed.
    scrollView_->setDelegate(nullptr);
    giveUpTurn();
}

void ZQContentScrollView::setAnimationType(int number) {
    const AnimationType wanted = number == Slide || number == NoEffect ? AnimationType(number) : Continuous;
    if (wanted == type) return;
    // The turn under way is finished by the rules of the old type before the type changes.
    hurryTurn();
    type = wanted;
    scrollView_->hackDefaultGestureHandler = type == NoEffect;
}

void ZQContentScrollView::setPageGap(double gap) {
    strip.gap = gap;
    setNeedsLayout();
}

void ZQContentScrollView::layoutSubviews() {
    UIView::layoutSubviews();
    const QRectF frame = frameOfStrip();
    // A layout that changes nothing must not cut a turn short; a new size does, as the positions
    // of the pages depend on the width.
    if (frame == scrollView_->frame() && isScrolling()) return;
    hurryTurn();
    giveUpTurn();
    scrollView_->setFrame(frame);
    resetContentPageView();
}

// Wider than the view by the gap: with a view of 400 and a gap of 20 each step is 420 and each
// page 400 wide, so at rest the gap lies out of sight beyond the right edge.
QRectF ZQContentScrollView::frameOfStrip() const { return bounds().adjusted(0, 0, strip.gap, 0); }

bool ZQContentScrollView::isScrolling() const {
    return scrollView_->isDecelerating() || scrollView_->isDragging() || animating || dragging;
}

void ZQContentScrollView::setCurContentPageView(const Ref<UIView>& view) {
    // giveUpTurn clears the flag although the finger may still be down. It is restored so that the
    // drag goes on from the new page, with a new starting offset.
    const bool wasDragging = dragging;
    giveUpTurn();
    scrollView_->setFrame(frameOfStrip()); // pages are drawn for the size that they get here
    strip.showOnly(view);
    dragging = wasDragging;
    startDragOffset = strip.offset();
    if (dragging && type == Slide) strip.beginSlide();
    loadPage(PrevSide, true);
    loadPage(NextSide, true);
    notifyDelegatePageChanged(false);
}

// A turn that a new day allows comes with that.
bool ZQContentScrollView::mayTurn(PageSide side) {
    // The answer may come much later, when a new day has begun. It turns only if the reader is
    // still on the page from which the turn was asked.
    return limit.allows(strip.neighbour(side), [this, side, from = QPointer<UIView>(strip.current())] {
        if (strip.current() != from) return;
        side == PrevSide ? scrollToPrevPage(true) : scrollToNextPage(true);
    });
}

bool ZQContentScrollView::hasPage(PageSide side, bool limited) {
    if (!dataSource || (limited && !mayTurn(side))) return false;
    return side == PrevSide ? dataSource->contentScrollViewHasPrevPage(this)
                            : dataSource->contentScrollViewHasNextPage(this);
}

bool ZQContentScrollView::loadPage(PageSide side, bool limited) {
    const Ref<UIView> current = strip.current();
    if (!current || !hasPage(side, limited)) return false;
    // A neighbour already in the strip is kept, and neither the delegate nor the data source is
    // asked for another.
    if (strip.neighbour(side)) return true;
    if (delegate && side == PrevSide) delegate->contentScrollViewWillLoadPrevPage(this);
    if (delegate && side == NextSide) delegate->contentScrollViewWillLoadNextPage(this);
    const Ref<UIView> view = side == PrevSide
                                 ? dataSource->contentScrollViewPageViewBeforePage(this, current.get())
                                 : dataSource->contentScrollViewPageViewAfterPage(this, current.get());
    if (view) strip.addNeighbour(view, side);
    return bool(view);
}

// The delegate hears of a turn that is refused.
bool ZQContentScrollView::admitsTurn(PageSide side) {
    if (hasPage(side, true)) return true;
    if (delegate && side == PrevSide) delegate->contentScrollViewAttemptLoadPrevPage(this);
    if (delegate && side == NextSide) delegate->contentScrollViewAttemptLoadNextPage(this);
    return false;
}

// Loads without the limit, since getting a page ready must not bring up the question about buying
// the book.
void ZQContentScrollView::resetContentPageView() {
    strip.recenter();
    loadPage(PrevSide, false);
    loadPage(NextSide, false);
}

void ZQContentScrollView::scrollToPrevPage(bool animated, bool useScrollAnimation) {
    if (!isScrolling() && loadPage(PrevSide, true)) turn(PrevSide, animated, useScrollAnimation);
}

void ZQContentScrollView::scrollToNextPage(bool animated, bool useScrollAnimation) {
    if (!isScrolling() && loadPage(NextSide, true)) turn(NextSide, animated, useScrollAnimation);
}

void ZQContentScrollView::turn(PageSide side, bool animated, bool useScrollAnimation) {
    // With the current page at 800 and a step of 400, NextSide gives 1200, where the neighbour is
    // all in sight.
    const double goal = strip.currentOffset() + int(side) * strip.step();
    const bool isSeen = animated && window() && (useScrollAnimation || type != NoEffect);
    if (!isSeen) return completeTurn(goal, false);

    animating = true;
    // Kept so that hurryTurn can jump there before the animation has ended.
    turnGoal = goal;
    if (useScrollAnimation) return scrollView_->setContentOffset({goal, 0}, true);
    strip.fadeTo(side, fadeDuration, [self = QPointer(this)](bool) {
        // The view may be gone by then, or the turn finished early or given up; without a goal
        // nothing is left to do.
        if (self && self->turnGoal) self->completeTurn(*self->turnGoal, false);
    });
}

// Each notch and each key counts, however fast they come.
void ZQContentScrollView::turnFromDesk(PageSide side) {
    const bool isSelecting = ZQSelectionHandlerMaster::shared().status != ZQSelectionHandlerMaster::None;
    if (isSelecting || scrollView_->isTracking() || !scrollView_->isScrollEnabled()) return;
    // Ends the turn under way instead of ignoring the key, so three quick presses on page 5 lead
    // to page 8 if the pages are there and allowed.
    hurryTurn();
    // admitsTurn is asked first because it tells the delegate of a refusal, which loadPage
    // doesn't.
    if (!admitsTurn(side) || !loadPage(side, true)) return;
    if (delegate) delegate->contentScrollViewWillBeginDragging(this);
    if (type == Slide) strip.beginSlide();
    turn(side, type != NoEffect, true);
}

bool ZQContentScrollView::wheelTurned(const UIWheelEvent& event) {
    if (const auto side = input.sideForWheel(event)) turnFromDesk(*side);
    // The event counts as handled even when it turns nothing, as do the small steps within a
    // swipe.
    return true;
}

bool ZQContentScrollView::keyPressed(QKeyEvent& event) {
    if (selectByKey && selectByKey(event)) return true;
    const bool hasSelection = ZQSelectionHandlerMaster::shared().status != ZQSelectionHandlerMaster::None;
    const bool hasMenu = ZQNoteMenuViewController::sharedMenuController().isMenuVisible();
    if ((hasSelection || hasMenu) && answerSelection(event)) return true;
    const auto side = PageTurnInput::sideForKey(event);
    if (!side) return UIView::keyPressed(event);
    // These keys lead through the menu of a selection, and of a note once the ring is there.
    if (hasMenu && (hasSelection || DeskFocus::view())) return DeskFocus::move(*side == NextSide);
    turnFromDesk(*side);
    return true;
}

void ZQContentScrollView::completeTurn(double offset, bool animated) {
    // giveUpTurn clears animating, but it must hold until the delegate has been told: a scroll
    // request made from within that call is then ignored.
    const bool wasAnimating = animating;
    giveUpTurn();
    animating = wasAnimating;
    // Set after giveUpTurn has lined up the pages, for resetContentPageView takes the page nearest
    // to this offset as the current one.
    scrollView_->setContentOffset({offset, 0});
    resetContentPageView();
    notifyDelegatePageChanged(animated);
    animating = false;
}

void ZQContentScrollView::hurryTurn() {
    // Both arguments are evaluated before completeTurn resets the goal and ends the fade. The
    // delegate hears of an animated turn only if the pages were moving rather than fading.
    if (turnGoal) completeTurn(*turnGoal, !strip.isFading());
}

// Stops whatever moves where it is, and tells nobody.
void ZQContentScrollView::giveUpTurn() {
    turnGoal.reset();
    dragging = animating = false;
    strip.lineUp();
    // Setting the present offset without animation halts a scroll that is still running.
    scrollView_->setContentOffset(scrollView_->contentOffset(), false);
}

void ZQContentScrollView::notifyDelegatePageChanged(bool animated) {
    if (delegate) delegate->contentScrollViewDidScrollToPage(this, strip.current(), animated);
}

bool ZQContentScrollView::readLimited(int chapterIndex, int pageIndex, int elementIndex,
                                      const Block& tryAgain) {
    return limit.allows(chapterIndex, pageIndex, elementIndex, tryAgain);
}

bool ZQContentScrollView::readLimitedAndCalcPageIndex(const UIView* pageView, const Block& tryAgain) {
    return limit.recalculatesAndAllows(pageView, tryAgain);
}

#include "moc_ZQContentScrollView.cpp"
