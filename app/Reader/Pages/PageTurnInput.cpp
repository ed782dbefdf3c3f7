/*
 * Translates key presses and wheel events into the side to turn to, or into nothing. Keys are
 * judged one at a time, whereas wheel steps are added up in swipe, so that a swipe made of many
 * small steps turns one page only.
 */
#include "app/Reader/Pages/PageTurnInput.h"

#include <QKeyEvent>

namespace {
constexpr double smallestNotch = 50; // points; a swipe begins with smaller steps
constexpr double shortestSwipe = 30;
constexpr double longestPause = 0.2; // seconds; some touch pads don't tell when a swipe ends

double longerPart(const QPointF& step) {
    return std::abs(step.x()) > std::abs(step.y()) ? step.x() : step.y();
}
}

std::optional<PageSide> PageTurnInput::sideForKey(const QKeyEvent& event) {
    // Shift isn't among these, because it reverses the space bar.
    if (event.modifiers() & (Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier)) return {};
    switch (event.key()) {
    case Qt::Key_Left:
    case Qt::Key_Up:
    case Qt::Key_PageUp:
        return PrevSide;
    case Qt::Key_Right:
    case Qt::Key_Down:
    case Qt::Key_PageDown:
        return NextSide;
    case Qt::Key_Space:
        return event.modifiers().testFlag(Qt::ShiftModifier) ? PrevSide : NextSide;
    default:
        return {};
    }
}

std::optional<PageSide> PageTurnInput::sideForWheel(const UIWheelEvent& event) {
    if (event.phase == UIWheelEvent::Momentum) return {};
    const bool isSingle = event.phase == UIWheelEvent::Single;
    // Events without phases are parted by time: a step at 1.25 s after one at 1.00 s begins a new
    // swipe.
    const bool hasPaused = isSingle && swipe && event.timestamp - swipe->time > longestPause;
    if (hasPaused || event.phase == UIWheelEvent::Began) swipe.reset();
    // A large step turns at once and leaves no swipe behind, so the next notch counts as well.
    if (isSingle && !swipe && std::abs(longerPart(event.delta)) >= smallestNotch)
        return sideUncoveredBy(longerPart(event.delta));

    if (!swipe) swipe = Swipe();
    swipe->moved += event.delta;
    swipe->time = event.timestamp;
    // Steps of 12, 12 and 12 reach 36 and turn at the third; what follows in the same swipe is
    // swallowed.
    if (swipe->hasTurned || std::abs(longerPart(swipe->moved)) < shortestSwipe) return {};
    swipe->hasTurned = true;
    return sideUncoveredBy(longerPart(swipe->moved));
}
