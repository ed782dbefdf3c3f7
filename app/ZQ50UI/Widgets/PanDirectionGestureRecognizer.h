#pragma once

#include "platform/ui/UIGestureRecognizer.h"

// A pan that begins steeply up or down.
class PanDirectionGestureRecognizer : public UIGestureRecognizer {
    Q_OBJECT
public:
    using UIGestureRecognizer::UIGestureRecognizer;
    enum Direction { None = 0, Right = 2, Left = 8 };

    QPointF beginPoint, touchedPoint; // in the recognizer's view
    double k = 0;                     // the slope of the first move
    Direction gestureDirection = None;

    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void touchesMoved(const UITouches& touches, const UIEvent& event) override;
    void touchesEnded(const UITouches& touches, const UIEvent& event) override;
    void touchesCancelled(const UITouches& touches, const UIEvent& event) override;
};
