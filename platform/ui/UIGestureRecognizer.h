#pragma once

#include "platform/core/Context.h"
#include "platform/core/Weak.h"
#include "platform/ui/UIEvent.h"

#include <functional>

class UIGestureRecognizer;

// Decides which gestures may come about. The answers here are the platform's own.
class UIGestureRecognizerDelegate {
public:
    virtual ~UIGestureRecognizerDelegate() = default;
    virtual bool gestureRecognizerShouldBegin(UIGestureRecognizer*) { return true; }
    virtual bool gestureRecognizerShouldReceiveTouch(UIGestureRecognizer*, UITouch*) { return true; }
    virtual bool gestureRecognizerShouldRecognizeSimultaneously(UIGestureRecognizer*,
                                                                UIGestureRecognizer* /*other*/) {
        return false;
    }
    virtual bool gestureRecognizerShouldRequireFailure(UIGestureRecognizer*, UIGestureRecognizer* /*other*/) {
        return false;
    }
    virtual bool gestureRecognizerShouldBeRequiredToFail(UIGestureRecognizer*,
                                                         UIGestureRecognizer* /*other*/) {
        return false;
    }
};

// Watches the touches of its view and of all views inside it for one kind of movement.
// Of the recognizers that see the same touch, the first to recognize wins, unless they may do it together.
class UIGestureRecognizer : public Actor {
    Q_OBJECT
    Q_PROPERTY(bool enabled READ isEnabled WRITE setEnabled)
    Q_PROPERTY(bool cancelsTouchesInView MEMBER cancelsTouchesInView)
    Q_PROPERTY(bool delaysTouchesBegan MEMBER delaysTouchesBegan)
public:
    enum State { Possible, Began, Changed, Ended, Cancelled, Failed, Recognized = Ended };
    Q_ENUM(State)
    using Action = std::function<void(UIGestureRecognizer&)>;

    UIGestureRecognizer() = default;
    UIGestureRecognizer(QObject* target, Action action) { addTarget(target, std::move(action)); }

    // Called at every step: begin, each change, end; once for a gesture that has no length. Targets are not
    // owned.
    void addTarget(QObject* target, Action action);
    void removeTarget(const QObject* target);
    Q_SIGNAL void recognized(UIGestureRecognizer* recognizer); // the same, for actions wired by name

    State state() const { return state_; }
    UIView* view() const { return view_; }
    bool isEnabled() const { return enabled; }
    void setEnabled(bool isEnabled); // switching off cancels a running gesture
    Weak<UIGestureRecognizerDelegate> delegate() const { return delegate_; }
    void setDelegate(const Weak<UIGestureRecognizerDelegate>& delegate) { delegate_ = delegate; }
    void requireGestureRecognizerToFail(UIGestureRecognizer* other);

    int numberOfTouches() const { return touches_.size(); }
    virtual QPointF locationInView(const UIView* view) const; // the middle of its touches
    QPointF locationOfTouch(int index, const UIView* view) const;

    bool cancelsTouchesInView = true; // once recognized, the view's touches are cancelled
    bool delaysTouchesBegan = false;  // the view learns of its touches when this has failed

    // For subclasses. Setting the state asks whoever may object; the answer is what state() then says.
    virtual void touchesBegan(const UITouches& touches, const UIEvent& event);
    virtual void touchesMoved(const UITouches& touches, const UIEvent& event);
    virtual void touchesEnded(const UITouches& touches, const UIEvent& event);
    virtual void touchesCancelled(const UITouches& touches, const UIEvent& event);
    virtual void reset() {} // the gesture is over and all its touches are gone
    virtual bool canPreventGestureRecognizer(UIGestureRecognizer*) const { return true; }
    virtual bool canBePreventedByGestureRecognizer(UIGestureRecognizer*) const { return true; }
    void setState(State state);
    const UITouches& touches() const { return touches_; }
    void ignoreTouch(UITouch* touch);

private:
    friend class TouchDispatcher;
    friend class UIView;

    struct Target {
        Context owner;
        Action action;
    };

    bool isOver() const { return state_ >= Ended; }
    bool isAllowedToBegin();
    bool mustWaitFor(UIGestureRecognizer* other);
    bool prevents(UIGestureRecognizer* other);
    void announce();

    State state_ = Possible;
    State waitingState = Possible; // what it becomes when those before it have failed
    bool enabled = true;
    UIView* view_ = nullptr;
    Weak<UIGestureRecognizerDelegate> delegate_;
    QList<Target> targets;
    QList<QPointer<UIGestureRecognizer>> requiredToFail;
    UITouches touches_;
};
