/*
 * Keeps what a tap gesture needs from one touch to the next: its counts, the place that movement
 * is measured from and the timer that can fail it.
 */
#pragma once

#include "platform/core/Subscription.h"
#include "platform/ui/UIGestureRecognizer.h"

class UITapGestureRecognizer : public UIGestureRecognizer {
    Q_OBJECT
    Q_PROPERTY(int numberOfTapsRequired MEMBER numberOfTapsRequired)
    Q_PROPERTY(int numberOfTouchesRequired MEMBER numberOfTouchesRequired)
public:
    using UIGestureRecognizer::UIGestureRecognizer;

    int numberOfTapsRequired = 1;
    int numberOfTouchesRequired = 1;

    QPointF locationInView(const UIView* view) const override; // where the last tap was

    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void touchesMoved(const UITouches& touches, const UIEvent& event) override;
    void touchesEnded(const UITouches& touches, const UIEvent& event) override;
    void reset() override;

private:
    void failAfter(double seconds);

    int taps = 0;
    // The most that were down at once in the present tap; zero again after it.
    int fingers = 0;
    QPointF place; // on the screen
    Subscription patience;
};
