#pragma once

#include "engine/base/Geometry.h"
#include "engine/canvas/IZQOutputPath.h"

#include <vector>

namespace engine {

class BaseLabel;
class CSSStyle;
class CSVGLabel;

// An arrow head or another small shape on a line.
struct SVGMarker {
    const BaseLabel* shape;
    TransformMatrix plane; // from the shape's own to the line's
};

// Those at the ends and corners of the line, as its style says.
std::vector<SVGMarker> placeSVGMarkers(const CSVGLabel& drawing, const IZQOutputPath& line,
                                       const CSSStyle& style);

}
