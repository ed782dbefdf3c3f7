/*
 * Works out which copies of a pattern's tile cover a shape. The bounds are taken back into the
 * pattern's own plane, and the rows and columns of tiles they touch are listed there.
 */
#include "engine/svg/SVGPattern.h"

#include "engine/svg/CSVGLabel.h"
#include "engine/text/Numbers.h"

#include <cmath>

namespace engine {

std::optional<SVGPattern> readSVGPattern(const CSVGLabel& drawing, std::string_view id, const Rect& bounds) {
    const BaseLabel* label = drawing.findById(id);
    if (!label || !label->getAttributes()->find(SVGPatternMark)) return {};
    const TagAttributes& tag = *label->getAttributes();
    const std::string* units = tag.find("patternUnits");
    const bool isInDrawing = units && *units == "userSpaceOnUse";
    const auto lengthOf = [&](std::string_view name, float whole) {
        const std::string* text = tag.find(name);
        const float number = text ? stringToFloat(*text) : 0;
        if (isInDrawing) return number;
        // A share of the bounds: with a whole of 200, both "0.1" and "10%" give 20.
        return number * whole * (text && text->ends_with('%') ? 0.01f : 1.0f);
    };
    const float width = lengthOf("width", bounds.width()), height = lengthOf("height", bounds.height());
    SVGPattern pattern{label, getDrawnTransform(*label, "patternTransform").value_or(TransformMatrix()), {}};
    TransformMatrix back;
    // Written so that NaN is refused too. The sizes are divisors below, and the plane must have an
    // inverse to map the bounds back.
    if (!(width > 0 && height > 0) || !pattern.plane.invert(back)) return {};

    // A pattern without children of its own borrows those of the label it refers to, but keeps its
    // own sizes.
    const BaseLabel* alike = label->getChildren().empty() ? drawing.findUsed(*label) : nullptr;
    if (alike) pattern.shapes = alike;
    const float left = lengthOf("x", bounds.width()), top = lengthOf("y", bounds.height());
    const Rect area = back.mapRect(bounds);
    constexpr float most = 5000;
    // An area from 0 to 25 with tiles 10 wide from 0 gives 0 and 3, so copies at 0, 10 and 20.
    const float firstX = std::floor((area.left - left) / width),
                lastX = std::ceil((area.right - left) / width);
    const float firstY = std::floor((area.top - top) / height),
                lastY = std::ceil((area.bottom - top) / height);
    // Checked before any place is stored; the negated comparison also refuses NaN.
    if (!((lastX - firstX) * (lastY - firstY) < most)) return {};
    // The shapes of a pattern for all sizes begin at each copy's corner.
    const Point start = isInDrawing ? Point{} : Point{left, top};
    for (float y = firstY; y < lastY; ++y)
        for (float x = firstX; x < lastX; ++x)
            pattern.places.push_back({start.x + x * width, start.y + y * height});
    return pattern;
}

}
