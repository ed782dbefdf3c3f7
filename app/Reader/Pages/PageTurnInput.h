#pragma once

#include "app/Reader/Pages/PageSide.h"
#include "platform/ui/UIEvent.h"

#include <optional>

class QKeyEvent;

// Which page the keyboard and the wheel ask for. A notch of the wheel is one page, and so is a whole swipe on
// a touch pad.
class PageTurnInput {
public:
    static std::optional<PageSide> sideForKey(const QKeyEvent& event);
    std::optional<PageSide> sideForWheel(const UIWheelEvent& event);

private:
    struct Swipe {
        QPointF moved;
        double time = 0; // of its last step
        bool hasTurned = false;
    };
    std::optional<Swipe> swipe;
};
