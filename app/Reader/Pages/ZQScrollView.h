#pragma once

#include "platform/ui/UIScrollView.h"

class ZQScrollView;

class ZQScrollViewDelegate : public UIScrollViewDelegate {
public:
    virtual bool scrollViewShouldBeginGestureRecognizer(ZQScrollView*, UIGestureRecognizer*) { return true; }
    // Every step of the pan, before it is handled.
    virtual void scrollViewTranslation(ZQScrollView*, const QPointF& /*translation*/) {}
    // A pan has ended that did not move the content. The velocity is in points per second.
    virtual void scrollViewPanGestureEnd(ZQScrollView*, const QPointF& /*velocity*/,
                                         const QPointF& /*translation*/) {}
};

// A scroll view whose delegate, when it is a ZQScrollViewDelegate, decides about its gestures. While text is
// selected, only that of the handles begins.
class ZQScrollView : public UIScrollView {
    Q_OBJECT
public:
    using UIScrollView::UIScrollView;

    bool hackDefaultGestureHandler = false; // the content stays still, and the delegate hears of the pan
    int numberOfTouchesToIgnoreForPanGesture = 0;

    bool gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override;
    // With paging the wheel is left to the view around, which knows what a page is.
    bool wheelTurned(const UIWheelEvent& event) override;

protected:
    void handlePan(UIPanGestureRecognizer& pan) override;

private:
    ZQScrollViewDelegate* gestureListener() const;
};
