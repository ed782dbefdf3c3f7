/*
 * Turns the text of one CSS declaration into typed values and adds them to a CSSDeclarationMap.
 * parseDeclaration is the way in: it picks a case by the property's id, out of a table that the
 * macros unfold, and either stores a parsed value or runs a shorthand. The shorthands split their
 * text and sort the parts by what they look like, then add values themselves or go back through
 * parseDeclaration for the single properties. The map keeps what it has, so an earlier add wins
 * over a later one and defaults come last.
 */
#include "engine/css/CSSKeywords.h"
#include "engine/css/CSSParsing.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <array>
#include <optional>

namespace engine {

namespace {

using Id = CSSPropertyId;
using Parts = std::vector<std::string_view>;

constexpr std::array blockMarginIds{Id::MarginBlockStart, Id::MarginBlockEnd};
constexpr std::array inlineMarginIds{Id::MarginInlineStart, Id::MarginInlineEnd};

// One part for both, or one for each.
void addBothEnds(CSSDeclarationMap& target, const std::array<Id, 2>& ids, std::string_view text,
                 const std::string& basePath) {
    const Parts parts = splitCSSValue(text, ' ', true);
    if (parts.empty()) return;
    parseDeclaration(target, ids[0], parts.front(), basePath);
    // A single part is front and back at once, so "1em" goes to both ends, while "1em 2em" gives
    // 1em to the start and 2em to the end.
    parseDeclaration(target, ids[1], parts.back(), basePath);
}

// Spreads one to four parts over the sides.
void addSides(CSSDeclarationMap& target, const SideIds& ids, std::string_view text,
              const std::string& basePath) {
    const Parts parts = splitCSSValue(text, ' ', true);
    if (parts.empty()) return;
    for (size_t side = 0; side < ids.size(); ++side) {
        size_t part = side;
        // A side without a part of its own takes that of the side across from it. With "1em 2em
        // 3em" side 3 takes part 1, 2em; with "1em 2em" side 2 takes part 0 and side 3 part 1; a
        // lone part serves all four. The ids must therefore run top, right, bottom, left.
        if (part >= parts.size()) part = part == 3 && parts.size() > 1 ? 1 : 0;
        parseDeclaration(target, ids[side], parts[part], basePath);
    }
}

// Another word beside the lengths of a value may be a colour that only its maker's system knows, such as
// "windowtext". The text's takes its place.
bool isLength(std::string_view part) {
    return std::string_view("+-.0123456789").find(part.front()) != std::string_view::npos;
}

void addBorder(CSSDeclarationMap& target, std::string_view value, size_t firstSide, size_t lastSide) {
    int32_t style = 0, color = -1; // the text's
    // Filled by the first part that begins like a number or that parseCSSBorderWidth gives more
    // than 0. So "0" is a width, a word that comes to 0 is not, and a second width changes
    // nothing.
    std::optional<CSSLength> width;
    for (std::string_view part : splitCSSValue(value, ' ', true)) {
        const int32_t partStyle = parseCSSBorderStyle(part);
        const int32_t partColor = partStyle ? -1 : parseCSSColor(part);
        if (partStyle)
            style = partStyle;
        else if (partColor != -1)
            color = partColor;
        else if (const CSSLength length = parseCSSBorderWidth(part);
                 !width && (isLength(part) || length.value > 0))
            width = length;
    }
    // All three values are added whatever the text names, since a shorthand also resets what it
    // leaves out: "solid" alone gives that style, a medium width and the text's colour, and weaker
    // rules can no longer add theirs.
    for (size_t side = firstSide; side <= lastSide; ++side) {
        target.add(borderStyleIds[side], style);
        target.add(borderWidthIds[side], width ? *width : parseCSSBorderWidth("medium"));
        target.add(borderColorIds[side], color);
    }
}

void addTextStroke(CSSDeclarationMap& target, std::string_view value, const std::string& basePath) {
    for (const std::string_view part : splitCSSValue(value, ' ', true))
        parseDeclaration(target, parseCSSColor(part) != -1 ? Id::TextStrokeColor : Id::TextStrokeWidth, part,
                         basePath);
}

std::string_view firstPart(std::string_view value) {
    const Parts parts = splitCSSValue(value, ',', true);
    return parts.empty() ? std::string_view() : parts.front();
}

int32_t parseBackgroundRepeat(std::string_view value, int32_t otherwise) {
    return cssKeyword(firstPart(value),
                      {{"no-repeat", BackgroundRepeat::NoRepeat},
                       {"repeat-x", BackgroundRepeat::RepeatX},
                       {"repeat-y", BackgroundRepeat::RepeatY},
                       {"repeat", BackgroundRepeat::Repeat}},
                      otherwise);
}

// Gives 0 for a word that is none of the five. Callers take 0 as "no keyword", so no keyword may
// have that code.
int32_t positionKeyword(std::string_view text) {
    return cssKeyword(text, {{"center", CSSBackgroundPosition::Center},
                             {"left", CSSBackgroundPosition::Left},
                             {"right", CSSBackgroundPosition::Right},
                             {"top", CSSBackgroundPosition::Top},
                             {"bottom", CSSBackgroundPosition::Bottom}});
}

// Of several layers the first picture shows, as its own layer says, with a colour or a gradient of any other.
Parts mergeLayers(std::string_view value) {
    const Parts layers = splitCSSValue(value, ',', true);
    const auto hasPicture = [](std::string_view layer) { return layer.find("url(") != layer.npos; };
    const auto shown = std::ranges::find_if(layers, hasPicture);
    // Without a picture the first layer counts whole. From "url(a.png) no-repeat, url(b.png) left,
    // red" come "url(a.png)", "no-repeat" and "red": the first layer in full, and of the others
    // their colours and gradients.
    const size_t index = shown == layers.end() ? 0 : static_cast<size_t>(shown - layers.begin());
    Parts parts;
    for (size_t i = 0; i < layers.size(); ++i)
        for (const std::string_view part : splitCSSValue(layers[i], ' ', true))
            if (i == index || isCSSGradient(part) || parseCSSColor(part) != -1) parts.push_back(part);
    return parts;
}

// What isn't named is none again, also where a weaker rule has it.
void addBackground(CSSDeclarationMap& target, std::string_view value, const std::string& basePath) {
    std::string place, size;
    bool isSize = false; // behind a slash
    // Files a word under the place or the size, and returns where the part has a slash, if it has
    // one. A part with a slash isn't filed itself; the caller splits it and hands in both halves.
    // "left top/50% auto" ends as place "left top " and size "50% auto ".
    const auto addPlace = [&](std::string_view part) {
        const size_t slash = part.find('/');
        const bool isKnown = positionKeyword(part) || part == "cover" || part == "contain" ||
                             part == "auto" || part.find_first_of("0123456789") != part.npos;
        if (slash == part.npos && isKnown) (isSize ? size : place).append(part) += ' ';
        return slash;
    };
    for (std::string_view part : mergeLayers(value)) {
        const int32_t color = parseCSSColor(part);
        if (part == "none" || isCSSGradient(part)) target.add(Id::BackgroundGradient, parseCSSGradient(part));
        if (color != -1)
            target.add(Id::BackgroundColor, color);
        else if (isCSSGradient(part))
            continue;
        else if (part == "none" || part.starts_with("url("))
            target.add(Id::BackgroundImage, resolveCSSUrl(part, basePath));
        else if (const int32_t repeat = parseBackgroundRepeat(part, BackgroundRepeat::Unset))
            target.add(Id::BackgroundRepeat, repeat);
        else if (const size_t slash = addPlace(part); slash != part.npos) {
            addPlace(part.substr(0, slash));
            isSize = true;
            addPlace(part.substr(slash + 1));
        }
    }
    if (!place.empty()) parseDeclaration(target, Id::BackgroundPosition, place, basePath);
    if (!size.empty()) parseDeclaration(target, Id::BackgroundSize, trimWhiteSpace(size), basePath);
    // Comes behind the loop, so a colour that the value names has been added already and stays.
    // "url(a.png)" alone makes the colour transparent; a value with neither a picture nor "none"
    // leaves it undeclared unless it names one.
    if (value == "none" || value.find("url(") != value.npos)
        target.add(Id::BackgroundColor, parseCSSColor("transparent"));
    // These take hold where the loop has found no image or gradient, so "red" alone also declares
    // both and a weaker rule can't bring its picture back.
    target.add(Id::BackgroundImage, std::string());
    target.add(Id::BackgroundGradient, CSSGradient());
}

// "italic bold 1.2em/1.5 Georgia, serif". What isn't named is normal again, but for the height of lines.
void addFont(CSSDeclarationMap& target, std::string_view value, const std::string& basePath) {
    if (equalsIgnoreCase(value, "inherit")) { // as sheets say of all tags that begin anew
        for (const Id id :
             {Id::FontSize, Id::LineHeight, Id::FontFamily, Id::FontWeight, Id::FontStyle, Id::FontVariant})
            parseDeclaration(target, id, value, basePath);
        return;
    }
    const Parts parts = splitCSSValue(value, ' ', true);
    const auto isSize = [](std::string_view part) {
        // Digits together with something else make a size, as in "12px" or "1.2em/1.5". A bare
        // "700" has nothing else and is passed over here, to be read as a weight below; sizes in
        // words are left to parseCSSFontSize.
        const bool hasUnit = part.find_first_of("0123456789") != part.npos &&
                             part.find_first_not_of("0123456789") != part.npos;
        return hasUnit || parseCSSFontSize(part).kind != CSSFontSize::Length;
    };
    const auto size = std::ranges::find_if(parts, isSize);
    // A font without a size isn't valid, so the whole declaration is dropped before anything has
    // been added.
    if (size == parts.end()) return;
    const size_t slash = std::min(size->find('/'), size->size());
    parseDeclaration(target, Id::FontSize, size->substr(0, slash), basePath);
    if (slash < size->size()) parseDeclaration(target, Id::LineHeight, size->substr(slash + 1), basePath);
    // The parts are views into value, so the end of the size can be measured from the start of
    // value. All behind it is the family, with its blanks and commas untouched.
    const std::string_view family = value.substr(static_cast<size_t>(size->end() - value.begin()));
    if (!trimWhiteSpace(family).empty()) parseDeclaration(target, Id::FontFamily, family, basePath);

    std::string_view weight = "normal", style = "normal", variant = "normal";
    for (auto part = parts.begin(); part != size; ++part) {
        const bool isStyle = *part == "italic" || *part == "oblique";
        const bool isWeight = part->starts_with("bold") || *part == "lighter" || part->ends_with("00");
        if (isStyle) style = *part;
        if (*part == "small-caps") variant = *part;
        if (isWeight) weight = *part;
    }
    parseDeclaration(target, Id::FontWeight, weight, basePath);
    parseDeclaration(target, Id::FontStyle, style, basePath);
    parseDeclaration(target, Id::FontVariant, variant, basePath);
}

void addListStyle(CSSDeclarationMap& target, std::string_view value, const std::string& basePath) {
    // Values are added here directly and not through parseDeclaration, which would declare the
    // image missing as soon as it met a type: "square url(a.png)" would then lose its picture. A
    // part whose type comes out as Disc adds nothing.
    for (std::string_view part : splitCSSValue(value, ' ', true)) {
        const int32_t position = cssKeyword(part,
                                            {{"inside", ListStylePosition::Inside},
                                             {"inherit", ListStylePosition::Inherit},
                                             {"outside", ListStylePosition::Outside}},
                                            -1);
        if (part.starts_with("url("))
            target.add(Id::ListStyleImage, resolveCSSUrl(part, basePath));
        else if (position != -1)
            target.add(Id::ListStylePosition, position);
        else if (const int32_t type = cssListStyleTypeId(part); type != ListStyleType::Disc)
            target.add(Id::ListStyleType, type);
    }
}

// Of several animations parted by commas the first counts. In "slide 2s ease 1s 3" the parts
// become the name, the duration, the timing, the delay and the number of runs, in that order.
void addAnimation(CSSDeclarationMap& target, std::string_view value, const std::string& basePath) {
    const auto isOneOf = [](std::string_view part, std::initializer_list<std::string_view> words) {
        return std::ranges::any_of(words,
                                   [&](std::string_view word) { return equalsIgnoreCase(part, word); });
    };
    bool hasDuration = false; // the second time is the delay
    for (std::string_view part : splitCSSValue(firstPart(value), ' ', true)) {
        Id id = Id::AnimationName;
        if (isLength(part))
            id = !part.ends_with('s') ? Id::AnimationIterationCount
                 : hasDuration        ? Id::AnimationDelay
                                      : Id::AnimationDuration;
        else if (isOneOf(part, {"infinite"}))
            id = Id::AnimationIterationCount;
        else if (isOneOf(part, {"linear", "ease", "ease-in", "ease-out", "ease-in-out", "step-start",
                                "step-end"}) ||
                 part.find('(') != part.npos)
            id = Id::AnimationTimingFunction;
        else if (isOneOf(part, {"normal", "alternate", "reverse", "alternate-reverse"}))
            id = Id::AnimationDirection;
        else if (isOneOf(part, {"none", "forwards", "backwards", "both", "running", "paused"}))
            continue;
        hasDuration |= id == Id::AnimationDuration;
        parseDeclaration(target, id, part, basePath);
    }
}

std::optional<std::vector<std::string>> parseFontFamilies(std::string_view value) {
    std::vector<std::string> families;
    for (std::string_view part : splitString(value, ",")) {
        part = trimWhiteSpace(trimChar(trimChar(trimWhiteSpace(part), '"'), '\''));
        if (!part.empty()) families.emplace_back(part);
    }
    return families.empty() ? std::nullopt : std::optional(std::move(families));
}

CSSLength parseLineHeight(std::string_view value) {
    // A bare number is a factor of the font size, so "1.5" is kept as 1.5em. One other character
    // is enough to send the text to parseCSSLength.
    const bool isFactor = value.find_first_not_of("0123456789.") == value.npos;
    const CSSLength height =
        isFactor ? CSSLength{CSSLength::Em, cssNumber(value)} : parseCSSLength(value, false, 1.5f);
    // Lines of height 0 would lie on top of each other, so 0 becomes 1em.
    return height.value == 0 ? CSSLength{CSSLength::Em, 1} : height;
}

CSSBackgroundSize parseBackgroundSize(std::string_view value) {
    value = firstPart(value);
    if (value == "cover") return {CSSBackgroundSize::Cover, {}, {}};
    if (value == "contain") return {CSSBackgroundSize::Contain, {}, {}};
    const Parts parts = splitCSSValue(value, ' ', true);
    CSSBackgroundSize size{CSSBackgroundSize::Lengths, {}, {CSSLength::Auto, 0}};
    if (!parts.empty()) size.width = parseCSSLength(parts[0]);
    if (parts.size() > 1) size.height = parseCSSLength(parts[1]);
    return size;
}

// Words for a side find their axis by themselves, so "top left" and "left top" give the same
// keywords; "center" leaves both keywords as they are. A length goes where the caller points, by
// the place of the part in the text.
void readPositionPart(CSSBackgroundPosition& position, std::string_view part, CSSLength& length) {
    const int32_t keyword = positionKeyword(part);
    position.type = keyword ? CSSBackgroundPosition::Keywords : CSSBackgroundPosition::Lengths;
    if (!keyword)
        length = parseCSSLength(part);
    else if (keyword == CSSBackgroundPosition::Left || keyword == CSSBackgroundPosition::Right)
        position.xKeyword = keyword;
    else if (keyword != CSSBackgroundPosition::Center)
        position.yKeyword = keyword;
}

CSSBackgroundPosition parseBackgroundPosition(std::string_view value) {
    CSSBackgroundPosition position;
    const Parts parts = splitCSSValue(firstPart(value), ' ', true);
    if (!parts.empty()) readPositionPart(position, parts[0], position.x);
    if (parts.size() > 1) readPositionPart(position, parts[1], position.y);
    return position;
}

// Its colour and "inset" may stand before or behind its lengths.
CSSShadow parseShadow(std::string_view value, bool isBox) {
    CSSShadow shadow;
    if (value.empty() || value == "none") return shadow;
    shadow.present = true;
    // In the order in which CSS writes them: "2px 3px 4px" fills both offsets and the blur and
    // leaves the spread as it was.
    CSSLength* const lengths[] = {&shadow.offsetX, &shadow.offsetY, &shadow.blur, &shadow.spread};
    // Shadows of text have no spread, so a fourth length is passed over there, and "inset" has no
    // effect on them either.
    const size_t mostLengths = isBox ? 4 : 3;
    size_t lengthCount = 0;
    for (std::string_view part : splitCSSValue(value, ' ', true)) {
        const int32_t color = parseCSSColor(part);
        // A colour with 0 in its top byte is made opaque, 0x336699 becoming 0xFF336699; one that
        // brings a top byte of its own keeps it.
        if (color != -1)
            shadow.color = uint32_t(color) >> 24 == 0 ? int32_t(uint32_t(color) | 0xFF000000) : color;
        else if (part == "inset")
            shadow.inset = isBox;
        else if (lengthCount < mostLengths && isLength(part))
            *lengths[lengthCount++] = parseCSSLength(part);
    }
    return shadow;
}

std::vector<CSSShadow> parseBoxShadows(std::string_view value) {
    std::vector<CSSShadow> shadows;
    for (const std::string_view part : splitCSSValue(value, ',', true))
        if (const CSSShadow shadow = parseShadow(part, true); shadow.present) shadows.push_back(shadow);
    return shadows;
}

CSSClip parseClip(std::string_view value) {
    CSSClip clip;
    std::string_view opening = "rect(";
    size_t open = value.find(opening);
    clip.kind = CSSClip::Rect;
    if (open == value.npos) {
        opening = "circle(";
        open = value.find(opening);
        clip.kind = CSSClip::Circle;
    }
    if (open == value.npos) return {};
    const size_t start = open + opening.size();
    const size_t close = value.find(')');
    // Without a bracket behind the opening one the clip keeps its kind and its starting values,
    // and the subtraction below can't wrap around.
    if (close == value.npos || close < start) return clip;
    const Parts parts = splitCSSValue(value.substr(start, close - start), ' ', false);
    for (size_t i = 0; i < std::min(parts.size(), clip.values.size()); ++i)
        clip.values[i] = parseCSSLength(parts[i], true);
    return clip;
}

// What is no colour leaves the property as it was.
std::optional<int32_t> parseColor(std::string_view text) {
    const int32_t color = parseCSSColor(text);
    return color == -1 ? std::nullopt : std::optional(color);
}

// Of a colour gradient that colour which may stand behind it, or one on which dark and light words can be
// read.
std::optional<int32_t> parsePaint(std::string_view text) {
    constexpr int32_t forGradients = 0xA0A0A0;
    if (equalsIgnoreCase(text, "none") || equalsIgnoreCase(text, "transparent")) return CSSPaint::None;
    if (equalsIgnoreCase(text, "inherit")) return std::nullopt;
    if (equalsIgnoreCase(text, "currentColor")) return CSSPaint::OfText;
    const bool isGradient = text.starts_with("url(");
    // What follows the link is its fallback: in "url(#a) red" the bracket is at 6 and "red" is
    // left. Without a bracket, min() gives the last character and nothing is left.
    if (isGradient) text = trimWhiteSpace(text.substr(std::min(text.find(')'), text.size() - 1) + 1));
    const int32_t color = parseCSSColor(text);
    return color != -1 ? color : isGradient ? forGradients : 0;
}

// "url(#id)", also in quotes.
std::string parsePaintLink(std::string_view text) {
    const size_t start = text.find('#');
    if (!text.starts_with("url(") || start == text.npos) return {};
    return std::string(text.substr(start + 1, text.find_first_of("\"')", start) - start - 1));
}

std::vector<float> parseDashes(std::string_view text) {
    std::string lengths(text);
    std::ranges::replace(lengths, ',', ' ');
    std::vector<float> dashes;
    for (const std::string_view length : splitCSSValue(lengths, ' ', false))
        dashes.push_back(std::max(cssNumber(length), 0.0f));
    const bool hasLength = std::ranges::any_of(dashes, [](float length) { return length > 0; });
    return hasLength ? dashes : std::vector<float>();
}

float parseOpacity(std::string_view text) {
    // Text without a digit counts as opaque. "50%" gives 50 * 0.01 = 0.5, and "1.5" is cut to 1.
    if (text.find_first_of("0123456789") == text.npos) return 1;
    const float scale = text.find('%') == text.npos ? 1 : 0.01f;
    return std::clamp(stringToFloat(text, 1) * scale, 0.0f, 1.0f);
}

int32_t parsePageBreak(std::string_view text) {
    return cssKeyword(text, {{"always", PageBreak::Always},
                             {"page", PageBreak::Always},
                             {"left", PageBreak::Always},
                             {"right", PageBreak::Always},
                             {"recto", PageBreak::Always},
                             {"verso", PageBreak::Always},
                             {"avoid", PageBreak::Avoid},
                             {"avoid-page", PageBreak::Avoid}});
}

// An empty value means that the text couldn't be used: nothing is declared, and a weaker rule can
// still set the property.
void addValue(CSSDeclarationMap& target, Id id, std::optional<CSSPropertyValue> value) {
    if (value) target.add(id, *std::move(value));
}

}

void parseDeclaration(CSSDeclarationMap& target, CSSPropertyId id, std::string_view text,
                      const std::string& basePath) {
    // Also comes before the additions below, so that a declaration that loses leaves the list
    // image, the raise and the paint links alone.
    if (target.contains(id)) return;
    const bool isInherited = equalsIgnoreCase(text, "inherit"); // as if no weaker rule said anything
    // A marker of its own takes the place of an image that was declared before it.
    if (id == Id::ListStyleType) target.add(Id::ListStyleImage, CSSPropertyValuePtr());
    if (id == Id::VerticalAlign) target.add(Id::Raise, parseCSSLength(text));
    // An image and a gradient replace each other: "url(a.png)" also declares a gradient without
    // stops, which keeps a weaker rule's gradient from showing.
    if (id == Id::BackgroundImage) target.add(Id::BackgroundGradient, parseCSSGradient(firstPart(text)));
    // The link is added even when there is none in the text, so that "red" over a weaker "url(#a)"
    // leaves no link behind.
    if ((id == Id::Fill || id == Id::Stroke) && !equalsIgnoreCase(text, "inherit"))
        target.add(id == Id::Fill ? Id::FillLink : Id::StrokeLink, parsePaintLink(text));
    switch (id) {
// value is pasted in as it stands and evaluated here, so it can use this function's parameters and
// the helpers above. Renaming one of these may also touch the table.
#define PROPERTY(id, name, value, field)                                                                     \
    case Id::id:                                                                                             \
        return addValue(target, Id::id, value);
// A missing value under the id says that the property is inherited, and being declared it also
// keeps weaker rules out.
#define INHERITED(id, name, value, field)                                                                    \
    case Id::id:                                                                                             \
        if (isInherited) return target.add(Id::id, CSSPropertyValuePtr());                                   \
        return addValue(target, Id::id, value);
#define APPLIED PROPERTY
#define SHORTHAND(id, name, statement)                                                                       \
    case Id::id:                                                                                             \
        return statement;
#include "engine/css/CSSProperties.inc"
    default:
        return;
    }
}

}
