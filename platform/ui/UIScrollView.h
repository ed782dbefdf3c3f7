#pragma once

#include "platform/core/Subscription.h"
#include "platform/core/Weak.h"
#include "platform/ui/UIPanGestureRecognizer.h"
#include "platform/ui/UIPinchGestureRecognizer.h"
#include "platform/ui/UIScrollViewDelegate.h"
#include "platform/ui/UIView.h"
#include "platform/ui/lists/ScrollMotion.h"

#include <optional>

class ContentTouchRecognizer;
class ScrollIndicators;

// Shows a part of a larger content, which a finger or the wheel moves. Its subviews lie in the content's
// coordinates. Constraints between its edges and its subviews measure the content.
class UIScrollView : public UIView {
    Q_OBJECT
    Q_PROPERTY(QPointF contentOffset READ contentOffset WRITE setContentOffset NOTIFY contentOffsetChanged)
    Q_PROPERTY(QSizeF contentSize READ contentSize WRITE setContentSize NOTIFY contentSizeChanged)
    Q_PROPERTY(UIEdgeInsets contentInset READ contentInset WRITE setContentInset NOTIFY contentInsetChanged)
    Q_PROPERTY(UIEdgeInsets scrollIndicatorInsets READ scrollIndicatorInsets WRITE setScrollIndicatorInsets)
    Q_PROPERTY(bool scrollEnabled READ isScrollEnabled WRITE setScrollEnabled)
    Q_PROPERTY(bool pagingEnabled READ isPagingEnabled WRITE setPagingEnabled)
    Q_PROPERTY(bool directionalLockEnabled MEMBER directionalLockEnabled)
    Q_PROPERTY(bool bounces MEMBER bounces)
    Q_PROPERTY(bool alwaysBounceVertical MEMBER alwaysBounceVertical)
    Q_PROPERTY(bool alwaysBounceHorizontal MEMBER alwaysBounceHorizontal)
    Q_PROPERTY(bool showsVerticalScrollIndicator MEMBER showsVerticalScrollIndicator)
    Q_PROPERTY(bool showsHorizontalScrollIndicator MEMBER showsHorizontalScrollIndicator)
    Q_PROPERTY(IndicatorStyle indicatorStyle MEMBER indicatorStyle)
    Q_PROPERTY(bool delaysContentTouches READ delaysContentTouches WRITE setDelaysContentTouches)
    Q_PROPERTY(KeyboardDismissMode keyboardDismissMode MEMBER keyboardDismissMode)
    Q_PROPERTY(double decelerationRate MEMBER decelerationRate)
    Q_PROPERTY(bool dragging READ isDragging NOTIFY draggingChanged)
    Q_PROPERTY(double minimumZoomScale MEMBER minimumZoomScale)
    Q_PROPERTY(double maximumZoomScale MEMBER maximumZoomScale)
    Q_PROPERTY(double zoomScale READ zoomScale WRITE setZoomScale)
    Q_PROPERTY(bool bouncesZoom MEMBER bouncesZoom)
public:
    enum IndicatorStyle { IndicatorDefault, IndicatorBlack, IndicatorWhite };
    Q_ENUM(IndicatorStyle)
    enum KeyboardDismissMode { DismissNone, DismissOnDrag };
    Q_ENUM(KeyboardDismissMode)

    // What is left of the speed after a millisecond.
    static constexpr double decelerationRateNormal = 0.998;
    static constexpr double decelerationRateFast = 0.99;

    UIScrollView() : UIScrollView(QRectF()) {}
    explicit UIScrollView(const QRectF& frame);
    ~UIScrollView() override;

    Weak<UIScrollViewDelegate> delegate() const { return delegate_; }
    void setDelegate(const Weak<UIScrollViewDelegate>& delegate) { delegate_ = delegate; }

    // The point of the content that lies in the upper left corner.
    QPointF contentOffset() const { return bounds().topLeft(); }
    void setContentOffset(const QPointF& offset);                // a movement under way goes on from there
    void setContentOffset(const QPointF& offset, bool animated); // ends a movement under way
    Q_SIGNAL void contentOffsetChanged();
    const QSizeF& contentSize() const { return contentSize_; }
    void setContentSize(const QSizeF& size);
    Q_SIGNAL void contentSizeChanged();
    // Room around the content.
    const UIEdgeInsets& contentInset() const { return contentInset_; }
    void setContentInset(const UIEdgeInsets& inset);
    Q_SIGNAL void contentInsetChanged();
    void scrollRectToVisible(const QRectF& rect, bool animated);
    // The offsets at which the content comes to rest.
    QPointF minimumContentOffset() const;
    QPointF maximumContentOffset() const;

    bool isScrollEnabled() const { return pan->isEnabled(); }
    void setScrollEnabled(bool enabled);
    bool isPagingEnabled() const { return pagingEnabled; }
    void setPagingEnabled(bool enabled) { pagingEnabled = enabled; } // rests at multiples of its size
    bool directionalLockEnabled = false; // a drag that begins up or down, or sideways, stays so
    bool bounces = true;
    bool alwaysBounceVertical = false; // also when all of the content is in view
    bool alwaysBounceHorizontal = false;
    double decelerationRate = decelerationRateNormal;
    KeyboardDismissMode keyboardDismissMode = DismissNone;
    // Views in here learn of a finger a moment later, so that a flick does not flash a button.
    bool delaysContentTouches() const;
    void setDelaysContentTouches(bool delays);

    bool showsVerticalScrollIndicator = true;
    bool showsHorizontalScrollIndicator = true;
    IndicatorStyle indicatorStyle = IndicatorDefault;
    const UIEdgeInsets& scrollIndicatorInsets() const { return indicatorInsets; }
    void setScrollIndicatorInsets(const UIEdgeInsets& insets);
    void flashScrollIndicators();

    bool isTracking() const { return pan->numberOfTouches() > 0; } // a finger is on the content
    bool isDragging() const { return dragging; }                   // and has begun to move it
    Q_SIGNAL void draggingChanged();
    bool isDecelerating() const { return movement == Decelerating; } // moves on after the finger has let go

    UIPanGestureRecognizer* panGestureRecognizer() const { return pan.get(); }
    UIPinchGestureRecognizer* pinchGestureRecognizer() const { return pinch.get(); }

    double minimumZoomScale = 1;
    double maximumZoomScale = 1;
    bool bouncesZoom = true;
    double zoomScale() const;
    void setZoomScale(double scale) { setZoomScale(scale, false); }
    virtual void setZoomScale(double scale, bool animated);
    void zoomToRect(const QRectF& rect, bool animated); // a part of the zoomed view, in its own coordinates
    bool isZooming() const { return zooming; }

    bool gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override;
    // Asked of the scroll view's own pan and pinch.
    virtual bool gestureRecognizerShouldRecognizeSimultaneously(UIGestureRecognizer* own,
                                                                UIGestureRecognizer* other);
    bool wheelTurned(const UIWheelEvent& event) override;
    bool edgesMeasureContent() const override { return true; }
    void setMeasuredContentSize(const QSizeF& size) override { setContentSize(size); }

protected:
    // Moves the content with the finger; called at every step of the pan.
    virtual void handlePan(UIPanGestureRecognizer& pan);
    // Who is told. Subclasses with a wider delegate answer theirs.
    virtual UIScrollViewDelegate* scrollDelegate() const { return delegate_.get(); }
    // Where a content that was let go comes to rest, before the delegate is asked.
    virtual QPointF restingOffset(const QPointF& proposed, const QPointF& velocity) const;
    // The content has moved by itself: what is in sight stays where it is, also in the midst of a movement.
    void shiftContent(const QPointF& distance);
    // What an animated scroll leads to has moved.
    void shiftGoal(const QPointF& distance);

private:
    class GestureDelegate;
    enum Movement { Resting, Decelerating, Animating };

    QPointF limited(const QPointF& offset) const;
    QPointF stretched(const QPointF& offset) const;
    QPointF unstretched(const QPointF& offset) const;
    bool movesAlongX() const;
    bool movesAlongY() const;
    bool canMove(const QPointF& fingerStep) const;
    bool isAtEnd(const QPointF& fingerStep) const;
    bool isLeftToOuter(const QPointF& fingerStep) const;
    void boundsMoved();
    QPointF keptWithin(const QPointF& goal, const QPointF& firstBefore) const;
    void limitsChanged(const QPointF& firstBefore);

    void beginDragging(const QPointF& fingerStep);
    void drag(const QPointF& translation);
    void endDragging(const QPointF& fingerVelocity);
    void letGo(const QPointF& speed, const QPointF& target);
    void setDragging(bool isDragging);
    QPointF pageAfter(const QPointF& velocity) const;
    void move(Movement how, const ScrollMotion& x, const ScrollMotion& y);
    void settleAt(Movement how, const QPointF& target, double stiffness);
    QPointF velocity() const;
    void step(double now);
    void finishMovement();
    bool stopForFinger();
    void releaseStopped();

    bool turnWheel(const QPointF& delta);
    bool turnTouchPad(const UIWheelEvent& event);

    UIView* zoomedView() const;
    void handlePinch();
    void showZoom(double scale, const QPointF& offset);
    void moveZoom(double scale, const QPointF& offset, bool animated);
    void endZooming();

    Weak<UIScrollViewDelegate> delegate_;
    Ref<GestureDelegate> gestures;
    Ref<UIPanGestureRecognizer> pan;
    Ref<UIPinchGestureRecognizer> pinch;
    Ref<ContentTouchRecognizer> contentTouch;
    std::unique_ptr<ScrollIndicators> indicators;
    QSizeF contentSize_;
    UIEdgeInsets contentInset_;
    UIEdgeInsets indicatorInsets;
    bool pagingEnabled = false;

    QPointF lastOffset;
    bool dragging = false;
    bool isLettingGo = false;
    QPointF dragStart; // the offset that the finger took hold of
    bool dragsX = true, dragsY = true;
    bool isStopped = false; // by a finger that has not moved yet

    Movement movement = Resting;
    ScrollMotion motionX, motionY;
    double motionStart = 0;
    Subscription clock;

    struct TouchPad {
        QPointF moved;
        QPointF velocity;
        double time;
    };
    std::optional<TouchPad> touchPad;

    bool zooming = false;
    double pinchStart = 1; // the scale when the fingers came down
    QPointF pinchedPoint;  // of the zoomed view
    Subscription zoomClock;
};
