#pragma once

#include "platform/ui/UIScrollView.h"

// Adopted by pages of an SMPXViewController that may forbid a direction.
class SMPContentController {
public:
    enum Direction { ToPrevious = 1, ToNext = 2, BothDirections = 3 };

    virtual ~SMPContentController() = default;
    virtual int allowDirection() const { return allowed; } // where a drag may lead from here
    void setAllowDirection(int directions) { allowed = directions; }

private:
    int allowed = BothDirections;
};

class SWScrollViewDelegate {
public:
    virtual ~SWScrollViewDelegate() = default;
    virtual int currentPageAllowScrollDirection() = 0; // as allowDirection
};

// Holds pages side by side. It follows only a drag that begins more sideways than up or down, in an allowed
// direction, and meanwhile switches off the pan that it competes with.
class SWScrollView : public UIScrollView {
    Q_OBJECT
public:
    using UIScrollView::UIScrollView;

    Weak<SWScrollViewDelegate> allowScrollDirectionDelegate;
    UIPanGestureRecognizer* otherGestureRecognizer() const { return otherPan; }
    void setOtherGestureRecognizer(UIPanGestureRecognizer* recognizer);

    bool gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override;
    bool gestureRecognizerShouldRecognizeSimultaneously(UIGestureRecognizer* own,
                                                        UIGestureRecognizer* other) override;
    bool wheelTurned(const UIWheelEvent& event) override;

protected:
    void handlePan(UIPanGestureRecognizer& pan) override;

private:
    bool allows(double fingerStep) const;
    void enableOther(bool enabled);

    QPointer<UIPanGestureRecognizer> otherPan;
};
