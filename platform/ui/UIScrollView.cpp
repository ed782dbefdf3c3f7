/*
 * Moves a view's bounds over a larger content. The pan and the touch pad go through beginDragging,
 * drag and endDragging; a wheel notch begins a drag and lets go at once. What moves on by itself
 * is a pair of ScrollMotions, one for each axis, which move starts, step reads at each frame and
 * finishMovement ends. They count only while movement is not Resting. New positions are written
 * with setBounds, whose geometryChanged signal brings boundsMoved, and from there the indicators,
 * the layout and the delegate follow.
 */
#include "platform/ui/UIScrollView.h"

#include "platform/core/Classes.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/components/RefreshHeader.h"
#include "platform/ui/input/ContentTouchRecognizer.h"
#include "platform/ui/lists/ScrollIndicators.h"

#include <cmath>

REGISTER_CLASS(UIScrollView)

namespace {
constexpr double pageTurnSpeed = 300; // points per second that turn a page however little it has moved
constexpr double give = 0.55;         // how far a content follows the finger past its end
constexpr double wheelStiffness = 25;

// Rounds to half points, as the screen has two pixels a point: 10.3 becomes 10.5.
QPointF onPixels(const QPointF& point) {
    return {std::round(point.x() * 2) / 2, std::round(point.y() * 2) / 2};
}

// Past its end a content follows the finger less and less, and never further than its own size.
double stretch(double distance, double size) {
    // With a size of 600, a finger 100 points past the end moves the content by about 50.4. A size
    // of zero would divide by zero.
    return size <= 0 ? 0 : (1 - 1 / (distance * give / size + 1)) * size;
}
// The inverse of stretch: 50.4 of 600 gives back about 100. From the full size on no finger
// distance would lead there, so the distance is returned as it is.
double unstretch(double distance, double size) {
    return size <= 0 || distance >= size ? distance : (1 / (1 - distance / size) - 1) * size / give;
}

// Applies change to the part of the offset past the nearer end and leaves offsets between the ends
// alone. With first 0 and size 600, an offset of -100 becomes about -50.4 through stretch, or 0
// without bounces.
template <typename Change>
double beyond(double offset, double first, double last, double size, bool bounces, const Change& change) {
    if (offset >= first && offset <= last) return offset;
    const double end = std::clamp(offset, first, last);
    if (!bounces) return end;
    return offset < end ? end - change(end - offset, size) : end + change(offset - end, size);
}

// Equal parts count as up or down, and so does no movement.
bool isSideways(const QPointF& step) { return std::abs(step.x()) > std::abs(step.y()); }
}

// The scroll view speaks for its own recognizers.
class UIScrollView::GestureDelegate : public Object, public UIGestureRecognizerDelegate {
public:
    explicit GestureDelegate(UIScrollView& view) : view(view) {}
    bool gestureRecognizerShouldRecognizeSimultaneously(UIGestureRecognizer* own,
                                                        UIGestureRecognizer* other) override {
        return view.gestureRecognizerShouldRecognizeSimultaneously(own, other);
    }

private:
    // The view holds this object in gestures, so a plain reference back keeps neither alive in a
    // circle.
    UIScrollView& view;
};

// Members are made in the order in which the header declares them, not the order written here: pan
// must stay declared before contentTouch, which is built from it.
UIScrollView::UIScrollView(const QRectF& frame)
    : UIView(frame),
      gestures(make<GestureDelegate>(*this)),
      pan(make<UIPanGestureRecognizer>()),
      pinch(make<UIPinchGestureRecognizer>()),
      contentTouch(make<ContentTouchRecognizer>(*pan)),
      indicators(std::make_unique<ScrollIndicators>(*this)) {
    setClipsToBounds(true);
    pan->addTarget(this, [this](UIGestureRecognizer&) { handlePan(*pan); });
    pinch->addTarget(this, [this](UIGestureRecognizer&) { handlePinch(); });
    contentTouch->stopMovement = [this] { return stopForFinger(); };
    contentTouch->released = [this] { releaseStopped(); };
    pan->setDelegate(gestures);
    pinch->setDelegate(gestures);
    addGestureRecognizer(pan);
    addGestureRecognizer(pinch);
    addGestureRecognizer(contentTouch);
    connect(this, &UIView::geometryChanged, this, &UIScrollView::boundsMoved);
}

// Ends the frame callbacks before the members they use go away.
UIScrollView::~UIScrollView() {
    clock.cancel();
    zoomClock.cancel();
}

// The pan's own flag is the one place where this is kept; isScrollEnabled reads it back for the
// wheel and for stopForFinger too.
void UIScrollView::setScrollEnabled(bool enabled) { pan->setEnabled(enabled); }
bool UIScrollView::delaysContentTouches() const { return contentTouch->delays; }
void UIScrollView::setDelaysContentTouches(bool delays) { contentTouch->delays = delays; }

// --- where the content lies

QPointF UIScrollView::minimumContentOffset() const { return {-contentInset_.left(), -contentInset_.top()}; }

// A content smaller than the view gets its first offset as its last, so the range is never
// reversed. Without insets, a height of 1000 in a view of 600 ends at 400, and a height of 300
// ends at 0.
QPointF UIScrollView::maximumContentOffset() const {
    const QPointF first = minimumContentOffset();
    return {std::max(first.x(), contentSize_.width() + contentInset_.right() - width()),
            std::max(first.y(), contentSize_.height() + contentInset_.bottom() - height())};
}

QPointF UIScrollView::limited(const QPointF& offset) const {
    // std::clamp needs first not to exceed last, which maximumContentOffset sees to.
    const QPointF first = minimumContentOffset(), last = maximumContentOffset();
    return {std::clamp(offset.x(), first.x(), last.x()), std::clamp(offset.y(), first.y(), last.y())};
}

QPointF UIScrollView::stretched(const QPointF& offset) const {
    const QPointF first = minimumContentOffset(), last = maximumContentOffset();
    return {beyond(offset.x(), first.x(), last.x(), width(), bounces, stretch),
            beyond(offset.y(), first.y(), last.y(), height(), bounces, stretch)};
}

// Finds the offset the finger would have pulled to for the content to lie where it does. It always
// counts as bouncing, so that an overshoot is kept even when bounces is off.
QPointF UIScrollView::unstretched(const QPointF& offset) const {
    const QPointF first = minimumContentOffset(), last = maximumContentOffset();
    return {beyond(offset.x(), first.x(), last.x(), width(), true, unstretch),
            beyond(offset.y(), first.y(), last.y(), height(), true, unstretch)};
}

void UIScrollView::boundsMoved() {
    const QPointF offset = contentOffset();
    // The signal also comes when only the size has changed; then the indicators move but nobody is
    // told of scrolling. lastOffset is stored before anyone is told, so a delegate that scrolls
    // again from its callback is compared with the right offset.
    if (std::exchange(lastOffset, offset) == offset) {
        indicators->place();
        return;
    }
    indicators->place();
    setNeedsLayout();
    emit contentOffsetChanged();
    if (UIScrollViewDelegate* delegate = scrollDelegate()) delegate->scrollViewDidScroll(this);
}

void UIScrollView::setContentOffset(const QPointF& offset) {
    const QPointF step = offset - contentOffset();
    if (step.isNull()) return;
    // Whatever drives the content must move along with it, or the next drag or frame would put it
    // back.
    if (dragging) {
        // dragStart is kept unstretched, as drag stretches it afterwards. Between the ends, going
        // from 100 to 300 simply adds 200.
        dragStart += unstretched(offset) - unstretched(contentOffset());
    } else if (movement == Decelerating) {
        motionX.shift(step.x());
        motionY.shift(step.y());
    } else if (movement == Animating) {
        finishMovement();
    }
    setBounds({offset, size()});
}

void UIScrollView::setContentOffset(const QPointF& offset, bool animated) {
    if (animated && window()) {
        // Nothing would move, so no animation starts and the delegate hears of no end.
        if (offset == contentOffset() && movement == Resting) return;
        indicators->show();
        return settleAt(Animating, offset, ScrollMotion::pageStiffness);
    }
    // Must come before the plain setter, which would only shift a deceleration and let it run on.
    if (movement != Resting) finishMovement();
    setContentOffset(offset);
}

void UIScrollView::shiftContent(const QPointF& distance) {
    if (movement == Animating) {
        const QPointF goal(motionX.target(), motionY.target());
        motionX.shift(distance.x());
        motionY.shift(distance.y());
        setBounds({contentOffset() + distance, size()});
        // A scroll to the beginning still goes there after the content has shifted: with a goal of
        // 0 and a shift of 200 the motion would otherwise end at 200. The goal is read before the
        // shift for this comparison.
        if (goal == minimumContentOffset()) settleAt(Animating, goal, ScrollMotion::pageStiffness);
    } else {
        setContentOffset(contentOffset() + distance);
    }
}

// Steers the running animation to the moved goal from its present position and speed, without a
// halt.
void UIScrollView::shiftGoal(const QPointF& distance) {
    if (movement != Animating) return;
    settleAt(Animating, QPointF(motionX.target(), motionY.target()) + distance, ScrollMotion::pageStiffness);
}

void UIScrollView::setContentSize(const QSizeF& size) {
    if (size == contentSize_) return;
    contentSize_ = size;
    // The first offset depends on the inset alone, so it is the same before and after a change of
    // size.
    limitsChanged(minimumContentOffset());
    indicators->place();
    emit contentSizeChanged();
}

void UIScrollView::setContentInset(const UIEdgeInsets& inset) {
    if (inset == contentInset_) return;
    // Must be read before the inset changes: it tells whether the content lay at its beginning.
    const QPointF firstBefore = minimumContentOffset();
    contentInset_ = inset;
    limitsChanged(firstBefore);
    indicators->place();
    emit contentInsetChanged();
}

// A content that rests at its beginning stays there, and none rests beyond its end.
QPointF UIScrollView::keptWithin(const QPointF& goal, const QPointF& firstBefore) const {
    // When the top inset grows from 0 to 64, a content at 0 goes to -64 and one at 100 stays, each
    // axis by itself.
    const QPointF first = minimumContentOffset();
    return limited({goal.x() == firstBefore.x() ? first.x() : goal.x(),
                    goal.y() == firstBefore.y() ? first.y() : goal.y()});
}

void UIScrollView::limitsChanged(const QPointF& firstBefore) {
    // While a finger, a zoom or an animated scroll decides the position, it is left alone.
    // endDragging and releaseStopped apply the limits when they let the content go.
    if (dragging || isLettingGo || isStopped || zooming || movement == Animating) return;
    const QPointF goal = movement == Resting ? contentOffset() : QPointF(motionX.target(), motionY.target());
    const QPointF wanted = keptWithin(goal, firstBefore);
    if (wanted == goal) return;
    // A resting content jumps to its place; a gliding one is steered there with the speed it has.
    if (movement == Resting)
        setContentOffset(wanted);
    else
        settleAt(Decelerating, wanted, ScrollMotion::bounceStiffness);
}

void UIScrollView::scrollRectToVisible(const QRectF& rect, bool animated) {
    // Along one axis: a part that is too large or starts before the view is lined up at its start,
    // one that ends after it at its end, and one in full view moves nothing.
    const auto shown = [](double offset, double size, double start, double end) {
        if (end - start > size || start < offset) return start;
        return end > offset + size ? end - size : offset;
    };
    // Only the area inside the insets counts as visible. With a top inset of 64, a height of 600
    // and an offset of -64, it spans 0 to 536. A rect from 700 to 750 needs it to start at 214,
    // which is an offset of 150.
    const QRectF window = insetRect(bounds(), contentInset_);
    const QPointF inset = window.topLeft() - contentOffset();
    const QPointF offset{shown(window.x(), window.width(), rect.left(), rect.right()),
                         shown(window.y(), window.height(), rect.top(), rect.bottom())};
    setContentOffset(limited(offset - inset), animated);
}

void UIScrollView::setScrollIndicatorInsets(const UIEdgeInsets& insets) {
    indicatorInsets = insets;
    indicators->place();
}

void UIScrollView::flashScrollIndicators() {
    indicators->show();
    indicators->fadeSoon();
}

// --- who takes the finger

bool UIScrollView::movesAlongX() const {
    // alwaysBounceHorizontal has an effect only together with bounces.
    return maximumContentOffset().x() > minimumContentOffset().x() || (bounces && alwaysBounceHorizontal);
}

bool UIScrollView::movesAlongY() const {
    return maximumContentOffset().y() > minimumContentOffset().y() || (bounces && alwaysBounceVertical);
}

bool UIScrollView::canMove(const QPointF& fingerStep) const {
    return isSideways(fingerStep) ? movesAlongX() : movesAlongY();
}

bool UIScrollView::isAtEnd(const QPointF& fingerStep) const {
    const QPointF offset = contentOffset(), first = minimumContentOffset(), last = maximumContentOffset();
    // A finger going right or down uncovers the beginning, so a positive step is measured against
    // the first offset and a negative one against the last.
    if (isSideways(fingerStep)) return fingerStep.x() > 0 ? offset.x() <= first.x() : offset.x() >= last.x();
    return fingerStep.y() > 0 ? offset.y() <= first.y() : offset.y() >= last.y();
}

// At its end a scroll view leaves the finger to one around it that can still move that way.
bool UIScrollView::isLeftToOuter(const QPointF& fingerStep) const {
    if (!isAtEnd(fingerStep)) return false;
    // Searches all the way up, past views that don't scroll. If no outer scroll view can take the
    // step, this one keeps it and may bounce.
    for (const UIView* view = superview(); view; view = view->superview()) {
        const auto* outer = qobject_cast<const UIScrollView*>(view);
        if (outer && outer->isScrollEnabled() && outer->canMove(fingerStep) && !outer->isAtEnd(fingerStep))
            return true;
    }
    return false;
}

bool UIScrollView::gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) {
    // With both zoom scales at their default of 1 a pinch never begins.
    if (recognizer == pinch.get()) return zoomedView() && minimumZoomScale < maximumZoomScale;
    if (recognizer != pan.get()) return UIView::gestureRecognizerShouldBegin(recognizer);
    const QPointF step = pan->translationInView(this);
    return canMove(step) && !isLeftToOuter(step);
}

bool UIScrollView::gestureRecognizerShouldRecognizeSimultaneously(UIGestureRecognizer* own,
                                                                  UIGestureRecognizer* other) {
    return (own == pan.get() && other == pinch.get()) || (own == pinch.get() && other == pan.get());
}

// --- dragging

void UIScrollView::handlePan(UIPanGestureRecognizer& pan) {
    const QPointF translation = pan.translationInView(this);
    switch (pan.state()) {
    case UIGestureRecognizer::Began:
        beginDragging(pan.velocityInView(this));
        return drag(translation);
    case UIGestureRecognizer::Changed:
        return drag(translation);
    // Covers cancelling as well as lifting; without a drag under way endDragging does nothing.
    default:
        return endDragging(pan.velocityInView(this));
    }
}

void UIScrollView::setDragging(bool isDragging) {
    if (std::exchange(dragging, isDragging) != isDragging) emit draggingChanged();
}

void UIScrollView::beginDragging(const QPointF& fingerStep) {
    // Only an animated scroll is ended with word to the delegate. A deceleration that the finger
    // catches just stops.
    if (movement == Animating) finishMovement();
    clock.cancel();
    movement = Resting;
    isStopped = false;
    // The lock drops an axis only if the other can move: a step of (2, 10) gives up sideways
    // movement when the content also moves up and down.
    dragsX = movesAlongX() && !(directionalLockEnabled && !isSideways(fingerStep) && movesAlongY());
    dragsY = movesAlongY() && !(directionalLockEnabled && isSideways(fingerStep) && movesAlongX());
    if (keyboardDismissMode == DismissOnDrag && window()) window()->endEditing();
    indicators->show();
    // Unstretched, so that a content caught past its end does not jump at the first step.
    dragStart = unstretched(contentOffset());
    setDragging(true);
    if (UIScrollViewDelegate* delegate = scrollDelegate()) delegate->scrollViewWillBeginDragging(this);
}

void UIScrollView::drag(const QPointF& translation) {
    if (!dragging || zooming) return;
    const QPointF moved{dragsX ? translation.x() : 0, dragsY ? translation.y() : 0};
    // The offset runs against the finger. It is worked out from the start of the drag each time,
    // so rounding does not add up.
    setBounds({onPixels(stretched(dragStart - moved)), size()});
}

void UIScrollView::endDragging(const QPointF& fingerVelocity) {
    if (!dragging) return;
    const QPointF speed{dragsX ? -fingerVelocity.x() : 0, dragsY ? -fingerVelocity.y() : 0};
    const QPointF offset = contentOffset(), first = minimumContentOffset();
    // Where a free glide would stop, kept within the ends. Subclasses, then the delegate, are
    // asked about it.
    const QPointF rest = limited(onPixels({ScrollMotion::restOf(offset.x(), speed.x(), decelerationRate),
                                           ScrollMotion::restOf(offset.y(), speed.y(), decelerationRate)}));
    QPointF target = restingOffset(pagingEnabled ? pageAfter(speed) : rest, speed);
    UIScrollViewDelegate* delegate = scrollDelegate();
    // The delegate gets the speed in points per millisecond; the code here counts in points per
    // second.
    if (delegate) delegate->scrollViewWillEndDragging(this, speed / 1000, target);

    const bool swingsOut = !pagingEnabled && target == rest && !speed.isNull();
    const bool movesOn = target != contentOffset() || (swingsOut && limited(offset) != offset);
    isLettingGo = true; // a header may make room for itself now
    setDragging(false);
    if (delegate) delegate->scrollViewDidEndDragging(this, movesOn);
    isLettingGo = false;
    // The delegate may have started another movement in the calls above, which must not be
    // replaced.
    if (!movesOn || dragging || movement != Resting) return indicators->fadeSoon();
    if (delegate) delegate->scrollViewWillBeginDecelerating(this);
    // Uses the first offset from before those calls: if a header raised the top inset from 0 to 60
    // meanwhile, a target of 0 becomes -60.
    letGo(speed, keptWithin(target, first));
}

void UIScrollView::letGo(const QPointF& speed, const QPointF& target) {
    const QPointF from = contentOffset(), first = minimumContentOffset(), last = maximumContentOffset();
    const double rate = pagingEnabled ? decelerationRateFast : decelerationRate;
    const double stiffness = pagingEnabled ? ScrollMotion::pageStiffness : ScrollMotion::bounceStiffness;
    const auto along = [&](double from, double speed, double target, double first, double last) {
        const double rest = ScrollMotion::restOf(from, speed, rate);
        // A glide that would run past the end it is headed for keeps its natural course and may
        // bounce there; any other is bent to its target. With a last offset of 500, a free rest of
        // 800 glides, while one of 300 settles.
        const bool reachesEnd = (target == first && rest <= first) || (target == last && rest >= last);
        return reachesEnd && !pagingEnabled ? ScrollMotion::gliding(from, speed, rate, first, last, bounces)
                                            : ScrollMotion::settling(from, speed, target, rate, stiffness);
    };
    move(Decelerating, along(from.x(), speed.x(), target.x(), first.x(), last.x()),
         along(from.y(), speed.y(), target.y(), first.y(), last.y()));
}

// What an override returns may lie outside the ends: endDragging limits it before the content
// moves.
QPointF UIScrollView::restingOffset(const QPointF& proposed, const QPointF&) const { return proposed; }

// With a width of 375 and an offset of 400, a speed of 400 leads to 750, while -400 or a slow
// release leads back to 375.
QPointF UIScrollView::pageAfter(const QPointF& velocity) const {
    const auto page = [](double offset, double size, double speed) {
        if (size <= 0) return offset;
        const double position = offset / size;
        if (speed > pageTurnSpeed) return std::ceil(position) * size;
        if (speed < -pageTurnSpeed) return std::floor(position) * size;
        return std::round(position) * size;
    };
    return limited({page(contentOffset().x(), width(), velocity.x()),
                    page(contentOffset().y(), height(), velocity.y())});
}

// --- moving on

void UIScrollView::move(Movement how, const ScrollMotion& x, const ScrollMotion& y) {
    motionX = x;
    motionY = y;
    motionStart = AnimationClock::shared().now();
    movement = how;
    isStopped = false;
    // The former subscription ends first, so that one callback at a time drives the content.
    clock.cancel();
    clock = AnimationClock::shared().everyFrame(this, [this](double now) { step(now); });
}

void UIScrollView::settleAt(Movement how, const QPointF& target, double stiffness) {
    // Read before move replaces the motions, so a new goal takes over at the present speed.
    const QPointF from = contentOffset(), speed = velocity();
    move(how, ScrollMotion::settling(from.x(), speed.x(), target.x(), decelerationRateFast, stiffness),
         ScrollMotion::settling(from.y(), speed.y(), target.y(), decelerationRateFast, stiffness));
}

QPointF UIScrollView::velocity() const {
    // The motions still hold their last course when resting, which must not count as speed.
    if (movement == Resting) return {};
    const double time = AnimationClock::shared().now() - motionStart;
    return {motionX.velocityAt(time), motionY.velocityAt(time)};
}

void UIScrollView::step(double now) {
    const double time = now - motionStart;
    // The slower axis decides the end. When animations finish at once, the first frame goes
    // straight to the target.
    const bool isOver =
        AnimationClock::shared().finishesAtOnce() || time >= std::max(motionX.duration(), motionY.duration());
    // The target is taken exactly, without rounding to pixels.
    const QPointF offset =
        isOver ? QPointF(motionX.target(), motionY.target()) : onPixels({motionX.at(time), motionY.at(time)});
    setBounds({offset, size()});
    // setBounds reaches the delegate, which may already have ended the movement; its end must not
    // be told twice.
    if (isOver && movement != Resting) finishMovement();
}

void UIScrollView::finishMovement() {
    clock.cancel();
    indicators->fadeSoon();
    // Resting is set before the delegate is called, so that a scroll started from its callback is
    // not overwritten.
    const Movement ended = std::exchange(movement, Resting);
    UIScrollViewDelegate* delegate = scrollDelegate();
    if (!delegate) return;
    if (ended == Decelerating) delegate->scrollViewDidEndDecelerating(this);
    if (ended == Animating) delegate->scrollViewDidEndScrollingAnimation(this);
}

bool UIScrollView::stopForFinger() {
    if (movement != Decelerating || !isScrollEnabled()) return false;
    clock.cancel();
    // movement stays Decelerating while the finger holds the content; isStopped lets
    // releaseStopped know that it still has to settle it.
    isStopped = true;
    return true;
}

// The finger has lifted without moving: a content between two pages, or beyond its end, must still come to
// rest.
void UIScrollView::releaseStopped() {
    if (!std::exchange(isStopped, false)) return;
    // Makes velocity return zero, or the old glide would lend its speed to the settling.
    movement = Resting;
    const QPointF target = pagingEnabled ? pageAfter({}) : limited(contentOffset());
    settleAt(Decelerating, target,
             pagingEnabled ? ScrollMotion::pageStiffness : ScrollMotion::bounceStiffness);
    // Already in place: the delegate hears of the end now instead of at the next frame.
    if (target == contentOffset()) finishMovement();
}

// --- wheel and touch pad

bool UIScrollView::wheelTurned(const UIWheelEvent& event) {
    // A touch pad drag also sets dragging, so its own events must pass this test.
    if (!touchPad && (dragging || !isScrollEnabled())) return UIView::wheelTurned(event);
    const bool isNotch = event.phase == UIWheelEvent::Single;
    if ((isNotch ? turnWheel(event.delta) : turnTouchPad(event)) || UIView::wheelTurned(event)) return true;
    // Only a notch towards the beginning that neither this view nor the base class has taken pulls
    // the header.
    RefreshHeader* header = isNotch && event.delta.y() > 0 ? RefreshHeader::of(this) : nullptr;
    if (header) header->pullByNotch(event.timestamp);
    return header;
}

// A notch is a small flick: whoever follows the content hears of the same steps.
bool UIScrollView::turnWheel(const QPointF& delta) {
    const bool isMoving = movement == Decelerating;
    if (!canMove(delta) || (isAtEnd(delta) && !isMoving)) return false;
    if (isMoving && pagingEnabled) return true; // one page at a time
    // Quick notches add up, because each counts from where the last one leads: on the way to 100,
    // another of 50 leads to 150.
    const QPointF from = isMoving ? QPointF(motionX.target(), motionY.target()) : contentOffset();
    const QPointF step = isSideways(delta) ? QPointF(delta.x(), 0) : QPointF(0, delta.y());
    const QPointF direction = -step / std::max(std::abs(step.x()), std::abs(step.y()));
    if (!isMoving) beginDragging(step);

    // Twice the page turning speed, so that pageAfter rounds in the direction of the notch however
    // short the way.
    QPointF target =
        pagingEnabled ? pageAfter(direction * 2 * pageTurnSpeed) : onPixels(limited(from - step));
    // Exactly on a page, rounding up or down gives that same page, so one page is added: with a
    // width of 375, 375 becomes 750.
    if (pagingEnabled && target == contentOffset())
        target = limited(target + QPointF(direction.x() * width(), direction.y() * height()));
    if (!isMoving) {
        UIScrollViewDelegate* delegate = scrollDelegate();
        if (delegate) delegate->scrollViewWillEndDragging(this, direction, target);
        setDragging(false);
        if (delegate) delegate->scrollViewDidEndDragging(this, true);
        if (delegate) delegate->scrollViewWillBeginDecelerating(this);
    }
    settleAt(Decelerating, target, pagingEnabled ? ScrollMotion::pageStiffness : wheelStiffness);
    return true;
}

// Two fingers on a touch pad drag the content as one does on the screen.
bool UIScrollView::turnTouchPad(const UIWheelEvent& event) {
    // The content glides by its own motion, so these events move nothing; they count as taken
    // while it does.
    if (event.phase == UIWheelEvent::Momentum) return movement == Decelerating; // it has its own
    if (event.phase == UIWheelEvent::Ended) {
        if (!touchPad) return false;
        // Fingers that lay still for more than 0.08 seconds before lifting leave no speed behind.
        const bool rested = event.timestamp - touchPad->time > 0.08;
        const QPointF speed = rested ? QPointF() : touchPad->velocity;
        touchPad.reset();
        endDragging(speed);
        return true;
    }
    if (event.delta.isNull()) return touchPad.has_value();
    if (!touchPad) {
        // Asked only at the start: a drag once begun stays with this view.
        if (!canMove(event.delta) || isLeftToOuter(event.delta)) return false;
        touchPad = TouchPad{{}, {}, event.timestamp};
        beginDragging(event.delta);
    }
    const double time = event.timestamp - touchPad->time;
    // Smooths uneven events, with the newest weighing more: 10 points in 0.01 seconds give 600 at
    // first and 840 after a second such event. The first event of a drag has no time span and must
    // not divide by it.
    if (time > 0) touchPad->velocity = touchPad->velocity * 0.4 + event.delta / time * 0.6;
    touchPad->time = event.timestamp;
    // drag expects the whole way since the start, not the latest step.
    touchPad->moved += event.delta;
    drag(touchPad->moved);
    return true;
}

#include "moc_UIScrollView.cpp"
