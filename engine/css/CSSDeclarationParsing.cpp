#include "engine/css/CSSKeywords.h"
#include "engine/css/CSSParsing.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

#include <array>

namespace engine {

namespace {

using Id = CSSPropertyId;
using Parts = std::vector<std::string_view>;

// The longhands of the four sides, in the order in which shorthands name them: top, right, bottom, left.
using SideIds = std::array<Id, 4>;
constexpr SideIds marginIds{Id::MarginTop, Id::MarginRight, Id::MarginBottom, Id::MarginLeft};
constexpr SideIds paddingIds{Id::PaddingTop, Id::PaddingRight, Id::PaddingBottom, Id::PaddingLeft};
constexpr SideIds borderWidthIds{Id::BorderTopWidth, Id::BorderRightWidth, Id::BorderBottomWidth,
                                 Id::BorderLeftWidth};
constexpr SideIds borderStyleIds{Id::BorderTopStyle, Id::BorderRightStyle, Id::BorderBottomStyle,
                                 Id::BorderLeftStyle};
constexpr SideIds borderColorIds{Id::BorderTopColor, Id::BorderRightColor, Id::BorderBottomColor,
                                 Id::BorderLeftColor};
constexpr SideIds radiusIds{Id::BorderTopLeftRadius, Id::BorderTopRightRadius, Id::BorderBottomRightRadius,
                            Id::BorderBottomLeftRadius};

// Spreads one to four parts over the sides.
template <class Parse>
void addSides(CSSDeclarationMap& target, const SideIds& ids, std::string_view value, Parse parse) {
    const Parts parts = splitCSSValue(value, ' ', true);
    if (parts.empty()) return;
    for (size_t side = 0; side < ids.size(); ++side) {
        size_t part = side;
        if (part >= parts.size()) part = part == 3 && parts.size() > 1 ? 1 : 0;
        parse(target, ids[side], parts[part]);
    }
}

void addLength(CSSDeclarationMap& target, Id id, std::string_view value) {
    target.add(id, parseCSSLength(value));
}

void addBorderStyle(CSSDeclarationMap& target, Id id, std::string_view value) {
    target.add(id, parseCSSBorderStyle(value));
}

// What is no colour leaves the property as it was.
void addColor(CSSDeclarationMap& target, Id id, std::string_view value) {
    const int32_t color = parseCSSColor(value);
    if (color != -1) target.add(id, color);
}

void addBorder(CSSDeclarationMap& target, std::string_view value, size_t firstSide, size_t lastSide) {
    int32_t style = 0, color = 0;
    CSSLength width;
    for (std::string_view part : splitCSSValue(value, ' ', true)) {
        const int32_t partStyle = cssKeyword(toLowerCase(part), {{"solid", BorderStyle::Solid},
                                                                 {"dashed", BorderStyle::Dashed},
                                                                 {"dotted", BorderStyle::Dotted},
                                                                 {"double", BorderStyle::Double}});
        const int32_t partColor = partStyle ? -1 : parseCSSColor(part);
        if (partStyle)
            style = partStyle;
        else if (partColor != -1)
            color = partColor;
        else if (width.value < 0.001f && width.value > -0.001f)
            width = parseCSSLength(part);
    }
    for (size_t side = firstSide; side <= lastSide; ++side) {
        target.add(borderStyleIds[side], style);
        target.add(borderWidthIds[side], width);
        target.add(borderColorIds[side], color);
    }
}

int32_t parseBackgroundRepeat(std::string_view value, int32_t otherwise) {
    return cssKeyword(value,
                      {{"no-repeat", BackgroundRepeat::NoRepeat},
                       {"repeat-x", BackgroundRepeat::RepeatX},
                       {"repeat-y", BackgroundRepeat::RepeatY},
                       {"repeat", BackgroundRepeat::Repeat}},
                      otherwise);
}

void addBackground(CSSDeclarationMap& target, std::string_view value, const std::string& basePath) {
    for (std::string_view part : splitCSSValue(value, ' ', true)) {
        const int32_t color = parseCSSColor(part);
        if (color != -1)
            target.add(Id::BackgroundColor, color);
        else if (part == "none" || part.starts_with("url("))
            target.add(Id::BackgroundImage, resolveCSSUrl(part, basePath));
        else if (const int32_t repeat = parseBackgroundRepeat(part, BackgroundRepeat::Unset))
            target.add(Id::BackgroundRepeat, repeat);
    }
}

void addListStyle(CSSDeclarationMap& target, std::string_view value, const std::string& basePath) {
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

void addAnimation(CSSDeclarationMap& target, std::string_view value, const std::string& basePath) {
    constexpr Id ids[] = {Id::AnimationName,  Id::AnimationDuration,       Id::AnimationTimingFunction,
                          Id::AnimationDelay, Id::AnimationIterationCount, Id::AnimationDirection};
    const Parts parts = splitCSSValue(value, ' ', true);
    for (size_t i = 0; i < std::min(parts.size(), std::size(ids)); ++i)
        parseDeclaration(target, ids[i], parts[i], basePath);
}

std::vector<std::string> parseFontFamilies(std::string_view value) {
    std::vector<std::string> families;
    for (std::string_view part : splitString(value, ",")) {
        part = trimWhiteSpace(trimChar(trimChar(trimWhiteSpace(part), '"'), '\''));
        if (!part.empty()) families.emplace_back(part);
    }
    return families;
}

CSSLength parseLineHeight(std::string_view value) {
    const bool isFactor = value.find_first_not_of("0123456789.") == value.npos;
    const CSSLength height =
        isFactor ? CSSLength{CSSLength::Em, cssNumber(value)} : parseCSSLength(value, false, 1.5f);
    return height.value == 0 ? CSSLength{CSSLength::Em, 1} : height;
}

CSSBackgroundSize parseBackgroundSize(std::string_view value) {
    if (value == "cover") return {CSSBackgroundSize::Cover, {}, {}};
    if (value == "contain") return {CSSBackgroundSize::Contain, {}, {}};
    const Parts parts = splitCSSValue(value, ' ', false);
    CSSBackgroundSize size{CSSBackgroundSize::Lengths, {}, {CSSLength::Auto, 0}};
    if (!parts.empty()) size.width = parseCSSLength(parts[0]);
    if (parts.size() > 1) size.height = parseCSSLength(parts[1]);
    return size;
}

void readPositionPart(CSSBackgroundPosition& position, std::string_view part, CSSLength& length) {
    const int32_t keyword = cssKeyword(part, {{"center", CSSBackgroundPosition::Center},
                                              {"left", CSSBackgroundPosition::Left},
                                              {"right", CSSBackgroundPosition::Right},
                                              {"top", CSSBackgroundPosition::Top},
                                              {"bottom", CSSBackgroundPosition::Bottom}});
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
    const Parts parts = splitCSSValue(value, ' ', false);
    if (!parts.empty()) readPositionPart(position, parts[0], position.x);
    if (parts.size() > 1) readPositionPart(position, parts[1], position.y);
    return position;
}

// Of several shadows the first. Its colour and "inset" may stand before or behind its lengths.
CSSShadow parseShadow(std::string_view value, bool isBox) {
    CSSShadow shadow;
    const Parts shadows = splitCSSValue(value, ',', true);
    if (shadows.empty() || value == "none") return shadow;
    shadow.present = true;
    CSSLength* const lengths[] = {&shadow.offsetX, &shadow.offsetY, &shadow.blur, &shadow.spread};
    const size_t mostLengths = isBox ? 4 : 3;
    size_t lengthCount = 0;
    for (std::string_view part : splitCSSValue(shadows.front(), ' ', true)) {
        const int32_t color = parseCSSColor(part);
        if (color != -1)
            shadow.color = uint32_t(color) >> 24 == 0 ? int32_t(uint32_t(color) | 0xFF000000) : color;
        else if (part == "inset")
            shadow.inset = isBox;
        else if (lengthCount < mostLengths)
            *lengths[lengthCount++] = parseCSSLength(part);
    }
    return shadow;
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
    if (close == value.npos || close < start) return clip;
    const Parts parts = splitCSSValue(value.substr(start, close - start), ' ', false);
    for (size_t i = 0; i < std::min(parts.size(), clip.values.size()); ++i)
        clip.values[i] = parseCSSLength(parts[i], true);
    return clip;
}

// False for the ids that stand for one property only.
bool addShorthand(CSSDeclarationMap& target, Id id, std::string_view value, const std::string& basePath) {
    switch (id) {
    case Id::Margin:
        addSides(target, marginIds, value, addLength);
        return true;
    case Id::Padding:
        addSides(target, paddingIds, value, addLength);
        return true;
    case Id::BorderWidth:
        addSides(target, borderWidthIds, value, addLength);
        return true;
    case Id::BorderStyle:
        addSides(target, borderStyleIds, value, addBorderStyle);
        return true;
    case Id::BorderColor:
        addSides(target, borderColorIds, value, addColor);
        return true;
    case Id::BorderRadius:
        addSides(target, radiusIds, value, addLength);
        return true;
    case Id::Border:
        addBorder(target, value, 0, 3);
        return true;
    case Id::BorderTop:
        addBorder(target, value, 0, 0);
        return true;
    case Id::BorderRight:
        addBorder(target, value, 1, 1);
        return true;
    case Id::BorderBottom:
        addBorder(target, value, 2, 2);
        return true;
    case Id::BorderLeft:
        addBorder(target, value, 3, 3);
        return true;
    case Id::Background:
        addBackground(target, value, basePath);
        return true;
    case Id::ListStyle:
        addListStyle(target, value, basePath);
        return true;
    case Id::Animation:
        addAnimation(target, value, basePath);
        return true;
    default:
        return false;
    }
}

CSSPropertyValue parseValue(Id id, std::string_view value, const std::string& basePath) {
    switch (id) {
    case Id::FontSize:
        return parseCSSFontSize(value);
    case Id::FontFamily:
        return parseFontFamilies(value);
    case Id::LineHeight:
        return parseLineHeight(value);
    case Id::TextAlign:
        return parseCSSTextAlign(value);
    case Id::VerticalAlign:
        return parseCSSVerticalAlign(value);
    case Id::TextIndent:
        return parseCSSLength(value, false, 2);
    case Id::FontWeight:
        return parseCSSFontWeight(value);
    case Id::WhiteSpace:
        return cssKeyword(
            value, {{"pre", WhiteSpace::Pre}, {"pre-wrap", WhiteSpace::Pre}, {"nowrap", WhiteSpace::NoWrap}});
    case Id::FontStyle:
        return cssKeyword(value, {{"italic", 1}, {"oblique", 1}});
    case Id::TextDecoration:
        return cssKeywordIn(value, {{"overline", TextDecoration::Overline},
                                    {"line-through", TextDecoration::LineThrough},
                                    {"underline", TextDecoration::Underline},
                                    {"blink", TextDecoration::Blink}});
    case Id::Float:
        return cssKeywordIn(value, {{"left", CSSFloat::Left}, {"right", CSSFloat::Right}});
    case Id::BackgroundImage:
    case Id::ListStyleImage:
        return resolveCSSUrl(value, basePath);
    case Id::BackgroundRepeat:
        return parseBackgroundRepeat(value, BackgroundRepeat::Repeat);
    case Id::BackgroundPosition:
        return parseBackgroundPosition(value);
    case Id::BackgroundSize:
        return parseBackgroundSize(value);
    case Id::BorderTopStyle:
    case Id::BorderRightStyle:
    case Id::BorderBottomStyle:
    case Id::BorderLeftStyle:
        return parseCSSBorderStyle(value);
    case Id::Clip:
        return parseClip(value);
    case Id::DropCapsLines:
        return stringToInt(value, 2);
    case Id::ListStyleType:
        return cssListStyleTypeId(value);
    case Id::ListStylePosition:
        return cssKeyword(value,
                          {{"inside", ListStylePosition::Inside}, {"inherit", ListStylePosition::Inherit}});
    case Id::PageBreakBefore:
    case Id::PageBreakAfter:
    case Id::PageBreakInside:
        return cssKeyword(value, {{"always", PageBreak::Always}, {"avoid", PageBreak::Avoid}});
    case Id::BoxShadow:
        return parseShadow(value, true);
    case Id::TextShadow:
        return parseShadow(value, false);
    case Id::Clear:
        return cssKeyword(value,
                          {{"left", CSSClear::Left}, {"right", CSSClear::Right}, {"both", CSSClear::Both}});
    case Id::Position:
        return cssKeyword(value, {{"relative", CSSPosition::Relative},
                                  {"absolute", CSSPosition::Absolute},
                                  {"fixed", CSSPosition::Fixed},
                                  {"static", CSSPosition::Static}});
    case Id::Overflow:
        return cssKeyword(value, {{"visible", CSSOverflow::Visible},
                                  {"hidden", CSSOverflow::Hidden},
                                  {"scroll", CSSOverflow::Scroll},
                                  {"auto", CSSOverflow::Auto}});
    case Id::Display:
        return cssKeyword(value, {{"none", CSSDisplay::None}});
    case Id::AnimationName:
    case Id::Style:
        return std::string(value);
    case Id::AnimationDuration:
    case Id::AnimationDelay:
        return parseCSSTime(value);
    case Id::AnimationTimingFunction:
        return parseCSSTimingFunction(value);
    case Id::AnimationIterationCount:
        return value == "infinite" ? -1 : stringToInt(value, 1);
    case Id::AnimationDirection:
        return cssKeyword(value, {{"alternate", 1}});
    case Id::Transform:
        return parseCSSTransform(value);
    case Id::TransformOrigin:
        return parseCSSTransformOrigin(value);
    case Id::TextStrokeColor:
        return parseCSSColor(value);
    case Id::ImageCutVertical:
        return cssKeyword(value,
                          {{"top", ImageCut::Start}, {"bottom", ImageCut::End}, {"both", ImageCut::Both}});
    case Id::ImageCutHorizontal:
        return cssKeyword(value,
                          {{"left", ImageCut::Start}, {"right", ImageCut::End}, {"both", ImageCut::Both}});
    case Id::VerticalAlignInPage:
        return cssKeyword(
            value,
            {{"top", AlignInPage::Top}, {"middle", AlignInPage::Middle}, {"bottom", AlignInPage::Bottom}});
    default:
        return parseCSSLength(value);
    }
}

}

void parseDeclaration(CSSDeclarationMap& target, CSSPropertyId id, std::string_view value,
                      const std::string& basePath) {
    if (addShorthand(target, id, value, basePath) || target.contains(id)) return;
    switch (id) {
    case Id::Color:
    case Id::BackgroundColor:
    case Id::BorderTopColor:
    case Id::BorderRightColor:
    case Id::BorderBottomColor:
    case Id::BorderLeftColor:
        addColor(target, id, value);
        return;
    case Id::ListStyleType:
        // A marker of its own takes the place of an image that was declared before it.
        target.add(Id::ListStyleImage, CSSPropertyValuePtr());
        break;
    default:
        break;
    }
    target.set(id, parseValue(id, value, basePath));
}

}
