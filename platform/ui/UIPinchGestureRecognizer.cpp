/*
 * Turns the distance between two fingers into a scale. `unit` is the distance that stands for
 * scale 1; a second finger coming down and setScale both work it out anew, so that the scale goes
 * on from its present value. Further fingers are ignored, and the gesture ends as soon as one
 * finger is lifted.
 */
#include "platform/ui/UIPinchGestureRecognizer.h"

#include "platform/core/Classes.h"

#include <cmath>

REGISTER_CLASS(UIPinchGestureRecognizer)

namespace {
constexpr double pinchSlack = 8;
}

double UIPinchGestureRecognizer::distance() const {
    const QPointF step = locationOfTouch(0, nullptr) - locationOfTouch(1, nullptr);
    // At least 1, so that fingers that meet do not make `unit` 0 and a divisor.
    return std::max(1.0, std::hypot(step.x(), step.y()));
}

void UIPinchGestureRecognizer::setScale(double scale) {
    scale_ = scale;
    // A scale set to 2 at a distance of 200 makes the unit 100, so a distance of 250 then gives
    // 2.5.
    if (numberOfTouches() == 2) unit = distance() / scale;
}

void UIPinchGestureRecognizer::touchesBegan(const UITouches& touches, const UIEvent& event) {
    for (UITouch* touch : touches) {
        if (numberOfTouches() > 2) ignoreTouch(touch);
    }
    if (numberOfTouches() != 2) return;
    unit = distance() / scale_;
    lastTime = event.timestamp;
}

void UIPinchGestureRecognizer::touchesMoved(const UITouches&, const UIEvent& event) {
    if (numberOfTouches() < 2) return;
    const double newScale = distance() / unit;
    // From a distance of 100, 107 is not yet a pinch and 108 is.
    if (state() == Possible && std::abs(distance() - unit) < pinchSlack) return;
    // Two events with the same time would divide by 0, so the last velocity is kept.
    if (event.timestamp > lastTime) velocity_ = (newScale - scale_) / (event.timestamp - lastTime);
    lastTime = event.timestamp;
    scale_ = newScale;
    setState(state() == Possible ? Began : Changed);
}

void UIPinchGestureRecognizer::touchesEnded(const UITouches&, const UIEvent&) {
    setState(state() == Possible ? Failed : Ended);
}

void UIPinchGestureRecognizer::reset() {
    scale_ = 1;
    velocity_ = 0;
}

#include "moc_UIPinchGestureRecognizer.cpp"
