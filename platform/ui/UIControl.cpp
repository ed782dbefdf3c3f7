/*
 * Turns touches on a control into events and tells them to its listeners. One touch at a time is
 * followed, from touchesBegan() until it ends, is cancelled or continueTracking() answers false;
 * `trackedTouch` and `touchInside` hold what is known of it in between. The highlight is set
 * before the events go out through sendActions(), so actions find the control in its new state.
 */
#include "platform/ui/UIControl.h"

#include "platform/core/Classes.h"
#include "platform/ui/UITapGestureRecognizer.h"

REGISTER_CLASS(UIControl)

namespace {
// A finger is broad: it may stray this far before the touch counts as outside.
constexpr double strayDistance = 60;
}

void UIControl::addAction(QObject* target, Action action, Events events) {
    listeners.append({target, events, std::move(action)});
}

void UIControl::removeTarget(const QObject* target, Events events) {
    for (Listener& listener : listeners) {
        // Takes away just the given events: a listener for TouchDown and TouchUpInside that loses
        // TouchDown stays for the other. Those left with no events go below, along with those
        // whose target is gone.
        if (!target || listener.object == target) listener.events &= ~events;
    }
    listeners.removeIf([](const Listener& listener) { return !listener.events || !listener.object; });
}

bool UIControl::hasTargets(Events events) const {
    return std::any_of(listeners.begin(), listeners.end(), [events](const Listener& listener) {
        return listener.object && (listener.events & events);
    });
}

void UIControl::sendActions(Events events) {
    const QList<Listener> told = listeners; // an action may change the list
    for (const Listener& listener : told) {
        // A listener that an earlier action removed is still called this time, but one whose
        // target was deleted meanwhile is not.
        if (listener.object && (listener.events & events)) listener.action(this);
    }
    emit sent(this, events.toInt());
}

void UIControl::setContentHorizontalAlignment(ContentHorizontalAlignment alignment) {
    horizontalAlignment = alignment;
    setNeedsLayout();
    setNeedsDisplay();
}

void UIControl::setContentVerticalAlignment(ContentVerticalAlignment alignment) {
    verticalAlignment = alignment;
    setNeedsLayout();
    setNeedsDisplay();
}

void UIControl::setState(StateFlag flag, bool on) {
    if (state_.testFlag(flag) == on) return;
    state_.setFlag(flag, on);
    stateChanged();
}

bool UIControl::isNear(UITouch* touch) const {
    const QMarginsF stray(strayDistance, strayDistance, strayDistance, strayDistance);
    // For a control 100 wide, a touch at x 150 is still inside and one at 170 is not.
    return bounds().marginsAdded(stray).contains(touch->locationInView(this));
}

// A tap on a control is no tap on the view around it.
bool UIControl::gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) {
    const auto tap = qobject_cast<UITapGestureRecognizer*>(recognizer);
    // Refuses only a single tap that belongs to another view while the control is enabled; other
    // gestures and the control's own taps may begin.
    return !tap || tap->view() == this || tap->numberOfTapsRequired > 1 || !isEnabled();
}

void UIControl::touchesBegan(const UITouches& touches, const UIEvent& event) {
    // A second finger is ignored while the first is tracked.
    if (!isEnabled() || trackedTouch || touches.isEmpty()) return;
    UITouch* touch = touches.first();
    if (!beginTracking(touch, event)) return;
    trackedTouch = touch;
    touchInside = true;
    setHighlighted(true);
    sendActions(touch->tapCount() > 1 ? Events(TouchDown | TouchDownRepeat) : Events(TouchDown));
}

void UIControl::touchesMoved(const UITouches& touches, const UIEvent& event) {
    if (!trackedTouch || !touches.contains(trackedTouch)) return;
    if (!continueTracking(trackedTouch, event)) return finishTracking();
    const bool wasInside = std::exchange(touchInside, isNear(trackedTouch));
    if (touchInside != wasInside) {
        setHighlighted(touchInside);
        // Crossing the edge sends two events, such as TouchDragExit and then TouchDragOutside.
        sendActions(touchInside ? TouchDragEnter : TouchDragExit);
    }
    sendActions(touchInside ? TouchDragInside : TouchDragOutside);
}

void UIControl::touchesEnded(const UITouches& touches, const UIEvent& event) {
    if (!trackedTouch || !touches.contains(trackedTouch)) return;
    // Brought up to date before endTracking(), so that an override can rely on isTouchInside().
    touchInside = isNear(trackedTouch);
    endTracking(trackedTouch, event);
    // Kept aside because finishTracking() resets the member.
    const bool inside = touchInside;
    finishTracking();
    sendActions(inside ? TouchUpInside : TouchUpOutside);
}

void UIControl::touchesCancelled(const UITouches& touches, const UIEvent& event) {
    if (!trackedTouch || !touches.contains(trackedTouch)) return;
    endTracking(nullptr, event);
    finishTracking();
    sendActions(TouchCancel);
}

void UIControl::finishTracking() {
    trackedTouch = nullptr;
    touchInside = false;
    setHighlighted(false);
}

#include "moc_UIControl.cpp"
