#pragma once

#include "platform/core/Object.h"

#include <QList>
#include <QPointF>

class UIGestureRecognizer;
class UIView;
class UIWindow;

// One finger on the screen, from its touching down to its lifting. The mouse is a finger too.
class UITouch : public Object {
    Q_OBJECT
public:
    enum Phase { Began, Moved, Stationary, Ended, Cancelled };

    Phase phase() const { return phase_; }
    int tapCount() const { return tapCount_; }
    double timestamp() const { return timestamp_; } // seconds of the animation clock
    UIView* view() const;                           // where the finger came down
    UIWindow* window() const;
    const QList<QPointer<UIGestureRecognizer>>& gestureRecognizers() const { return recognizers_; }

    // In the view's coordinates; the screen's without a view.
    QPointF locationInView(const UIView* view) const;

private:
    friend class TouchDispatcher;

    Phase phase_ = Began;
    int tapCount_ = 1;
    double timestamp_ = 0;
    QPointF location;
    QPointer<UIView> view_;
    QPointer<UIWindow> window_;
    QList<QPointer<UIGestureRecognizer>> recognizers_;
    bool isHeldBack = false; // the view has not been told yet
    bool isTaken = false;    // by a gesture, or the view takes one finger only
};

using UITouches = QList<UITouch*>;

// All fingers that are on the screen at a moment.
struct UIEvent {
    UITouches touches;
    double timestamp = 0;
};

// A turn of the wheel or a two-finger movement on a touch pad.
struct UIWheelEvent {
    enum Phase { Single, Began, Moved, Ended, Momentum }; // a plain wheel sends single steps only

    QPointF location; // on the screen
    QPointF delta;    // in points, as the content should move
    Phase phase = Single;
    double timestamp = 0;
};
