/*
 * Translates the looks that old attributes ask for into the text of CSS declarations, such as
 * "width:50%;". declarePresentation picks a helper by the kind of tag, and the helpers share those
 * for lengths, floats and colours. A helper that finds nothing to say returns an empty string, so
 * results can be joined without a check. declareDrawnPresentation does the like for parts of
 * drawings, by copying attributes whose names are properties. Nothing is kept between calls, but a
 * heading cell looks at the computed style of its parent, which has to exist by then.
 */
#include "engine/rules/PresentationAttributes.h"

#include "engine/css/CSSParsing.h"
#include "engine/css/CSSStyle.h"
#include "engine/model/TableLabel.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

// A missing label or style counts as not aligned, so a parent whose style isn't computed yet can't
// hold back the centring of a heading cell.
bool isAligned(const BaseLabel* label) {
    const CSSStyle* style = label ? label->getComputedStyle() : nullptr;
    return style && style->isDeclared(CSSPropertyId::TextAlign) && style->textAlign != TextAlign::Unset;
}

// Some old pages leave out the "#" of a colour.
std::string withMark(const std::string& colour) {
    // Exactly six hex digits are asked for: "ff0000" becomes "#ff0000", while "red", "#ff0000" and
    // the short "f00" stay as they are.
    const bool lacksMark =
        colour.size() == 6 && colour.find_first_not_of("0123456789abcdefABCDEF") == colour.npos;
    return (lacksMark ? "#" : "") + colour;
}

// In pixels or in percent, as old tags tell it.
std::string declareLength(const BaseLabel& label, std::string_view name) {
    const std::string* text = label.getAttributes()->find(name);
    // A missing attribute gives 0 and so falls under the same test as a zero or negative length:
    // nothing is declared.
    const int number = text ? leadingInteger(*text) : 0;
    if (number <= 0) return {};
    // The attribute's name serves as the property's name, so callers may pass only names that CSS
    // knows too. A width of "50%" gives "width:50%;" and "120" gives "width:120px;".
    return std::string(name) + ':' + std::to_string(number) + (text->find('%') == text->npos ? "px;" : "%;");
}

// A table or a picture at a side has the text beside it.
std::string declareFloat(const BaseLabel& label) {
    const std::string* align = label.getAttributes()->find("align");
    // Other values, such as "center", declare no float.
    const bool isAtSide = align && (equalsIgnoreCase(*align, "left") || equalsIgnoreCase(*align, "right"));
    return isAtSide ? "float:" + toLowerCase(*align) + ';' : std::string();
}

// The height follows from the width.
std::string declarePicture(const BaseLabel& label) {
    std::string declarations = declareFloat(label);
    const std::string width = declareLength(label, "width");
    // A picture with width 200 and height 100 gets "width:200px;" alone; the height is used where
    // there is no positive width.
    declarations += width.empty() ? declareLength(label, "height") : width;
    // Takes the start of a declaration up to its number, so "border:solid " and a border of 2 make
    // "border:solid 2px;". Zero adds nothing, and a percent sign isn't looked at, unlike in
    // declareLength.
    const auto add = [&](const char* property, const char* attribute) {
        const std::string* text = label.getAttributes()->find(attribute);
        const int pixels = text ? leadingInteger(*text) : 0;
        if (pixels > 0) declarations += property + std::to_string(pixels) + "px;";
    };
    add("margin-left:", "hspace");
    add("margin-right:", "hspace");
    add("margin-top:", "vspace");
    add("margin-bottom:", "vspace");
    add("border:solid ", "border");
    return declarations;
}

// What follows stands below the pictures at one side, or at both.
std::string declareBreak(const BaseLabel& label) {
    const std::string* clear = label.getAttributes()->find("clear");
    if (!clear) return {};
    const std::string sides = toLowerCase(*clear);
    // "all" is the old word for what CSS calls "both"; other words go through in lower case.
    return "clear:" + (sides == "all" ? "both" : sides) + ';';
}

// A thin grey line across the middle, unless it says otherwise.
std::string declareRule(const BaseLabel& label) {
    const TagAttributes& tag = *label.getAttributes();
    const std::string *colour = tag.find("color"), *size = tag.find("size"), *align = tag.find("align");
    // A size of "0" still gives a line of 1 pixel, and 500 is cut to 100.
    const int height = size ? std::clamp(leadingInteger(*size), 1, 100) : 1;
    // Two auto margins centre the line; with align "left" the left one is 0 and the right one
    // takes the room that is left. The last declaration has no semicolon, so whatever is added
    // after it needs one first.
    return declareLength(label, "width") + "height:" + std::to_string(height) +
           "px;background-color:" + (colour ? withMark(*colour) : "#999999") +
           ";margin-left:" + (align && equalsIgnoreCase(*align, "left") ? "0" : "auto") +
           ";margin-right:" + (align && equalsIgnoreCase(*align, "right") ? "0" : "auto");
}

// Sizes go from 1 to 7, or so many steps from 3.
std::string declareFont(const BaseLabel& label) {
    // Looked up by size minus one, so there must be as many entries as the largest size.
    static constexpr const char* sizes[] = {"x-small", "small",    "medium", "large",
                                            "x-large", "xx-large", "2rem"};
    constexpr int usual = 3, largest = 7;
    std::string declarations;
    if (const std::string* text = label.getAttributes()->find("size")) {
        const bool isStep = text->starts_with('+') || text->starts_with('-');
        // The plus is cut off before reading, while a minus stays as the sign: "+1" gives 1 + 3 =
        // 4 and so "large", "-2" gives -2 + 3 = 1 and so "x-small".
        const int size = stringToInt(text->starts_with('+') ? text->substr(1) : *text) + (isStep ? usual : 0);
        // "+9" makes 12, which is cut to 7, so the index stays inside the table.
        declarations += std::string("font-size:") + sizes[std::clamp(size, 1, largest) - 1] + ';';
    }
    if (const std::string* colour = label.getAttributes()->find("color"))
        declarations += "color:" + withMark(*colour) + ';';
    if (const std::string* family = label.getAttributes()->find("face"))
        declarations += "font-family:" + *family + ';';
    return declarations;
}

// The paper is the reader's own, except where light letters need a dark one.
std::string declareColours(const BaseLabel& label) {
    const std::string* colour = label.getAttributes()->find("bgcolor");
    const bool isPage = label.getKind() == TagKind::Body;
    // A page with a light background declares nothing, not even its text colour; with a dark one
    // both are kept, so that letters and paper still go together. Tags other than the body keep
    // light backgrounds too.
    if (!colour || (isPage && isLightColor(parseCSSColor(withMark(*colour))))) return {};
    const std::string* letters = isPage ? label.getAttributes()->find("text") : nullptr;
    return "background-color:" + withMark(*colour) + ';' +
           (letters ? "color:" + withMark(*letters) + ';' : std::string());
}

// Text alignment is inherited, so the centring around a table would reach into its cells;
// "initial" stops it at the table.
std::string declareTable(const BaseLabel& label) {
    return declareFloat(label) + (isCentredByTag(label) ? "text-align:initial;" : "") + declareColours(label);
}

// Of a list or one of its items: their letters mean what they are.
std::string declareMarker(const BaseLabel& label) {
    static constexpr std::pair<std::string_view, const char*> numbers[] = {{"1", "decimal"},
                                                                           {"a", "lower-alpha"},
                                                                           {"A", "upper-alpha"},
                                                                           {"i", "lower-roman"},
                                                                           {"I", "upper-roman"}};
    const std::string* type = label.getAttributes()->find("type");
    if (!type) return {};
    // Case matters here, since "a" and "A" ask for different numbering. The words below are
    // compared in lower case, so "Disc" is known as well.
    for (const auto& [name, style] : numbers)
        if (*type == name) return std::string("list-style-type:") + style + ';';
    const std::string word = toLowerCase(*type);
    const bool isKnown = word == "none" || word == "disc" || word == "circle" || word == "square";
    return isKnown ? "list-style-type:" + word + ';' : std::string();
}

std::string declareBlock(const BaseLabel& label) {
    std::string declarations;
    const std::string* align = label.getAttributes()->find("align");
    // A value that the CSS parser doesn't know declares nothing, yet the attribute still counts as
    // present below, so a heading cell with such a value isn't centred either.
    if (align && parseCSSTextAlign(*align) != TextAlign::Unset) declarations = "text-align:" + *align + ';';
    // In a row aligned to the right a heading cell inherits that alignment; centring it here would
    // override the row.
    const bool isHead = label.getKind() == TagKind::Th && !isAligned(label.getParent());
    if (!align && (isHead || label.getKind() == TagKind::Center)) declarations = "text-align:center;";
    const TagKind kind = label.getKind();
    if (kind == TagKind::Li || kind == TagKind::Ol || kind == TagKind::Ul)
        declarations += declareMarker(label);
    return declarations + declareColours(label);
}

}

std::string declarePresentation(const BaseLabel& label) {
    // A table's align makes it float and doesn't align its text, so it has a case of its own ahead
    // of the block tags.
    switch (label.getKind()) {
    case TagKind::Br:
        return declareBreak(label);
    case TagKind::Font:
        return declareFont(label);
    case TagKind::Img:
        return declarePicture(label);
    case TagKind::Hr:
        return declareRule(label);
    case TagKind::Table:
        return declareTable(label);
    default:
        return isBlockTag(label.getKind()) ? declareBlock(label) : std::string();
    }
}

std::string declareDrawnPresentation(const BaseLabel& label) {
    // Those that mean the property of the same name.
    // clang-format off
    static constexpr std::string_view names[] = {
        "fill", "fill-opacity", "fill-rule", "stroke", "stroke-opacity", "stroke-width", "stroke-linecap",
        "stroke-linejoin", "stroke-miterlimit", "stroke-dasharray", "stroke-dashoffset", "clip-path",
        "clip-rule", "marker-start", "marker-mid", "marker-end", "opacity", "color", "display", "visibility",
        "text-anchor", "font-weight", "font-style",
    };
    // clang-format on
    std::string declarations;
    // Names outside the list, such as "id" or "d", must not turn into declarations.
    for (const auto& [name, value] : label.getAttributes()->all)
        if (std::ranges::find(names, name) != std::end(names)) declarations += name + ':' + value + ';';
    if (const std::string* size = label.getAttributes()->find("font-size")) {
        // CSS wants a unit where SVG needs none: "12" becomes "font-size:12px;", while "1.5em" is
        // kept.
        const bool isBare = size->find_first_not_of("0123456789. ") == size->npos;
        declarations += "font-size:" + *size + (isBare ? "px;" : ";");
    }
    return declarations;
}

}
