#pragma once

#include "platform/ui/UIGestureRecognizer.h"

// A quick stroke in one direction.
class UISwipeGestureRecognizer : public UIGestureRecognizer {
    Q_OBJECT
    Q_PROPERTY(Direction direction MEMBER direction)
public:
    enum Direction { Right = 1, Left = 2, Up = 4, Down = 8 };
    Q_ENUM(Direction)

    using UIGestureRecognizer::UIGestureRecognizer;

    Direction direction = Right;
    int numberOfTouchesRequired = 1;

    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void touchesMoved(const UITouches& touches, const UIEvent& event) override;
    void touchesEnded(const UITouches& touches, const UIEvent& event) override;

private:
    QPointF start;
    double startTime = 0;
};
