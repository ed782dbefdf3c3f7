/*
 * Turns a gradient's definition into colour stops, two points and a plane for one shape.
 * readSVGGradient gathers the label with the id and those it refers to, then takes each coordinate
 * from the nearest label that has it. The stops come as a whole from the first label that has any.
 * Unless the gradient is given in the drawing's units, its points lie in a unit square, which the
 * plane finally stretches over the shape's bounds.
 */
#include "engine/svg/SVGGradient.h"

#include "engine/css/CSSParsing.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/svg/SVGPattern.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

#include <algorithm>

namespace engine {

namespace {

// As its own declarations say, or its attribute.
std::string_view valueOf(const BaseLabel& stop, std::string_view name) {
    // A declaration in "style" wins over the attribute of the same name. The view returned points
    // into the label's attributes and holds only as long as they do.
    if (const std::string* style = stop.getAttributes()->find("style"))
        for (const std::string_view part : splitString(*style, ";")) {
            const size_t colon = part.find(':');
            if (colon != part.npos && trimWhiteSpace(part.substr(0, colon)) == name)
                return trimWhiteSpace(part.substr(colon + 1));
        }
    const std::string* text = stop.getAttributes()->find(name);
    return text ? std::string_view(*text) : std::string_view();
}

float numberOf(std::string_view text, float whole, float otherwise) {
    if (text.empty()) return otherwise;
    // With a whole of 200, "50%" gives 50 * 200 / 100 = 100.
    return stringToFloat(text) * (text.ends_with('%') ? whole / 100 : 1);
}

std::vector<SVGGradient::Stop> readStops(const BaseLabel& gradient) {
    std::vector<SVGGradient::Stop> stops;
    float last = 0;
    for (const BaseLabel* child : gradient.getChildren()) {
        if (!isDrawnGroup(*child)) continue;
        // Places can't go back: an offset of 0.5 followed by one of 0.3 gives 0.5 twice.
        last = std::clamp(numberOf(valueOf(*child, "offset"), 1, 0), last, 1.0f);
        const int32_t colour = parseCSSColor(valueOf(*child, "stop-color"));
        stops.push_back(
            {last, colour == -1 ? 0 : colour & 0xFFFFFF, numberOf(valueOf(*child, "stop-opacity"), 1, 1)});
    }
    // Keeps the promise of at least two stops; a lone one becomes a flat colour.
    if (stops.size() == 1) stops.push_back(stops.front());
    return stops;
}

}

std::optional<SVGGradient> readSVGGradient(const CSVGLabel& drawing, std::string_view id,
                                           const Rect& bounds) {
    // What one doesn't say, another may say to which it refers.
    constexpr size_t longest = 8;
    std::vector<const BaseLabel*> alike;
    // The limit also ends a chain of labels that refer to each other in a circle.
    for (const BaseLabel* next = drawing.findById(id); next && alike.size() < longest;
         next = drawing.findUsed(*next))
        alike.push_back(next);
    const auto textOf = [&](std::string_view name) {
        for (const BaseLabel* label : alike)
            if (const std::string* text = label->getAttributes()->find(name)) return std::string_view(*text);
        return std::string_view();
    };

    if (alike.empty() || alike.front()->getAttributes()->find(SVGPatternMark)) return {};
    SVGGradient gradient;
    for (const BaseLabel* label : alike)
        if (gradient.stops.empty()) gradient.stops = readStops(*label);
    if (gradient.stops.empty()) return {};

    const bool isInDrawing = textOf("gradientUnits") == "userSpaceOnUse";
    const Rect unit{0, 0, 1, 1};
    const Rect room = isInDrawing ? drawing.getShownPart() : unit;
    const auto across = [&](std::string_view name, float share) {
        return numberOf(textOf(name), room.width(), share * room.width());
    };
    const auto down = [&](std::string_view name, float share) {
        return numberOf(textOf(name), room.height(), share * room.height());
    };
    gradient.isRound = alike.front()->getAttributes()->find(SVGGradient::RoundMark) != nullptr;
    if (gradient.isRound) {
        gradient.start = {across("cx", 0.5f), down("cy", 0.5f)};
        // The radius is kept as the distance between the points: the end lies to the right of the
        // centre.
        gradient.end = {gradient.start.x + across("r", 0.5f), gradient.start.y};
    } else {
        gradient.start = {across("x1", 0), down("y1", 0)};
        gradient.end = {across("x2", 1), down("y2", 0)};
    }

    for (const BaseLabel* label : alike)
        if (label->getAttributes()->find("gradientTransform")) {
            gradient.plane = getDrawnTransform(*label, "gradientTransform").value_or(TransformMatrix());
            break;
        }
    if (isInDrawing) return gradient;
    // A shape without width or height leaves nothing to stretch the unit square over.
    if (bounds.width() <= 0 || bounds.height() <= 0) return {};
    // Gradient transform aside, bounds from 10 to 110 across take 0.5 to 0.5 * 100 + 10 = 60.
    TransformMatrix::concat(gradient.plane, {bounds.width(), 0, 0, bounds.height(), bounds.left, bounds.top},
                            gradient.plane);
    return gradient;
}

}
