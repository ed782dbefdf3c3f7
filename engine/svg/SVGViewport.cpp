/*
 * Reads the part of a drawing that is to be shown, and works out the scale and shift that bring it
 * to its place.
 */
#include "engine/svg/SVGViewport.h"

#include "engine/model/BaseLabel.h"
#include "engine/svg/SVGNumbers.h"

#include <algorithm>

namespace engine {

std::optional<Rect> readViewBox(const BaseLabel& tag) {
    const std::string* text = tag.getAttributes()->find("viewBox");
    const std::vector<float> numbers = text ? readSVGNumbers(*text) : std::vector<float>();
    // Exactly four numbers count, and an empty size is refused, so callers can divide by it.
    if (numbers.size() != 4 || numbers[2] <= 0 || numbers[3] <= 0) return {};
    return Rect{numbers[0], numbers[1], numbers[0] + numbers[2], numbers[1] + numbers[3]};
}

TransformMatrix fitViewBox(const Rect& viewBox, const Rect& place, const BaseLabel& tag) {
    if (viewBox.width() <= 0 || viewBox.height() <= 0) return {0, 0, 0, 0, 0, 0};
    const std::string* text = tag.getAttributes()->find("preserveAspectRatio");
    const auto says = [&](std::string_view word) { return text && text->find(word) != text->npos; };
    float scaleX = place.width() / viewBox.width(), scaleY = place.height() / viewBox.height();
    // The smaller scale shows everything, the larger one fills the place. A viewBox of 100 by 50
    // in a place of 200 by 200 gives 2 and 4: normally 2 is taken, with "slice" 4.
    if (!says("none")) scaleX = scaleY = says("slice") ? std::max(scaleX, scaleY) : std::min(scaleX, scaleY);
    const float shareX = says("xMin") ? 0 : says("xMax") ? 1 : 0.5f;
    const float shareY = says("YMin") ? 0 : says("YMax") ? 1 : 0.5f;
    // The share divides the room left over: at scale 2 that example leaves 100 below, and 0.5
    // moves the drawing down by 50.
    return {scaleX,
            0,
            0,
            scaleY,
            place.left - viewBox.left * scaleX + shareX * (place.width() - viewBox.width() * scaleX),
            place.top - viewBox.top * scaleY + shareY * (place.height() - viewBox.height() * scaleY)};
}

}
