/*
 * Reads the values of CSS transforms and animations from their text. A transform is split into its
 * functions; for each the name is looked up in transformNames and the arguments are counted before
 * readArguments stores them. Nothing here reports an error: a function that can't be read is left
 * out, and other values fall back on a default.
 */
#include "engine/css/CSSKeywords.h"
#include "engine/css/CSSParsing.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// A count beyond the text's length gives an empty text, where a plain subtraction would wrap.
std::string_view withoutLast(std::string_view text, size_t count) {
    return text.substr(0, text.size() - std::min(count, text.size()));
}

// An angle ends with its unit, written "deg".
float parseAngle(std::string_view text) { return cssNumber(text.size() < 3 ? text : withoutLast(text, 3)); }

// The most arguments allowed is also what readArguments relies on when it stores them, so the
// table and its cases must be changed together.
struct TransformName {
    std::string_view name;
    CSSTransformFunction::Kind kind;
    size_t mostArguments;
};

// The depth of translate3d is accepted, but readArguments uses only the first two arguments.
constexpr TransformName transformNames[] = {
    {"translate", CSSTransformFunction::Translate, 2},   {"translateX", CSSTransformFunction::TranslateX, 1},
    {"translateY", CSSTransformFunction::TranslateY, 1}, {"scale", CSSTransformFunction::Scale, 2},
    {"scaleX", CSSTransformFunction::ScaleX, 1},         {"scaleY", CSSTransformFunction::ScaleY, 1},
    {"rotate", CSSTransformFunction::Rotate, 1},         {"skew", CSSTransformFunction::Skew, 2},
    {"skewX", CSSTransformFunction::SkewX, 1},           {"skewY", CSSTransformFunction::SkewY, 1},
    {"matrix", CSSTransformFunction::Matrix, 6},         {"translate3d", CSSTransformFunction::Translate, 3},
};

// Needs at least one argument, which readTransformFunction has made sure of.
void readArguments(CSSTransformFunction& function, const std::vector<std::string_view>& arguments) {
    const std::string_view first = arguments.front();
    const bool hasSecond = arguments.size() > 1;
    switch (function.kind) {
    case CSSTransformFunction::Translate:
        function.translateX = parseCSSLength(first);
        if (hasSecond) function.translateY = parseCSSLength(arguments[1]);
        break;
    case CSSTransformFunction::TranslateX:
        function.translateX = parseCSSLength(first);
        break;
    case CSSTransformFunction::TranslateY:
        function.translateY = parseCSSLength(first);
        break;
    case CSSTransformFunction::Scale:
        function.scaleX = cssNumber(first);
        // A single number scales both directions: "scale(2)" is 2 by 2, whereas "translate" with
        // one length leaves translateY as it was.
        function.scaleY = hasSecond ? cssNumber(arguments[1]) : function.scaleX;
        break;
    case CSSTransformFunction::ScaleX:
        function.scaleX = cssNumber(first);
        break;
    case CSSTransformFunction::ScaleY:
        function.scaleY = cssNumber(first);
        break;
    case CSSTransformFunction::Rotate:
        // parseAngle cuts the last three characters, so "45deg" gives 45; a shorter text such as
        // "0" is read whole.
        function.rotate = parseAngle(first);
        break;
    case CSSTransformFunction::Skew:
        function.skewX = parseAngle(first);
        if (hasSecond) function.skewY = parseAngle(arguments[1]);
        break;
    case CSSTransformFunction::SkewX:
        function.skewX = parseAngle(first);
        break;
    case CSSTransformFunction::SkewY:
        function.skewY = parseAngle(first);
        break;
    case CSSTransformFunction::Matrix:
        // Writes as many numbers as there are arguments. Only the check for exactly six beforehand
        // keeps it inside the matrix.
        std::transform(arguments.begin(), arguments.end(), function.matrix.begin(), cssNumber);
        break;
    }
}

// False for what is no transform function.
bool readTransformFunction(std::string_view text, CSSTransformFunction& function) {
    const size_t open = text.find('(');
    if (open == text.npos || !text.ends_with(')')) return false;
    const std::string_view name = trimWhiteSpace(text.substr(0, open));
    // Takes what lies between the first bracket and the last character: in "scale(2, 3)" the
    // bracket is at 5, so 11 - 5 - 2 = 4 characters from 6 on give "2, 3".
    const auto arguments = splitCSSValue(text.substr(open + 1, text.size() - open - 2), ',', true);
    if (arguments.empty()) return false;

    const auto known = std::find_if(std::begin(transformNames), std::end(transformNames),
                                    [&](const TransformName& candidate) { return candidate.name == name; });
    if (known == std::end(transformNames)) return false;
    const size_t fewest = known->kind == CSSTransformFunction::Matrix ? known->mostArguments : 1;
    if (arguments.size() < fewest || arguments.size() > known->mostArguments) return false;
    function.kind = known->kind;
    readArguments(function, arguments);
    return true;
}

}

std::vector<CSSTransformFunction> parseCSSTransform(std::string_view value) {
    std::vector<CSSTransformFunction> functions;
    for (std::string_view part : splitCSSValue(value, ' ', true)) {
        CSSTransformFunction function;
        // An unknown function is dropped and the others keep their order, in which transforms are
        // applied.
        if (readTransformFunction(part, function)) functions.push_back(function);
    }
    return functions;
}

CSSTransformOrigin parseCSSTransformOrigin(std::string_view value) {
    CSSTransformOrigin origin;
    bool xGiven = false;
    for (std::string_view part : splitString(value, " ")) {
        part = stripLineBreaks(part);
        if (part == "top" || part == "bottom") {
            origin.y = {CSSLength::Percent, part == "top" ? 0.0f : 100.0f};
            // xGiven stays false here, so in "top 20px" the length still goes to x. In "10px 20%"
            // the first goes to x and the second to y.
            continue;
        }
        if (part == "left" || part == "right")
            origin.x = {CSSLength::Percent, part == "left" ? 0.0f : 100.0f};
        else
            (xGiven ? origin.y : origin.x) =
                part == "center" ? CSSLength{CSSLength::Percent, 50} : parseCSSLength(part);
        xGiven = true;
    }
    return origin;
}

int32_t parseCSSTime(std::string_view text) {
    constexpr float longest = 1e9f;
    // Without "ms" the number is in seconds: "0.3s" and "300ms" both give 300.
    const float perUnit = containsIgnoreCase(text, "ms") ? 1 : 1000;
    // Clamped before the cast, since a float outside the range of int32_t has no defined result.
    return int32_t(std::clamp(std::round(cssNumber(text) * perUnit), -longest, longest));
}

CSSTimingFunction parseCSSTimingFunction(std::string_view value) {
    CSSTimingFunction timing;
    timing.code = cssKeyword(value,
                             {{"linear", TimingFunction::Linear},
                              {"ease-in", TimingFunction::EaseIn},
                              {"ease-out", TimingFunction::EaseOut},
                              {"ease-in-out", TimingFunction::EaseInOut}},
                             TimingFunction::Ease);
    constexpr std::string_view bezier = "cubic-bezier";
    if (value.find(bezier) == value.npos) return timing;

    timing.code = TimingFunction::CubicBezier;
    const size_t open = value.find("cubic-bezier(");
    const size_t close = value.find(')');
    // When the brackets are missing or in the wrong order, the code remains CubicBezier with the
    // points it began with.
    if (open == value.npos || close == value.npos || close < open) return timing;
    // Passes over the name and its bracket, 12 + 1 characters.
    const size_t start = open + bezier.size() + 1;
    const auto parts = splitString(value.substr(start, close - start), ",");
    // Surplus numbers are ignored, and missing ones leave their points as they were.
    for (size_t i = 0; i < std::min(parts.size(), timing.bezierPoints.size()); ++i)
        timing.bezierPoints[i] = std::clamp(cssNumber(parts[i]), 0.0f, 1.0f);
    return timing;
}

float parseKeyframeOffset(std::string_view selector) {
    if (selector == "to") return 1;
    // "25%" gives 0.25; "from", like other selectors without a percent sign, gives 0.
    return selector.find('%') == selector.npos ? 0 : cssNumber(selector) / 100;
}

}
