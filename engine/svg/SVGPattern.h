#pragma once

#include "engine/base/Geometry.h"

#include <optional>
#include <string_view>
#include <vector>

namespace engine {

class BaseLabel;
class CSVGLabel;

constexpr std::string_view SVGPatternMark = "zq-pattern"; // an attribute

// Shapes that fill an area again and again.
struct SVGPattern {
    const BaseLabel* shapes;
    TransformMatrix plane;     // from the pattern's own to the drawing's
    std::vector<Point> places; // of its copies
};

// Nothing when the drawing defines no such pattern, or one too fine to be drawn.
std::optional<SVGPattern> readSVGPattern(const CSVGLabel& drawing, std::string_view id, const Rect& bounds);

}
