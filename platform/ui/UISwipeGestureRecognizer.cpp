#include "platform/ui/UISwipeGestureRecognizer.h"

#include "platform/core/Classes.h"

#include <cmath>

REGISTER_CLASS(UISwipeGestureRecognizer)

namespace {
constexpr double shortestSwipe = 40;
constexpr double longestTime = 0.5;
}

void UISwipeGestureRecognizer::touchesBegan(const UITouches&, const UIEvent& event) {
    if (numberOfTouches() > numberOfTouchesRequired) return setState(Failed);
    start = locationInView(nullptr);
    startTime = event.timestamp;
}

void UISwipeGestureRecognizer::touchesMoved(const UITouches&, const UIEvent& event) {
    if (event.timestamp - startTime > longestTime) return setState(Failed);
    const QPointF step = locationInView(nullptr) - start;
    const bool isLevel = direction == Left || direction == Right;
    const double along = (isLevel ? step.x() : step.y()) * (direction == Left || direction == Up ? -1 : 1);
    const double across = std::abs(isLevel ? step.y() : step.x());
    if (std::max(std::abs(along), across) < shortestSwipe) return;
    setState(along > 2 * across && numberOfTouches() == numberOfTouchesRequired ? Ended : Failed);
}

void UISwipeGestureRecognizer::touchesEnded(const UITouches&, const UIEvent&) { setState(Failed); }

#include "moc_UISwipeGestureRecognizer.cpp"
