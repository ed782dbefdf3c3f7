/*
 * Holds the part of gesture recognition that all recognizers share: targets, state changes and the
 * questions that decide between rivals. A subclass reports progress through setState(). The first
 * step out of Possible is handed to the TouchDispatcher, while later steps are set here and
 * announced to the targets at once. isAllowedToBegin(), mustWaitFor() and prevents() gather the
 * answers of views, delegates and subclasses.
 */
#include "platform/ui/UIGestureRecognizer.h"

#include "platform/ui/UIView.h"
#include "platform/ui/input/TouchDispatcher.h"

void UIGestureRecognizer::addTarget(QObject* target, Action action) {
    targets.append({Context(target), std::move(action)});
}

void UIGestureRecognizer::removeTarget(const QObject* target) {
    targets.removeIf([target](const Target& entry) { return entry.owner.object() == target; });
}

void UIGestureRecognizer::setEnabled(bool isEnabled) {
    // Only a change from on to off withdraws the gesture; switching off twice does nothing more.
    if (std::exchange(enabled, isEnabled) && !isEnabled) TouchDispatcher::shared().withdraw(*this);
}

void UIGestureRecognizer::requireGestureRecognizerToFail(UIGestureRecognizer* other) {
    requiredToFail.append(other);
}

QPointF UIGestureRecognizer::locationInView(const UIView* view) const {
    QPointF sum;
    for (const UITouch* touch : touches_)
        sum += touch->locationInView(view);
    // The mean of the touches: (0, 0) and (10, 20) give (5, 10). Without touches it is the origin,
    // and nothing is divided by zero.
    return touches_.isEmpty() ? sum : sum / touches_.size();
}

QPointF UIGestureRecognizer::locationOfTouch(int index, const UIView* view) const {
    return index >= 0 && index < touches_.size() ? touches_[index]->locationInView(view) : QPointF();
}

void UIGestureRecognizer::touchesBegan(const UITouches&, const UIEvent&) {}
void UIGestureRecognizer::touchesMoved(const UITouches&, const UIEvent&) {}
void UIGestureRecognizer::touchesEnded(const UITouches&, const UIEvent&) {}

void UIGestureRecognizer::touchesCancelled(const UITouches&, const UIEvent&) {
    // A gesture that never began has nothing to cancel, so it fails, and its targets hear nothing
    // from here.
    setState(state_ == Possible ? Failed : Cancelled);
}

void UIGestureRecognizer::ignoreTouch(UITouch* touch) { touches_.removeOne(touch); }

void UIGestureRecognizer::setState(State state) {
    if (state == Possible) {
        state_ = waitingState = Possible;
        return;
    }
    // An ended, cancelled or failed gesture stays so until it is set back to Possible.
    if (isOver()) return;
    if (state_ == Possible) {
        // state_ is not set here; the dispatcher is asked to start the gesture. A first Changed is
        // passed on as Began, so that no change comes before a beginning.
        if (state == Began || state == Changed || state == Ended)
            TouchDispatcher::shared().start(*this, state == Changed ? Began : state);
        else
            TouchDispatcher::shared().fail(*this);
        return;
    }
    // The gesture is already running, so a repeated Began counts as a change.
    state_ = state == Began ? Changed : state;
    if (state_ != Failed) announce();
    if (isOver()) TouchDispatcher::shared().finish(*this);
}

bool UIGestureRecognizer::isAllowedToBegin() {
    if (!view_ || !view_->gestureRecognizerShouldBegin(this)) return false;
    if (delegate_ && !delegate_->gestureRecognizerShouldBegin(this)) return false;
    // Goes through a copy, because the views asked here may alter the list of touches.
    for (const UITouch* touch : QList(touches_)) {
        if (touch->view() && touch->view() != view_ && !touch->view()->gestureRecognizerShouldBegin(this))
            return false;
    }
    return true;
}

bool UIGestureRecognizer::mustWaitFor(UIGestureRecognizer* other) {
    if (other == this) return false;
    if (requiredToFail.contains(other)) return true;
    if (delegate_ && delegate_->gestureRecognizerShouldRequireFailure(this, other)) return true;
    // The other side may demand the wait too; its delegate is asked with its own recognizer first.
    return other->delegate_ && other->delegate_->gestureRecognizerShouldBeRequiredToFail(other, this);
}

bool UIGestureRecognizer::prevents(UIGestureRecognizer* other) {
    // One consent is enough for both to run together. Without it, both recognizers must agree that
    // this one wins.
    if (delegate_ && delegate_->gestureRecognizerShouldRecognizeSimultaneously(this, other)) return false;
    if (other->delegate_ && other->delegate_->gestureRecognizerShouldRecognizeSimultaneously(other, this))
        return false;
    return canPreventGestureRecognizer(other) && other->canBePreventedByGestureRecognizer(this);
}

void UIGestureRecognizer::announce() {
    // An action may add or remove targets, so the loop runs over a copy. Targets whose owner is
    // gone are skipped.
    for (const Target& target : QList(targets)) {
        if (!target.owner.gone()) target.action(*this);
    }
    emit recognized(this);
}

#include "moc_UIGestureRecognizer.cpp"
