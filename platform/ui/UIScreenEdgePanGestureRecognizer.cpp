/*
 * Lets a pan begin only from a finger that lands within 20 points of the left edge and then moves
 * more to the right than up or down.
 */
#include "platform/ui/UIScreenEdgePanGestureRecognizer.h"

#include <cmath>

namespace {
constexpr double edgeWidth = 20;
}

void UIScreenEdgePanGestureRecognizer::touchesBegan(const UITouches& touches, const UIEvent& event) {
    if (state() == Possible && locationInView(nullptr).x() > edgeWidth) return setState(Failed);
    UIPanGestureRecognizer::touchesBegan(touches, event);
}

// A finger that goes another way is left to others at once.
void UIScreenEdgePanGestureRecognizer::touchesMoved(const UITouches& touches, const UIEvent& event) {
    UIPanGestureRecognizer::touchesMoved(touches, event);
    // Names the base class's test outright: the override also refuses a pan to the left, so asking
    // it would never fail one.
    if (state() == Possible && UIPanGestureRecognizer::isPan(translationInView(nullptr))) setState(Failed);
}

bool UIScreenEdgePanGestureRecognizer::isPan(const QPointF& movement) const {
    return movement.x() > std::abs(movement.y()) && UIPanGestureRecognizer::isPan(movement);
}

#include "moc_UIScreenEdgePanGestureRecognizer.cpp"
