#pragma once

#include "engine/draw/PageCanvas.h"

#include <cstdint>
#include <string>

namespace engine {

class CSVGLabel;

// With one of a drawing's gradients.
struct GradientPaint {
    const CSVGLabel& drawing;
    const std::string& id; // empty for none
    Rect bounds;           // of the whole shape or text, to which a gradient may refer
    float opacity = 1;
    bool isTurned = false; // from light to dark

    // False, and nothing is painted, when the drawing has no such gradient.
    bool fill(PageCanvas& canvas, const IZQOutputPath& area) const;
};

// A colour of a drawing.
uint32_t drawnColour(const PageCanvas& canvas, int32_t colour, float opacity, bool isTurned);

}
