#pragma once

#include "engine/base/Geometry.h"

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

namespace engine {

class CSVGLabel;

// Colours that go over into each other in an area of a drawing.
struct SVGGradient {
    static constexpr std::string_view RoundMark = "zq-round"; // an attribute

    struct Stop {
        float place = 0;    // from 0 to 1
        int32_t colour = 0; // 0xRRGGBB
        float opacity = 1;
    };
    std::vector<Stop> stops; // two and more
    Point start, end;        // where the colours begin and end
    bool isRound = false;    // in circles around the start
    TransformMatrix plane;   // from these points to the drawing
};

// Nothing when the drawing defines no such gradient, or none that the shape with these bounds can show.
std::optional<SVGGradient> readSVGGradient(const CSVGLabel& drawing, std::string_view id, const Rect& bounds);

}
