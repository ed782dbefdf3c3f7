/*
 * Declares the settings a long press is measured by, and the start point and timer that its touch
 * handlers and reset() share.
 */
#pragma once

#include "platform/core/Subscription.h"
#include "platform/ui/UIGestureRecognizer.h"

// Begins when a finger has rested long enough, and then follows it.
class UILongPressGestureRecognizer : public UIGestureRecognizer {
    Q_OBJECT
    Q_PROPERTY(double minimumPressDuration MEMBER minimumPressDuration)
    Q_PROPERTY(double allowableMovement MEMBER allowableMovement)
public:
    using UIGestureRecognizer::UIGestureRecognizer;

    double minimumPressDuration = 0.5;
    // Counts only while the press is still waiting; after Began, movement of any length is
    // reported as Changed.
    double allowableMovement = 10;
    int numberOfTouchesRequired = 1;

    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void touchesMoved(const UITouches& touches, const UIEvent& event) override;
    void touchesEnded(const UITouches& touches, const UIEvent& event) override;
    void reset() override;

private:
    QPointF start;
    Subscription patience;
};
