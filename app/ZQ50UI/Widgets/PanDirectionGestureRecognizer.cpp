/*
 * Judges a pan by its first move: one steeper than 60 degrees begins it, another fails it, and
 * later moves report a change. touchedPoint follows the finger, so gestureDirection is that of the
 * latest step, while beginPoint stays.
 */
#include "app/ZQ50UI/Widgets/PanDirectionGestureRecognizer.h"

#include "platform/core/Classes.h"

#include <limits>

REGISTER_CLASS(PanDirectionGestureRecognizer)

namespace {
constexpr double steep = 1.732; // 60 degrees

double slope(const QPointF& move) {
    // A level move, or none, gives 0 and so fails; an upright one would divide by zero and gets
    // the largest double.
    if (move.y() == 0) return 0;
    return move.x() == 0 ? std::numeric_limits<double>::max() : move.y() / move.x();
}
}

void PanDirectionGestureRecognizer::touchesBegan(const UITouches&, const UIEvent&) {
    beginPoint = touchedPoint = locationInView(view());
}

void PanDirectionGestureRecognizer::touchesMoved(const UITouches&, const UIEvent&) {
    const QPointF move = locationInView(view()) - touchedPoint;
    gestureDirection = move.x() > 0 ? Right : move.x() < 0 ? Left : None;
    touchedPoint += move;
    if (state() != Possible) return setState(Changed);
    k = slope(move);
    // A move of (10, 20) has slope 2 and begins; (10, 15) has 1.5 and fails.
    setState(std::abs(k) > steep ? Began : Failed);
}

void PanDirectionGestureRecognizer::touchesEnded(const UITouches&, const UIEvent&) {
    setState(state() == Possible ? Failed : Ended);
}

void PanDirectionGestureRecognizer::touchesCancelled(const UITouches& touches, const UIEvent& event) {
    UIGestureRecognizer::touchesCancelled(touches, event);
    beginPoint = touchedPoint = {};
}

#include "moc_PanDirectionGestureRecognizer.cpp"
