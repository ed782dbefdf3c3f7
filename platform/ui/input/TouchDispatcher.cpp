/*
 * Carries each finger from press to lift, through the recognizers around the touched view and then
 * to the view itself. A press picks the view and gathers the recognizers from it outwards. These
 * answer through start, fail and withdraw, which settle who wins among those in playing. While one
 * that delays touches is still Possible, the view doesn't hear of the finger: a failure can
 * release it, a win with cancelsTouchesInView keeps it away. A touch has to be lifted or cancelled
 * in the end, as only this takes it out of touches.
 */
#include "platform/ui/input/TouchDispatcher.h"

#include "platform/ui/UIApplication.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/input/ByHand.h"
#include "platform/ui/input/DoubleTap.h"
#include "platform/ui/input/LastInput.h"
#include "platform/ui/input/SwallowedTouches.h"

#include <algorithm>

namespace {
constexpr double longestTapPause = 0.35;
constexpr double widestTapStep = 30;

UIResponder* pageOrWindowAround(UIView& view) {
    UIResponder* responder = &view;
    while (responder && !qobject_cast<UIViewController*>(responder) && !qobject_cast<UIWindow*>(responder))
        responder = responder->nextResponder();
    return responder;
}

double distance(const QPointF& a, const QPointF& b) { return std::hypot(a.x() - b.x(), a.y() - b.y()); }
}

TouchDispatcher& TouchDispatcher::shared() {
    static TouchDispatcher dispatcher;
    return dispatcher;
}

UIEvent TouchDispatcher::event() const {
    UIEvent event;
    event.timestamp = AnimationClock::shared().now();
    for (const Ref<UITouch>& touch : touches)
        event.touches.append(touch.get());
    return event;
}

UITouch* TouchDispatcher::press(const QPointF& point, bool isSecondOfTwo) {
    noteInput();
    const double now = AnimationClock::shared().now();
    // Each press is compared with the one before it, not with the first: presses at 0, 0.3 and 0.6
    // in the same spot count 1, 2 and 3.
    const bool isNextTap =
        now - lastPressTime < longestTapPause && distance(point, lastPress) < widestTapStep;
    tapCount = isNextTap ? tapCount + 1 : 1;
    isSecondOfDoubleTap = tapCount == 2;
    lastPress = point;
    lastPressTime = now;

    const auto touch = make<UITouch>();
    touch->location = point;
    touch->timestamp_ = now;
    touch->tapCount_ = tapCount;
    // Listed before the search, so that the event for hit testing holds this touch; mayTouch
    // therefore has to skip it. Without a view it stays listed until it is lifted, and reaches
    // nobody.
    touches.append(touch);
    if (!UIApplication::sharedApplication().isIgnoringInteractionEvents()) findView(*touch, isSecondOfTwo);
    if (!touch->view_) return touch.get();

    // Set before the recognizers hear of the touch: if one starts at once, takeTouches must see
    // that the view has had no touchesBegan that could be cancelled.
    touch->isHeldBack = true;
    findRecognizers(*touch);
    for (const auto& recognizer : QList(touch->recognizers_)) {
        if (recognizer && !recognizer->isOver()) recognizer->touchesBegan({touch.get()}, event());
    }
    tellView(*touch);
    return touch.get();
}

// A list may have been drawn anew meanwhile: then a view of the same kind is the same to the user.
bool TouchDispatcher::tookLastPress(const UIView& view) const {
    return lastView == &view ||
           (lastKind == view.metaObject() && lastPage == pageOrWindowAround(const_cast<UIView&>(view)));
}

void TouchDispatcher::findView(UITouch& touch, bool isSecondOfTwo) {
    const QList<UIWindow*> windows = UIApplication::sharedApplication().windows();
    const UIEvent press = event();
    // The first window with a view there decides, beginning with the last in the list. Even when
    // that view is refused the search ends, so the touch doesn't fall through to the next window.
    for (auto window = windows.rbegin(); window != windows.rend(); ++window) {
        UIView* view = (*window)->hitTest((*window)->convertPointFromView(touch.location, nullptr), &press);
        if (!view) continue;
        const bool isMeant = !isSecondOfTwo || tookLastPress(*view);
        if (isMeant && !isSwallowingTouches(*view) && mayTouch(touch, view)) {
            touch.view_ = view;
            touch.window_ = *window;
            lastView = view;
            lastPage = pageOrWindowAround(*view);
            lastKind = view->metaObject();
        }
        return;
    }
}

// A view with exclusive touch and the rest of the screen do not take fingers at the same time.
bool TouchDispatcher::mayTouch(const UITouch& touch, const UIView* view) const {
    return std::all_of(touches.begin(), touches.end(), [&](const Ref<UITouch>& other) {
        if (other == &touch || !other->view_ || other->view_ == view) return true;
        return !other->view_->isExclusiveTouch() && !view->isExclusiveTouch();
    });
}

void TouchDispatcher::findRecognizers(UITouch& touch) {
    for (UIView* view = touch.view_; view; view = view->superview()) {
        for (const Recognizer& recognizer : QList(view->gestureRecognizers())) {
            if (!recognizer->isEnabled() || recognizer->isOver()) continue;
            const auto delegate = recognizer->delegate();
            if (delegate && !delegate->gestureRecognizerShouldReceiveTouch(recognizer.get(), &touch))
                continue;
            touch.recognizers_.append(recognizer.get());
            recognizer->touches_.append(&touch);
            if (!playing.contains(recognizer)) playing.append(recognizer);
        }
    }
    const auto isOther = [&touch](const Ref<UITouch>& other) {
        return other != &touch && other->view_ == touch.view_;
    };
    // A further finger on such a view counts as taken from the start: the recognizers follow it,
    // the view never hears of it.
    if (!touch.view_->isMultipleTouchEnabled())
        touch.isTaken = std::any_of(touches.begin(), touches.end(), isOther);
}

// Passes the touch on to its view, unless a gesture has taken it or may still do so first.
void TouchDispatcher::tellView(UITouch& touch) {
    if (touch.isTaken || !touch.view_) return;
    const bool isDelayed =
        std::any_of(touch.recognizers_.begin(), touch.recognizers_.end(), [](const auto& recognizer) {
            return recognizer && recognizer->delaysTouchesBegan &&
                   recognizer->state() == UIGestureRecognizer::Possible;
        });
    const bool isOver = touch.phase_ >= UITouch::Ended;
    // The delay ends with the finger. A quick tap under a still undecided recognizer thus gives
    // the view touchesBegan and touchesEnded straight after each other.
    if (touch.isHeldBack && isDelayed && !isOver) return;

    const UITouches one{&touch};
    if (touch.isHeldBack) tellViewOfStart(touch);
    // touchesBegan may run code that takes the touch, so this is asked again.
    if (!touch.view_ || touch.isTaken) return;
    switch (touch.phase_) {
    case UITouch::Moved:
        return touch.view_->touchesMoved(one, event());
    case UITouch::Ended:
        return touch.view_->touchesEnded(one, event());
    case UITouch::Cancelled:
        return touch.view_->touchesCancelled(one, event());
    default:
        return;
    }
}

void TouchDispatcher::tellViewOfStart(UITouch& touch) {
    touch.isHeldBack = false;
    // The finger may have moved or lifted before its view hears of it. For this call it poses as
    // Began, then gets back its real phase, with which tellView goes on.
    const UITouch::Phase phase = std::exchange(touch.phase_, UITouch::Began);
    touch.view_->touchesBegan({&touch}, event());
    touch.phase_ = phase;
}

void TouchDispatcher::move(UITouch* moved, const QPointF& point) {
    const Ref<UITouch> touch = moved;
    if (!touches.contains(touch) || touch->location == point) return;
    touch->location = point;
    touch->phase_ = UITouch::Moved;
    touch->timestamp_ = AnimationClock::shared().now();
    for (const auto& recognizer : QList(touch->recognizers_)) {
        if (recognizer && recognizer->touches_.contains(moved) && !recognizer->isOver())
            recognizer->touchesMoved({moved}, event());
    }
    tellView(*touch);
}

void TouchDispatcher::lift(UITouch* touch) { end(touch, UITouch::Ended); }
void TouchDispatcher::cancel(UITouch* touch) { end(touch, UITouch::Cancelled); }

void TouchDispatcher::end(UITouch* ended, UITouch::Phase phase) {
    const ByHand byHand;
    const Ref<UITouch> touch = ended;
    if (!touches.contains(touch)) return;
    touch->phase_ = phase;
    touch->timestamp_ = AnimationClock::shared().now();
    for (const auto& recognizer : QList(touch->recognizers_)) {
        if (!recognizer || !recognizer->touches_.contains(ended) || recognizer->isOver()) continue;
        if (phase == UITouch::Ended)
            recognizer->touchesEnded({ended}, event());
        else
            recognizer->touchesCancelled({ended}, event());
    }
    // The view comes after the recognizers, so that one that wins with this very lift can take the
    // touch: then the view gets no touchesEnded.
    tellView(*touch);

    touches.removeOne(touch);
    // Asks all that play, not just those of this finger. One still Possible without fingers stays
    // in playing, as it may wait for a second tap or for another recognizer to fail.
    for (const Recognizer& recognizer : QList(playing)) {
        recognizer->touches_.removeOne(ended);
        finish(*recognizer);
    }
}

// Recognizers compete when they watch the same finger, or did so in turn.
bool TouchDispatcher::compete(const UIGestureRecognizer& a, const UIGestureRecognizer& b) const {
    if (&a == &b) return false;
    if (!a.touches_.isEmpty() && !b.touches_.isEmpty())
        return std::any_of(a.touches_.begin(), a.touches_.end(),
                           [&b](UITouch* touch) { return b.touches_.contains(touch); });
    // At least one has no finger just now, as between the two taps of a double tap, so the views
    // decide: one must lie within the other.
    return a.view_ && b.view_ && (a.view_->isDescendantOf(b.view_) || b.view_->isDescendantOf(a.view_));
}

// Lets a recognizer leave Possible if the others allow it. It first waits for those that must fail
// before it, its wish kept in waitingState until fail tries again; then it gives way to a winner
// that prevents it.
void TouchDispatcher::start(UIGestureRecognizer& recognizer, UIGestureRecognizer::State state) {
    const QList<Recognizer> others = playing;
    for (const Recognizer& other : others) {
        const bool isOpen = other->state_ == UIGestureRecognizer::Possible;
        if (!isOpen || !compete(recognizer, *other) || !recognizer.mustWaitFor(other.get())) continue;
        recognizer.waitingState = state;
        return;
    }
    for (const Recognizer& other : others) {
        const bool hasWon =
            other->state_ != UIGestureRecognizer::Possible && other->state_ < UIGestureRecognizer::Cancelled;
        if (hasWon && compete(recognizer, *other) && other->prevents(&recognizer)) return fail(recognizer);
    }
    if (!recognizer.isAllowedToBegin()) return fail(recognizer);

    // The state changes before the rivals fail, because each failure may start others that were
    // waiting, and those must find a winner here.
    recognizer.state_ = state;
    recognizer.waitingState = UIGestureRecognizer::Possible;
    for (const Recognizer& other : others) {
        if (other->state_ != UIGestureRecognizer::Possible || !compete(recognizer, *other)) continue;
        if (other->mustWaitFor(&recognizer) || recognizer.prevents(other.get())) fail(*other);
    }
    if (recognizer.cancelsTouchesInView) takeTouches(recognizer);
    recognizer.announce();
    // One that had to wait may have no finger left, and is reset here if it is over.
    finish(recognizer);
}

void TouchDispatcher::takeTouches(UIGestureRecognizer& recognizer) {
    for (UITouch* touch : QList(recognizer.touches_)) {
        // A touch is cancelled once, even if several recognizers take it, and not at all when the
        // view hasn't heard of its start.
        if (std::exchange(touch->isTaken, true) || touch->isHeldBack || !touch->view_) continue;
        const UITouch::Phase phase = std::exchange(touch->phase_, UITouch::Cancelled);
        touch->view_->touchesCancelled({touch}, event());
        touch->phase_ = phase;
    }
}

void TouchDispatcher::fail(UIGestureRecognizer& recognizer) {
    if (recognizer.isOver()) return;
    recognizer.state_ = UIGestureRecognizer::Failed;
    recognizer.waitingState = UIGestureRecognizer::Possible;
    // Wakes all that wait, not only for this one: start checks anew, and those with another
    // obstacle go on waiting. This comes before the held back touches, so that a winner can take
    // them before the view gets them.
    for (const Recognizer& other : QList(playing)) {
        if (other->waitingState != UIGestureRecognizer::Possible &&
            other->state_ == UIGestureRecognizer::Possible)
            start(*other, other->waitingState);
    }
    for (UITouch* touch : QList(recognizer.touches_)) {
        // A finger that is just ending is left to end, which tells the view itself.
        if (touch->isHeldBack && touch->phase_ < UITouch::Ended) tellView(*touch);
    }
    finish(recognizer);
}

void TouchDispatcher::finish(UIGestureRecognizer& recognizer) {
    if (!recognizer.touches_.isEmpty()) return;
    const bool isRunning =
        recognizer.state_ == UIGestureRecognizer::Began || recognizer.state_ == UIGestureRecognizer::Changed;
    if (isRunning) recognizer.setState(UIGestureRecognizer::Cancelled); // it has lost its last finger
    // Leaving playing lets reset run just once, even if setState has already led back here.
    if (!recognizer.isOver() || !playing.removeOne(&recognizer)) return;
    recognizer.state_ = UIGestureRecognizer::Possible;
    recognizer.reset();
}

void TouchDispatcher::withdraw(UIGestureRecognizer& recognizer) {
    if (!playing.contains(&recognizer)) return;
    if (recognizer.state_ == UIGestureRecognizer::Possible)
        fail(recognizer);
    else
        recognizer.setState(UIGestureRecognizer::Cancelled);
    // Failing or cancelling doesn't reset it while it holds touches, so they are unlinked and
    // finish is called again.
    for (UITouch* touch : recognizer.touches_)
        touch->recognizers_.removeOne(&recognizer);
    recognizer.touches_.clear();
    finish(recognizer);
}
