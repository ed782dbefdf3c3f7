/*
 * Fills an area with one of a drawing's gradients, and works out a drawing's colours from opacity
 * and turned brightness. The gradient is looked up before the canvas is touched, so a failed
 * lookup leaves no clip or transform behind.
 */
#include "engine/draw/GradientPaint.h"

#include "engine/css/Colours.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/svg/SVGGradient.h"

namespace engine {

uint32_t drawnColour(const PageCanvas& canvas, int32_t colour, float opacity, bool isTurned) {
    const uint32_t drawn =
        static_cast<uint32_t>(opacity * 255) << 24 | (static_cast<uint32_t>(colour) & 0xFFFFFF);
    return isTurned ? canvas.softened(withTurnedBrightness(drawn)) : drawn;
}

bool GradientPaint::fill(PageCanvas& canvas, const IZQOutputPath& area) const {
    if (id.empty()) return false;
    const std::optional<SVGGradient> gradient = readSVGGradient(drawing, id, bounds);
    if (!gradient) return false;
    AxialShading shading;
    shading.start = gradient->start;
    shading.end = gradient->end;
    shading.isRound = gradient->isRound;
    for (const SVGGradient::Stop& stop : gradient->stops)
        shading.stops.push_back(
            {stop.place, drawnColour(canvas, stop.colour, stop.opacity * opacity, isTurned)});
    // The clip comes before the gradient's plane: the area is in the current coordinates, start
    // and end are in the plane's.
    ClipScope clip(canvas.output);
    canvas.output.clipPath(area, ClipOperation::Intersect);
    TransformScope plane(canvas, gradient->plane);
    canvas.output.fillAxialShading(shading);
    return true;
}

}
