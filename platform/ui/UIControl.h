/*
 * Declares the base of controls: flags for events and states, the list of listeners and the hooks
 * for subclasses. addTarget() accepts functions of several shapes; actionOf() wraps each into one
 * kind of Action, with ControlSender turning the sender into the class that the function asks for.
 * Touch handlers and subclasses then report through sendActions(), while the state setters meet in
 * setState(), which calls stateChanged().
 */
#pragma once

#include "platform/ui/UIView.h"

#include <functional>
#include <type_traits>

// A view that one works with: it has states, and tells its targets what is done with it.
class UIControl : public UIView {
    Q_OBJECT
    Q_PROPERTY(bool enabled READ isEnabled WRITE setEnabled)
    Q_PROPERTY(bool selected READ isSelected WRITE setSelected)
    Q_PROPERTY(bool highlighted READ isHighlighted WRITE setHighlighted)
    Q_PROPERTY(ContentHorizontalAlignment contentHorizontalAlignment READ contentHorizontalAlignment WRITE
                   setContentHorizontalAlignment)
    Q_PROPERTY(ContentVerticalAlignment contentVerticalAlignment READ contentVerticalAlignment WRITE
                   setContentVerticalAlignment)
public:
    // Each event is a bit of its own, so that one listener can wait for several.
    enum Event {
        TouchDown = 1 << 0,
        TouchDownRepeat = 1 << 1,
        TouchDragInside = 1 << 2,
        TouchDragOutside = 1 << 3,
        TouchDragEnter = 1 << 4,
        TouchDragExit = 1 << 5,
        TouchUpInside = 1 << 6,
        TouchUpOutside = 1 << 7,
        TouchCancel = 1 << 8,
        ValueChanged = 1 << 12,
        EditingDidBegin = 1 << 16,
        EditingChanged = 1 << 17,
        EditingDidEnd = 1 << 18,
        EditingDidEndOnExit = 1 << 19,
        // Covers bits 0 to 11; ValueChanged, bit 12, is therefore no touch event.
        AllTouchEvents = 0xFFF,
        // Covers bits 16 to 19, the four editing events.
        AllEditingEvents = 0xF0000,
        AllEvents = 0xFFFFFFF
    };
    Q_DECLARE_FLAGS(Events, Event)
    Q_FLAG(Events)

    enum StateFlag { Normal = 0, Highlighted = 1, Disabled = 2, Selected = 4 };
    Q_DECLARE_FLAGS(State, StateFlag)
    Q_FLAG(State)

    enum ContentHorizontalAlignment { HorizontalCenter, HorizontalLeft, HorizontalRight, HorizontalFill };
    Q_ENUM(ContentHorizontalAlignment)
    enum ContentVerticalAlignment { VerticalCenter, VerticalTop, VerticalBottom, VerticalFill };
    Q_ENUM(ContentVerticalAlignment)

    using Action = std::function<void(UIControl*)>;

    using UIView::UIView;

    // The target is not owned; with it goes its action. An action is a function without arguments, or with
    // the sender as a pointer to its class, or such a member function of the target:
    //     button->addTarget(this, &CartController::buy, UIControl::TouchUpInside);
    template <typename Target, typename Function>
    void addTarget(Target* target, Function function, Events events) {
        // The target is used twice: a member function is called on it, and the listener watches it
        // to know when to stop.
        addAction(target, actionOf(target, std::move(function)), events);
    }
    void removeTarget(const QObject* target, Events events = AllEvents); // null: all targets
    bool hasTargets(Events events = AllEvents) const;
    void sendActions(Events events);
    Q_SIGNAL void sent(UIControl* sender, int event); // every event, whether or not it has targets

    State state() const { return state_; }
    // Stored the other way round, as Disabled, so a control with no flags set is enabled.
    bool isEnabled() const { return !state_.testFlag(Disabled); }
    virtual void setEnabled(bool enabled) { setState(Disabled, !enabled); }
    bool isSelected() const { return state_.testFlag(Selected); }
    virtual void setSelected(bool selected) { setState(Selected, selected); }
    bool isHighlighted() const { return state_.testFlag(Highlighted); }
    virtual void setHighlighted(bool highlighted) { setState(Highlighted, highlighted); }

    ContentHorizontalAlignment contentHorizontalAlignment() const { return horizontalAlignment; }
    void setContentHorizontalAlignment(ContentHorizontalAlignment alignment);
    ContentVerticalAlignment contentVerticalAlignment() const { return verticalAlignment; }
    void setContentVerticalAlignment(ContentVerticalAlignment alignment);

    // Also false once the touch object itself has been destroyed, as the pointer then turns null.
    bool isTracking() const { return trackedTouch; }
    bool isTouchInside() const { return touchInside; }

    bool gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override;
    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void touchesMoved(const UITouches& touches, const UIEvent& event) override;
    void touchesEnded(const UITouches& touches, const UIEvent& event) override;
    void touchesCancelled(const UITouches& touches, const UIEvent& event) override;

protected:
    // For controls that follow the finger. Answering false ends the tracking.
    virtual bool beginTracking(UITouch*, const UIEvent&) { return true; }
    // False lifts the highlight and forgets the touch, but sends no event and does not call
    // endTracking(). From beginTracking(), false means that the touch is not followed at all.
    virtual bool continueTracking(UITouch*, const UIEvent&) { return true; }
    virtual void endTracking(UITouch*, const UIEvent&) {} // null when the touch was taken away
    // Called after the flag has changed. An override that leaves out this base version must ask
    // for redrawing itself if the look depends on the state.
    virtual void stateChanged() { setNeedsDisplay(); }

private:
    // An action may hold a plain pointer to its target, so `object` must be tested before each
    // call: it turns null when the target is destroyed.
    struct Listener {
        QPointer<QObject> object;
        Events events;
        Action action;
    };

    // Defined after the class, because it needs ControlSender.
    template <typename Target, typename Function>
    static Action actionOf(Target* target, Function function);

    void addAction(QObject* target, Action action, Events events);
    void setState(StateFlag flag, bool on);
    bool isNear(UITouch* touch) const;
    void finishTracking();

    QList<Listener> listeners;
    State state_;
    ContentHorizontalAlignment horizontalAlignment = HorizontalCenter;
    ContentVerticalAlignment verticalAlignment = VerticalCenter;
    QPointer<UITouch> trackedTouch;
    // Has meaning only while a touch is tracked; finishTracking() resets both together.
    bool touchInside = false;
};
Q_DECLARE_OPERATORS_FOR_FLAGS(UIControl::Events)
Q_DECLARE_OPERATORS_FOR_FLAGS(UIControl::State)

// The sender as an action wants it: as a pointer to its own class.
struct ControlSender {
    // The conversion below takes its type from the parameter of the function being called, so a
    // function that wants a QObject pointer and one that wants a certain control can be given the
    // same object. It is limited to QObject classes.
    UIControl* control;
    template <typename T, typename = std::enable_if_t<std::is_base_of_v<QObject, T>>>
    operator T*() const {
        // Going down to a subclass of UIControl is not checked at run time: the function must name
        // a class that the control really has.
        if constexpr (std::is_base_of_v<UIControl, T>)
            return static_cast<T*>(control);
        else
            return control;
    }
};

template <typename Target, typename Function>
UIControl::Action UIControl::actionOf(Target* target, Function function) {
    // Member functions are sorted out first, since they need the target to be called on. The inner
    // test then asks whether the function does without the sender.
    if constexpr (std::is_member_function_pointer_v<Function>) {
        if constexpr (std::is_invocable_v<Function, Target*>)
            return [target, function](UIControl*) { (target->*function)(); };
        else
            return [target, function](UIControl* sender) { (target->*function)(ControlSender{sender}); };
    } else if constexpr (std::is_invocable_v<Function>) {
        // Tested before the form with a sender, so a function that can be called both ways, say
        // through a default argument, is called without one. The target plays no part in the call,
        // yet the listener still falls silent when it is gone.
        return [function = std::move(function)](UIControl*) mutable { function(); };
    } else {
        return
            [function = std::move(function)](UIControl* sender) mutable { function(ControlSender{sender}); };
    }
}
