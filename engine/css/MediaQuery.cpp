/*
 * Holds media queries against a page measured in units of its type size. mediaPageOf makes that
 * page, and isMediaMet splits a query list at its commas, where one match is enough. Each query is
 * then judged part by part, with an empty answer from isConditionMet standing for an unknown
 * condition.
 */
#include "engine/css/MediaQuery.h"

#include "engine/css/CSSParsing.h"
#include "engine/css/PageStyle.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <optional>

namespace engine {

namespace {

constexpr float pixelsPerEm = 16;

// "min-width: 30em"; nothing for what the engine doesn't know.
std::optional<bool> isConditionMet(std::string_view condition, const MediaPage& page) {
    // Without a colon the whole condition is the name and the value is empty, as in "(color)".
    const size_t colon = std::min(condition.find(':'), condition.size());
    std::string_view name = trimWhiteSpace(condition.substr(0, colon));
    const std::string_view value = trimWhiteSpace(condition.substr(std::min(colon + 1, condition.size())));
    if (name == "orientation") return value == (page.height >= page.width ? "portrait" : "landscape");
    if (name == "prefers-color-scheme") return value == "light";
    if (name == "color") return true;
    if (name == "monochrome") return false;

    const bool isLeast = name.starts_with("min-"), isMost = name.starts_with("max-");
    if (isLeast || isMost) name.remove_prefix(4);
    // Comes after the other prefix is gone, so that "min-device-width" ends up as "width".
    if (name.starts_with("device-")) name.remove_prefix(7);
    const CSSLength wanted = parseCSSLength(value, true);
    if ((name != "width" && name != "height") || wanted.unit != CSSLength::Em) return {};
    // On a page 360 wide, "min-width: 30em" asks for 480; the difference of -120 fails it.
    const float difference = (name == "width" ? page.width : page.height) - wanted.value * pixelsPerEm;
    return isLeast ? difference >= 0 : isMost ? difference <= 0 : difference == 0;
}

// "not print", "only screen and (max-width: 600px)".
bool isQueryMet(std::string_view query, const MediaPage& page) {
    bool isNegated = false, isMet = true;
    for (const std::string_view part : splitCSSValue(query, ' ', true)) {
        if (part == "not") isNegated = true;
        if (part == "not" || part == "only" || part == "and") continue;
        std::optional<bool> holds = part == "all" || part == "screen";
        if (part.starts_with('(')) holds = isConditionMet(part.substr(1, part.find(')') - 1), page);
        // Leaves before the negation, so "not" can't turn an unknown condition into a match.
        if (!holds) return false;
        isMet = isMet && *holds;
    }
    return isMet != isNegated;
}

}

MediaPage mediaPageOf(PageStyle& page) {
    const float pixel = page.getDefaultFontSize() / pixelsPerEm;
    // Falls back to the default page rather than divide by zero. Otherwise a type size of 24 makes
    // a pixel 1.5, and a screen 480 wide counts as 320.
    if (pixel <= 0) return {};
    return {static_cast<float>(page.getScreenWidth()) / pixel,
            static_cast<float>(page.getScreenHeight()) / pixel};
}

bool isMediaMet(std::string_view mediaQuery, const MediaPage& page) {
    if (trimWhiteSpace(mediaQuery).empty()) return true;
    const std::string query = toLowerCase(mediaQuery);
    const auto queries = splitString(query, ",");
    return std::any_of(queries.begin(), queries.end(),
                       [&](std::string_view one) { return isQueryMet(trimWhiteSpace(one), page); });
}

}
