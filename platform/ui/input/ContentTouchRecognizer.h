#pragma once

#include "platform/core/Subscription.h"
#include "platform/ui/UIGestureRecognizer.h"

// Sees every finger that comes down on a scroll view's content. Views in there learn of it a moment later, so
// that a flick does not flash a button, and not at all when the finger has stopped a movement.
class ContentTouchRecognizer : public UIGestureRecognizer {
    Q_OBJECT
public:
    explicit ContentTouchRecognizer(UIGestureRecognizer& pan) : pan(pan) {}

    bool delays = true;
    std::function<bool()> stopMovement; // answers whether there was one
    std::function<void()> released;     // no finger is left

    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void touchesMoved(const UITouches& touches, const UIEvent& event) override;
    void touchesEnded(const UITouches& touches, const UIEvent& event) override;
    void touchesCancelled(const UITouches& touches, const UIEvent& event) override;
    void reset() override;
    bool canPreventGestureRecognizer(UIGestureRecognizer* other) const override;
    bool canBePreventedByGestureRecognizer(UIGestureRecognizer*) const override { return false; }

private:
    UIGestureRecognizer& pan;
    Subscription waiting;
};
