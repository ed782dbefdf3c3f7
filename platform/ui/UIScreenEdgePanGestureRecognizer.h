#pragma once

#include "platform/ui/UIPanGestureRecognizer.h"

// A pan that comes in from the left edge of the screen, as for going back.
class UIScreenEdgePanGestureRecognizer : public UIPanGestureRecognizer {
    Q_OBJECT
public:
    using UIPanGestureRecognizer::UIPanGestureRecognizer;

    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void touchesMoved(const UITouches& touches, const UIEvent& event) override;

protected:
    bool isPan(const QPointF& movement) const override;
};
