#pragma once

#include "platform/ui/UIGestureRecognizer.h"

// Brings each finger to the view below it and to the gesture recognizers around, and settles who wins.
class TouchDispatcher {
public:
    static TouchDispatcher& shared();

    // Points lie on the screen. A touch is valid until it is lifted or cancelled.
    // The second press of a double click counts only where the first did: what that has opened isn't meant.
    UITouch* press(const QPointF& point, bool isSecondOfTwo = false);
    void move(UITouch* touch, const QPointF& point);
    void lift(UITouch* touch);
    void cancel(UITouch* touch);

    // For recognizers.
    void start(UIGestureRecognizer& recognizer, UIGestureRecognizer::State state);
    void fail(UIGestureRecognizer& recognizer);
    void finish(UIGestureRecognizer& recognizer); // resets it once it has no touches
    void withdraw(UIGestureRecognizer& recognizer);

private:
    using Recognizer = Ref<UIGestureRecognizer>;

    UIEvent event() const;
    void findView(UITouch& touch, bool isSecondOfTwo);
    bool tookLastPress(const UIView& view) const;
    void findRecognizers(UITouch& touch);
    bool mayTouch(const UITouch& touch, const UIView* view) const;
    void tellView(UITouch& touch);
    void tellViewOfStart(UITouch& touch);
    void end(UITouch* touch, UITouch::Phase phase);
    void takeTouches(UIGestureRecognizer& recognizer);
    bool compete(const UIGestureRecognizer& a, const UIGestureRecognizer& b) const;

    QList<Ref<UITouch>> touches;
    QList<Recognizer> playing; // have seen a touch and are not reset yet
    QPointF lastPress;
    double lastPressTime = -1;
    QPointer<UIView> lastView;      // that took a press
    QPointer<UIResponder> lastPage; // around it
    const QMetaObject* lastKind = nullptr;
    int tapCount = 0;
};
