/*
 * Reads the text of a CSS gradient into an angle, clockwise from up, and a list of coloured stops
 * at places from 0 to 1. parseCSSGradient splits what stands between the brackets at its commas;
 * until a stop is found a part may be the direction, and the rest are stops. placeStops then fills
 * in the missing places. A result without stops means that there was no gradient to read.
 */
#include "engine/css/CSSKeywords.h"
#include "engine/css/CSSParsing.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

#include <algorithm>

namespace engine {

namespace {

constexpr float unplaced = -1;

// "to right", "45deg"; old names of browsers tell where the colours begin instead.
bool readDirection(std::string_view text, bool isOldName, float& angle) {
    const bool isTarget = text.starts_with("to ");
    const auto names = [&](std::string_view side) { return text.find(side) != text.npos; };
    const bool isSide = names("top") || names("bottom") || names("left") || names("right");
    if (isSide) {
        constexpr float up = 0, right = 90, down = 180, left = 270;
        const bool isRising = names("top"), isFlat = !isRising && !names("bottom");
        if (names("right"))
            angle = isFlat ? right : isRising ? (up + right) / 2 : (right + down) / 2;
        else if (names("left"))
            angle = isFlat ? left : isRising ? left + 45 : (down + left) / 2;
        else
            angle = isRising ? up : down;
        // The old form names the side where the colours begin, so the angle is turned around:
        // "top" becomes 180, downwards. "left" gives 450, so the angle may go beyond a full turn.
        if (!isTarget) angle += 180;
        return true;
    }
    // A bracket marks a colour such as "hsl(120deg, 50%, 50%)", which is a stop and no direction.
    if (text.find("deg") == text.npos || text.find('(') != text.npos) return false;
    angle = stringToFloat(text);
    if (isOldName) angle = 90 - angle; // which counted from the right, against the clock
    return true;
}

// A colour and, perhaps, its place.
bool readStop(std::string_view text, CSSGradient::Stop& stop) {
    stop.place = unplaced;
    bool hasColor = false;
    for (const std::string_view part : splitCSSValue(text, ' ', true)) {
        const int32_t color = parseCSSColor(part);
        if (color != -1) {
            stop.color = color;
            hasColor = true;
        } else if (part.ends_with('%')) {
            stop.place = std::clamp(stringToFloat(part) / 100, 0.0f, 1.0f);
        }
    }
    return hasColor;
}

// Those without a place stand evenly between their neighbours, and none before the one that it follows.
void placeStops(std::vector<CSSGradient::Stop>& stops) {
    if (stops.front().place == unplaced) stops.front().place = 0;
    if (stops.back().place == unplaced) stops.back().place = 1;
    for (size_t i = 1; i < stops.size(); ++i) {
        size_t next = i;
        // Ends at the last stop if not before, as that one has been given a place above.
        while (stops[next].place == unplaced)
            ++next;
        const float before = stops[i - 1].place;
        const float room = std::max(stops[next].place - before, 0.0f);
        // Two unplaced stops between 0 and 1 come to 1/3 and then, from there, 1/3 + (2/3) / 2 =
        // 2/3. One with a place divides by 1 and keeps it, or moves up to the stop before it.
        stops[i].place = before + room / static_cast<float>(next - i + 1);
    }
}

}

bool isCSSGradient(std::string_view value) {
    return !value.starts_with("url(") && value.find("gradient(") != value.npos;
}

CSSGradient parseCSSGradient(std::string_view value) {
    constexpr size_t mostStops = 100;
    CSSGradient gradient;
    if (!isCSSGradient(value)) return gradient;
    const size_t open = value.find('('), close = std::min(value.rfind(')'), value.size());
    const std::string_view name = value.substr(0, open);
    for (const std::string_view part : splitCSSValue(value.substr(open + 1, close - open - 1), ',', true)) {
        CSSGradient::Stop stop;
        if (gradient.stops.empty() && readDirection(part, name.starts_with('-'), gradient.angle)) continue;
        if (gradient.stops.size() < mostStops && readStop(part, stop)) gradient.stops.push_back(stop);
    }
    if (gradient.stops.empty()) return gradient;
    const bool isRound = name.find("radial") != name.npos || name.find("conic") != name.npos;
    if (isRound || gradient.stops.size() == 1) gradient.stops.assign(2, gradient.stops.front());
    placeStops(gradient.stops);
    return gradient;
}

}
