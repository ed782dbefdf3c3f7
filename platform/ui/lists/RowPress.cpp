/*
 * Begins once a finger has strayed more than 15 points from its start while a row is pressed.
 * Lifting it earlier makes the gesture fail, so a plain tap never begins it.
 */
#include "platform/ui/lists/RowPress.h"

#include <cmath>

namespace {
constexpr double widestPress = 15; // no finger rests quite still
}

void RowPress::touchesBegan(const UITouches&, const UIEvent&) { start = locationInView(nullptr); }

void RowPress::touchesMoved(const UITouches&, const UIEvent&) {
    const QPointF step = locationInView(nullptr) - start;
    if (state() == Possible && std::hypot(step.x(), step.y()) > widestPress && isRowPressed())
        setState(Began);
}

void RowPress::touchesEnded(const UITouches&, const UIEvent&) {
    setState(state() == Possible ? Failed : Ended);
}
