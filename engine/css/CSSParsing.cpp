/*
 * Turns the texts of single CSS values into lengths, font sizes, colours, keyword codes and file
 * paths. parseCSSLength is the centre for measures: border widths, font sizes and vertical
 * alignment fall back on it, and the parts of a calc() sum go through it again. parseCSSColor
 * picks a reader by how the text begins, and the readers pack their result as 0xAARRGGBB with an
 * alpha of 0 for opaque. Numbers with decimals pass through cssNumber, which keeps them finite.
 * The functions share constants but no changing state, so they can be called in any order; what
 * can't be read mostly becomes zero, an empty result or the caller's default.
 */
#include "engine/css/CSSParsing.h"

#include "engine/css/CSSKeywords.h"
#include "engine/files/EmbeddedFile.h"
#include "engine/text/Characters.h"
#include "engine/text/Numbers.h"
#include "engine/text/Paths.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

namespace engine {

namespace {

// 16 pixels count as one em, whatever the size of the font in use.
constexpr float emPerPixel = 0.0625f;
constexpr float largestNumber = 1e7f;

// A colour's place in 0xAARRGGBB.
constexpr int alphaShift = 24, redShift = 16, greenShift = 8;

// Opaque is stored as 0, so that a plain 0xRRGGBB is already a complete opaque colour. Full
// transparency has to move up to 1 to stay distinct from it. The result is thus between 0 and 254,
// and 128 stays 128.
uint32_t alphaCode(uint32_t alpha) { return alpha == 255 ? 0 : std::max(alpha, 1u); }

// "#rgb", "#rrggbb", and both with an alpha behind them.
int32_t parseHexColor(std::string_view digits) {
    // Up to four digits are the short form, in which each digit counts twice: "f00" becomes
    // 0xFF0000.
    const bool isShort = digits.size() <= 4;
    uint32_t color = 0;
    for (char c : digits) {
        uint32_t digit;
        if (c >= '0' && c <= '9')
            digit = uint32_t(c - '0');
        else if (c >= 'a' && c <= 'f')
            digit = uint32_t(c - 'a' + 10);
        else if (c >= 'A' && c <= 'F')
            digit = uint32_t(c - 'A' + 10);
        else
            return -1;
        for (int i = 0; i < (isShort ? 2 : 1); ++i)
            color = color << 4 | digit;
    }
    // CSS writes the alpha last, but here it belongs on top. "ff000080" is read as 0xFF000080; its
    // last byte 0x80 moves up and the rest moves down, which gives 0x80FF0000. Since alphaCode
    // doesn't return 255, no colour with an alpha can equal the -1 that stands for a bad digit.
    const bool hasAlpha = digits.size() == 4 || digits.size() == 8;
    return int32_t(hasAlpha ? alphaCode(color & 0xFF) << alphaShift | color >> 8 : color);
}

// 0 for what is no length.
float pixelsPerUnit(std::string_view text) {
    // Pixels at 96 to the inch, so "2.54cm" comes to about 96 pixels.
    static constexpr struct {
        std::string_view name;
        float pixels;
    } paperUnits[] = {{"pc", 16}, {"in", 96}, {"cm", 96 / 2.54f}, {"mm", 9.6f / 2.54f}};
    if (containsIgnoreCase(text, "px")) return 1;
    if (containsIgnoreCase(text, "pt")) return 96 / 72.0f;
    if (text.size() < 3) return 0;
    const size_t end = text.size() - 2;
    // These short names also end ordinary words, so a digit or a point has to stand before them.
    // Without this, "thin" would pass for a length in inches.
    const bool isNumber = isAsciiDigit(char32_t(text[end - 1])) || text[end - 1] == '.';
    for (const auto& unit : paperUnits)
        if (isNumber && containsIgnoreCase(text.substr(end), unit.name)) return unit.pixels;
    return 0;
}

// Of the height of small letters, as tools measure the pictures of formulas.
bool isExLength(std::string_view text) {
    // Everything before the unit has to look like a number, so that words ending in "ex" are not
    // taken for lengths. "-0.5ex" passes, "ex" alone does not.
    return text.size() > 2 && equalsIgnoreCase(text.substr(text.size() - 2), "ex") &&
           text.find_first_not_of("+-.0123456789") == text.size() - 2;
}

// "calc(50% - 100px)": a share of something and pixels. 0 for sums of other parts.
CSSLength parseSum(std::string_view text) {
    constexpr size_t longest = 1000; // sums in sums take time by the square of their length
    if (text.size() > longest) return {};
    const size_t open = text.find('('), close = text.rfind(')');
    if (open == text.npos || close == text.npos || close < open) return {};
    // For "calc(50% - 100px)" the parts become 50 percent and -100 pixels. They end as a sum with
    // the unit Percent, the value 50 and -100 in pixels. Operators are recognised only when blanks
    // stand around them, as the text is split at blanks; inner parentheses stay whole and are read
    // by parseCSSLength.
    std::vector<CSSLength> parts;
    char sign = '+';
    for (const std::string_view part : splitCSSValue(text.substr(open + 1, close - open - 1), ' ', true)) {
        if (part.size() == 1 && std::string_view("+-*/").find(part[0]) != std::string_view::npos) {
            sign = part[0];
        } else if (sign == '*' || sign == '/') {
            // What follows "*" or "/" is a bare factor for the part before it: "100% / 4" turns
            // 100 into 25. A factor of 0, which is also what unreadable text gives, ends the sum
            // and keeps the division below from dividing by zero.
            const float factor = cssNumber(part);
            if (parts.empty() || factor == 0) return {};
            parts.back().value *= sign == '*' ? factor : 1 / factor;
        } else {
            parts.push_back(parseCSSLength(part));
            if (sign == '-') parts.back().value *= -1;
        }
    }
    CSSLength sum{CSSLength::Px, 0};
    for (const CSSLength& part : parts) {
        // Parts of zero don't settle the unit, so "0em + 50%" is still a percentage. Two different
        // relative units, such as em and percent, can't be held in one CSSLength and give the
        // empty result.
        const bool isRelative = part.unit != CSSLength::Px && part.value != 0;
        if (isRelative && sum.unit != CSSLength::Px && sum.unit != part.unit) return {};
        if (isRelative) sum.unit = part.unit;
        (isRelative ? sum.value : sum.pixels) += part.value;
    }
    // With no relative part the total has gathered in pixels. A plain Px length carries its number
    // in value, so the two change places.
    if (sum.unit == CSSLength::Px) std::swap(sum.value, sum.pixels);
    return sum;
}

// A unit measured by the page or the root element. Its name has to end the text with something
// before it, and text with a parenthesis is refused, so that a function isn't read as one number.
struct PageUnit {
    std::string_view name;
    CSSLength::Unit unit;
};

// Nothing for other units.
std::optional<CSSLength> parsePageLength(std::string_view text) {
    for (const PageUnit& unit : {PageUnit{"vw", CSSLength::PageWidth}, PageUnit{"vh", CSSLength::PageHeight},
                                 PageUnit{"rem", CSSLength::Rem}, PageUnit{"rlh", CSSLength::RootLine}})
        if (text.size() > unit.name.size() && text.find('(') == text.npos &&
            equalsIgnoreCase(text.substr(text.size() - unit.name.size()), unit.name))
            return CSSLength{unit.unit, cssNumber(text)};
    return std::nullopt;
}

// A percentage is scaled so that 100% is 255, and the fraction is cut off: "50%" gives 127. Values
// out of range are clamped before the conversion, as a negative float must not be turned into an
// unsigned number.
uint32_t colorComponent(std::string_view text) {
    const float scale = text.find('%') == text.npos ? 1 : 2.55f;
    return uint32_t(std::clamp(cssNumber(text) * scale, 0.0f, 255.0f));
}

// Takes "0.5" and "50%" alike, both giving 127. An empty text means opaque.
uint32_t alphaCode(std::string_view text) {
    const float unit = text.ends_with('%') ? 100 : 1;
    const float opacity = text.empty() ? 1 : std::clamp(cssNumber(text) / unit, 0.0f, 1.0f);
    return alphaCode(uint32_t(opacity * 255));
}

// "hsl(120, 100%, 25%)": an angle, then how much colour and how much light.
uint32_t parseHslComponents(std::string_view components) {
    const auto parts = splitCSSValue(components, ',', false);
    if (parts.size() < 3) return 0;
    // The hue is counted in steps of 30 degrees, 12 to the circle. The second fmod brings negative
    // angles into range: -30 becomes 330, which is step 11.
    const float hue = std::fmod(std::fmod(cssNumber(parts[0]), 360.0f) + 360, 360.0f) / 30;
    const float light = std::clamp(cssNumber(parts[2]) / 100, 0.0f, 1.0f);
    const float reach = std::clamp(cssNumber(parts[1]) / 100, 0.0f, 1.0f) * std::min(light, 1 - light);
    // Red, green and blue follow the same curve, read from different starting points. For
    // "hsl(120, 100%, 25%)" hue is 4 and both light and reach are 0.25. Red has place 4 and gets
    // 0.25 - 0.25 = 0, green has place 0 and gets 0.25 + 0.25 = 0.5, blue has place 8 and gets 0.
    // The result is 0x008000.
    const auto component = [&](float start) {
        const float place = std::fmod(start + hue, 12.0f);
        return uint32_t(
            std::lround(255 * (light - reach * std::clamp(std::min(place - 3, 9 - place), -1.0f, 1.0f))));
    };
    return component(0) << redShift | component(8) << greenShift | component(4);
}

// "rgb(1 2 3 / 50%)" is the newer way to write "rgba(1,2,3,50%)".
std::string withCommas(std::string_view text, std::string_view components) {
    std::string parts(components);
    std::ranges::replace(parts, '/', ' ');
    std::string result;
    int count = 0;
    for (std::string_view part : splitCSSValue(parts, ' ', false))
        (result += count++ ? "," : "") += part;
    // Only the first three letters of the name are kept, and the "a" is set by the number of
    // parts. So "rgba(1 2 3)" becomes "rgb(1,2,3)", and a fourth part is later read as the alpha.
    return std::string(text.substr(0, 3)) + (count > 3 ? "a(" : "(") + result + ')';
}

// The text has to start with "rgb" or "hsl", as parseCSSColor ensures; the check for an "a" at
// index 3 relies on it. The form with blanks is rewritten and read again, which happens once at
// most, because the rewritten text has no blanks left between its parts.
int32_t parseColorFunction(std::string_view text, int32_t defaultColor) {
    const size_t open = text.find('(', 1);
    const size_t close = open == text.npos ? open : text.find(')', open);
    if (close == text.npos) return defaultColor;
    std::string_view components = text.substr(open + 1, close - open - 1);
    if (components.find(',') == components.npos && trimWhiteSpace(components).find(' ') != components.npos)
        return parseColorFunction(withCommas(text, components), defaultColor);

    // Stays 0, the code for opaque, when the function has no alpha.
    uint32_t alpha = 0;
    const bool isHsl = startsWithIgnoreCase(text, "hsl");
    if (startsWithIgnoreCase(text.substr(3), "a")) {
        const size_t comma = components.rfind(',');
        if (comma == components.npos) return defaultColor;
        alpha = alphaCode(trimWhiteSpace(components.substr(comma + 1)));
        components = components.substr(0, comma);
    }
    if (isHsl) return int32_t(alpha << alphaShift | parseHslComponents(components));
    const size_t first = components.find(',');
    const size_t last = components.rfind(',');
    if (first == components.npos) return defaultColor;
    const uint32_t red = colorComponent(components.substr(0, first));
    // With two components only, green is taken as 0.
    const uint32_t green = first == last ? 0 : colorComponent(components.substr(first + 1, last - first - 1));
    const uint32_t blue = colorComponent(components.substr(last + 1));
    return int32_t(alpha << alphaShift | red << redShift | green << greenShift | blue);
}

}

float cssNumber(std::string_view text) {
    const float number = stringToFloat(text);
    // Only NaN differs from itself, and it becomes 0. The clamp also catches infinity, so that
    // callers can multiply without leaving the finite range.
    return number == number ? std::clamp(number, -largestNumber, largestNumber) : 0;
}

// The order of the tests matters. Page units go first because "rem" also contains "em". A
// defaultValue other than 0 turns off both calc() and page units; parseCSSFontSize uses this to
// get "2rem" back as 2 em and mark it as relative to the root itself. A number without a unit,
// except "0", gives the default in em.
CSSLength parseCSSLength(std::string_view text, bool pxAsEm, float defaultValue) {
    if (defaultValue == 0 && startsWithIgnoreCase(text, "calc(")) return parseSum(text);
    if (const auto ofPage = parsePageLength(text); ofPage && defaultValue == 0) return *ofPage;
    if (containsIgnoreCase(text, "em")) return {CSSLength::Em, cssNumber(text)};
    if (const float scale = pixelsPerUnit(text)) {
        const float pixels = cssNumber(text) * scale;
        // "24px" becomes 1.5 em.
        if (pxAsEm) return {CSSLength::Em, pixels * emPerPixel};
        return {CSSLength::Px, pixels};
    }
    if (text.find('%') != text.npos) return {CSSLength::Percent, cssNumber(text)};
    // The height of small letters is taken as half an em, so "3ex" gives 1.5 em.
    if (isExLength(text)) return {CSSLength::Em, cssNumber(text) / 2};
    if (containsIgnoreCase(text, "auto")) return {CSSLength::Auto, 0};
    // Tested on its own so that a plain zero stays zero even when the default is another number.
    if (text == "0") return {};
    return {CSSLength::Em, defaultValue};
}

CSSLength parseCSSBorderWidth(std::string_view text) {
    const int32_t pixels = cssKeyword(text, {{"thin", 1}, {"medium", 3}, {"thick", 5}});
    // A result of 0 from the keywords means that none matched, and the text is read as a length.
    return pixels ? CSSLength{CSSLength::Px, float(pixels)} : parseCSSLength(text);
}

// Sizes come out in em, except those measured by the page. The kind tells what the em refers to:
// "24px" is 1.5 and Absolute, "150%" is 1.5 and Length, "1.5rem" is 1.5 and OfRoot. Sizes of zero
// or less give an empty result.
CSSFontSize parseCSSFontSize(std::string_view text) {
    static constexpr struct {
        std::string_view word;
        float value;
        int32_t kind;
    } keywords[] = {
        {"xx-small", 0.512f, CSSFontSize::Absolute}, {"x-small", 0.64f, CSSFontSize::Absolute},
        {"small", 0.8f, CSSFontSize::Absolute},      {"medium", 1, CSSFontSize::Absolute},
        {"large", 1.2f, CSSFontSize::Absolute},      {"x-large", 1.44f, CSSFontSize::Absolute},
        {"xx-large", 1.728f, CSSFontSize::Absolute}, {"larger", 1.2f, CSSFontSize::Relative},
        {"smaller", 0.8f, CSSFontSize::Relative},
    };
    for (const auto& keyword : keywords)
        if (equalsIgnoreCase(text, keyword.word)) return {CSSLength::Em, keyword.value, keyword.kind};

    const std::optional<CSSLength> ofPage = parsePageLength(text);
    const bool isOfPage =
        ofPage && (ofPage->unit == CSSLength::PageWidth || ofPage->unit == CSSLength::PageHeight);
    if (isOfPage && ofPage->value > 0) return {ofPage->unit, ofPage->value, CSSFontSize::Absolute};
    const CSSLength length = parseCSSLength(text, false, 1);
    if (length.value <= 0) return {};
    if (length.unit == CSSLength::Percent) return {CSSLength::Em, length.value / 100, CSSFontSize::Length};
    if (length.unit == CSSLength::Px)
        return {CSSLength::Em, length.value * emPerPixel, CSSFontSize::Absolute};
    const bool isOfRoot = containsIgnoreCase(text, "rem");
    return {CSSLength::Em, length.value, isOfRoot ? CSSFontSize::OfRoot : CSSFontSize::Length};
}

// "bolder" and "lighter" give fixed weights, without regard to the weight of the parent.
int32_t parseCSSFontWeight(std::string_view text) {
    return cssKeyword(text,
                      {{"bold", 700},
                       {"bolder", 900},
                       {"lighter", 300},
                       {"100", 100},
                       {"200", 200},
                       {"300", 300},
                       {"400", 400},
                       {"500", 500},
                       {"600", 600},
                       {"700", 700},
                       {"800", 800},
                       {"900", 900}},
                      400);
}

// "end" is the right side here, whatever the direction of the text.
int32_t parseCSSTextAlign(std::string_view text) {
    return cssKeywordIn(text, {{"center", TextAlign::Center},
                               {"right", TextAlign::Right},
                               {"left", TextAlign::Left},
                               {"justify", TextAlign::Justify},
                               {"end", TextAlign::Right}});
}

int32_t parseCSSVerticalAlign(std::string_view text) {
    const int32_t keyword = cssKeywordIn(text, {{"super", VerticalAlign::Super},
                                                {"sub", VerticalAlign::Sub},
                                                {"middle", VerticalAlign::Middle},
                                                {"top", VerticalAlign::Top},
                                                {"bottom", VerticalAlign::Bottom}});
    // ByLength only says that there is a shift other than zero; its amount has to be read from the
    // text separately.
    return keyword == 0 && parseCSSLength(text).value != 0 ? VerticalAlign::ByLength : keyword;
}

int32_t parseTextDecoration(std::string_view text) {
    const int32_t line = cssKeywordIn(text, {{"overline", TextDecoration::Overline},
                                             {"line-through", TextDecoration::LineThrough},
                                             {"underline", TextDecoration::Underline},
                                             {"blink", TextDecoration::Blink}});
    // "wavy" counts only together with an underline; other lines keep their plain form.
    const bool isWavy = line == TextDecoration::Underline && containsIgnoreCase(text, "wavy");
    return isWavy ? TextDecoration::WavyUnderline : line;
}

int32_t parseEmphasisMark(std::string_view text) {
    // A quoted mark is given by its first character, returned as a code point like the shapes
    // below.
    if (const size_t quote = text.find_first_of("'\""); quote != text.npos && quote + 1 < text.size()) {
        size_t position = quote + 1;
        return static_cast<int32_t>(decodeUtf8Char(text, position));
    }
    // "open" changes the shape named beside it: "open dot" gives U'◦' and "dot" gives U'•'. Alone
    // it stands for an open circle.
    const bool isOpen = containsIgnoreCase(text, "open");
    const auto shape = [=](char32_t filled, char32_t open) {
        return static_cast<int32_t>(isOpen ? open : filled);
    };
    return cssKeywordIn(text, {{"sesame", shape(U'﹅', U'﹆')},
                               {"triangle", shape(U'▲', U'△')},
                               {"double-circle", shape(U'◉', U'◎')},
                               {"circle", shape(U'●', U'○')},
                               {"dot", shape(U'•', U'◦')},
                               {"filled", U'●'},
                               {"open", U'○'}});
}

// The four styles with a relief are reduced to a solid line.
int32_t parseCSSBorderStyle(std::string_view text) {
    return cssKeywordIn(text, {{"dotted", BorderStyle::Dotted},
                               {"dashed", BorderStyle::Dashed},
                               {"solid", BorderStyle::Solid},
                               {"double", BorderStyle::Double},
                               {"groove", BorderStyle::Solid},
                               {"ridge", BorderStyle::Solid},
                               {"inset", BorderStyle::Solid},
                               {"outset", BorderStyle::Solid}});
}

// The id is the place in this list plus one, so "none" is 1 and "decimal" is 5, while 0 means
// unknown. A word put in the middle would shift the ids of those after it.
int32_t cssListStyleTypeId(std::string_view word) {
    static constexpr std::string_view words[] = {"none",
                                                 "disc",
                                                 "circle",
                                                 "square",
                                                 "decimal",
                                                 "decimal-leading-zero",
                                                 "lower-roman",
                                                 "upper-roman",
                                                 "lower-alpha",
                                                 "upper-alpha",
                                                 "lower-greek",
                                                 "lower-latin",
                                                 "upper-latin",
                                                 "hebrew",
                                                 "armenian",
                                                 "georgian",
                                                 "cjk-ideographic",
                                                 "hiragana",
                                                 "katakana",
                                                 "hiragana-iroha",
                                                 "katakana-iroha"};
    // Such as "simp-chinese-informal" and "japanese-informal".
    const std::string name = word.ends_with("-informal") ? "cjk-ideographic" : toLowerCase(word);
    const auto found = std::find(std::begin(words), std::end(words), name);
    return found == std::end(words) ? 0 : int32_t(found - std::begin(words)) + 1;
}

bool isLightColor(int32_t color) {
    // Weighs the components by how bright they look and ignores the alpha. Pure yellow comes to
    // about 226 and is light, pure blue to about 29 and is dark.
    return 0.299 * (color >> 16 & 0xFF) + 0.587 * (color >> 8 & 0xFF) + 0.114 * (color & 0xFF) > 128;
}

// The default is for empty text and for colour functions that can't be read. A bad hex colour
// gives -1 instead, and other words are left to cssNamedColor.
int32_t parseCSSColor(std::string_view text, int32_t defaultColor) {
    if (text.empty()) return defaultColor;
    if (text.front() == '#') return parseHexColor(text.substr(1));
    // White with an alpha of 1, the lowest code, since 0 would make it opaque.
    if (equalsIgnoreCase(text, "transparent")) return 0x01FFFFFF;
    if (startsWithIgnoreCase(text, "rgb") || startsWithIgnoreCase(text, "hsl"))
        return parseColorFunction(text, defaultColor);
    return cssNamedColor(text);
}

// The parts are views into value, so its text has to outlive them. With keepParentheses a
// separator inside parentheses doesn't split: "calc(1px + 2px) 3px" gives two parts at blanks, not
// four.
std::vector<std::string_view> splitCSSValue(std::string_view value, char separator, bool keepParentheses) {
    std::vector<std::string_view> parts;
    size_t start = 0;
    const auto addPart = [&](size_t end) {
        const std::string_view part = trimWhiteSpace(value.substr(start, end - start));
        if (!part.empty()) parts.push_back(part);
        start = end + 1;
    };
    for (size_t i = 0, open = 0; i < value.size(); ++i) {
        if (value[i] == separator && open == 0) {
            if (i > start) addPart(i);
        } else if (value[i] == '(' && keepParentheses) {
            // The depth is counted, so that nested functions stay whole up to their last
            // parenthesis. A closing one too many is ignored.
            ++open;
        } else if (value[i] == ')' && open > 0) {
            --open;
        }
    }
    if (start < value.size()) addPart(value.size());
    return parts;
}

std::string resolveCSSUrl(std::string_view value, const std::string& basePath) {
    constexpr std::string_view opening = "url(";
    const size_t open = value.find(opening);
    // When there is no "url(", the search starts at the end of the text and finds nothing, which
    // leads to the empty result.
    const size_t close = value.find(')', std::min(open, value.size()));
    if (close == value.npos) return {};
    std::string_view target = value.substr(open + opening.size(), close - open - opening.size());
    target = trimWhiteSpace(target);
    for (char quote : {'"', '\''})
        target = trimChar(target, quote);
    // Has to come before the cut at "?" and "#", as embedded data is handed on whole.
    if (isEmbeddedFile(target)) return keepEmbeddedFile(target);
    // A linked file is looked up by its path alone: "font.eot?#iefix" becomes "font.eot". Remote
    // addresses keep their query.
    if (!isRemoteUrl(target)) target = target.substr(0, target.find_first_of("?#"));
    if (target.empty()) return {};

    // Keeps the separator at the end: "css/main.css" gives "css/". Without a separator, npos + 1
    // wraps to 0 and the folder is empty.
    const std::string folder = basePath.substr(0, basePath.find_last_of("/\\:") + 1);
    return findLinkedFile(folder, target, true);
}

}
