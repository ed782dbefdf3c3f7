#pragma once

#include "platform/ui/UIEvent.h"

#include <QVariant>

class QInputMethodEvent;
class QKeyEvent;

// Answers events, or leaves them to the next responder: from a view up to its controller, the views above it,
// the window and the application.
class UIResponder : public Actor {
    Q_OBJECT
public:
    ~UIResponder() override;

    virtual UIResponder* nextResponder() const { return nullptr; }

    // The first responder gets the keyboard. There is at most one.
    static UIResponder* firstResponder();
    bool isFirstResponder() const { return firstResponder() == this; }
    virtual bool canBecomeFirstResponder() const { return false; }
    virtual bool canResignFirstResponder() const { return true; }
    virtual bool becomeFirstResponder();
    virtual bool resignFirstResponder();

    virtual void touchesBegan(const UITouches& touches, const UIEvent& event);
    virtual void touchesMoved(const UITouches& touches, const UIEvent& event);
    virtual void touchesEnded(const UITouches& touches, const UIEvent& event);
    virtual void touchesCancelled(const UITouches& touches, const UIEvent& event);

    virtual void motionBegan(); // the phone is being shaken

    // These answer whether the event was used; if not, the next responder is asked.
    virtual bool wheelTurned(const UIWheelEvent& event);
    virtual bool keyPressed(QKeyEvent& event);
    virtual bool keyReleased(QKeyEvent& event);
    virtual bool inputMethodTyped(QInputMethodEvent& event);

    // What an input method asks of the first responder; rectangles are in screen coordinates.
    virtual QVariant inputMethodQuery(Qt::InputMethodQuery query) const;
};
