/*
 * Turns a label's declared style into pixels and colours for layout and drawing, and alters it
 * where the book's placing doesn't suit a page that flows. computeFontSize has to come first: it
 * stores the page's font size, vertical space factor and content height, which the getters of
 * lengths read afterwards. Declared lengths are resolved against fontSize at each call, so a new
 * size takes effect at once. Colours go from the animation to the default, the alpha and the
 * inversion, backgrounds also to a blend with the page.
 */
#include "engine/css/CSSStyle.h"

#include "engine/css/Colours.h"
#include "engine/css/PageStyle.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// For comparing lengths with the values that have a meaning of their own, such as a border width
// of -1.
constexpr float tolerance = 0.001f;
constexpr float largestFontSize = 10000; // sizes multiply from label to label
constexpr uint32_t opaque = 0xFF000000;
// The lowest alpha that isn't 0, because 0 is taken for opaque.
constexpr uint32_t transparent = 0x01000000;
constexpr uint32_t rgbMask = 0xFFFFFF;

// In the order of the enum Side, so that a side is the index.
constexpr CSSPropertyId sideColorIds[] = {CSSPropertyId::BorderLeftColor, CSSPropertyId::BorderTopColor,
                                          CSSPropertyId::BorderRightColor, CSSPropertyId::BorderBottomColor};

bool isSide(int side) { return side >= SideLeft && side <= SideBottom; }

// An alpha of 0 stands for opaque.
int32_t withAlpha(int32_t color) {
    // 0x00FF0000 becomes 0xFFFF0000, while 0x01000000 stays transparent. The unsigned type keeps
    // the sign bit out of the shift.
    const auto bits = uint32_t(color);
    return int32_t(bits >> 24 == 0 ? bits | opaque : bits);
}

// Only a colour of the style's own is inverted; the default is used as the caller gives it. With
// neither, the result is opaque black.
int32_t resolveColor(int32_t color, int32_t defaultColor, bool invert) {
    if (color != -1) return CSSStyle::invertColor(withAlpha(color), invert);
    return defaultColor == -1 ? int32_t(opaque) : withAlpha(defaultColor);
}

// White, or nearly so.
bool isPaper(int32_t color) {
    // Each channel must reach 240: 0xFAF0E6 fails by its blue of 230.
    constexpr int32_t darkest = 0xF0;
    return (color >> 16 & 0xFF) >= darkest && (color >> 8 & 0xFF) >= darkest && (color & 0xFF) >= darkest;
}

// Three parts of the page to seven of the label's own colour, whose alpha is kept. Over a black
// page a channel of 255 becomes 178.
int32_t blend(int32_t page, int32_t own) {
    uint32_t result = uint32_t(own) & opaque;
    for (int shift : {16, 8, 0}) {
        const auto pagePart = float(page >> shift & 0xFF);
        const auto ownPart = float(own >> shift & 0xFF);
        result |= uint32_t(0.3f * pagePart + 0.7f * ownPart) << shift;
    }
    return int32_t(result);
}

}

void CSSStyle::setFontSize(float pixels) { fontSize = std::clamp(pixels, 0.0f, largestFontSize); }

void CSSStyle::setBaseFontSize(int32_t pixels) {
    // A relative size has no value to start from again, so the present one is scaled: 24 on a base
    // of 16 becomes 30 on a base of 20. This must happen before the old base is overwritten.
    if (fontSizeSpec.kind == CSSFontSize::Relative) {
        if (!keepPixelUnits) setFontSize(float(pixels) * fontSize / float(std::max(baseFontSize, 1)));
        baseFontSize = pixels;
        return;
    }
    baseFontSize = pixels;
    switch (fontSizeSpec.unit) {
    case CSSLength::Em:
        setFontSize(float(pixels) * fontSizeSpec.value);
        break;
    case CSSLength::Px:
    case CSSLength::Pt:
        setFontSize(fontSizeSpec.value);
        break;
    // Sizes in other units stay as they are.
    default:
        break;
    }
}

// What a font size of 1em is without any parent.
float CSSStyle::getRootFontSize(PageStyle& pageStyle) const {
    if (keepPixelUnits) return pixelsPerEm;
    return fixedFontSize ? pageStyle.getDefaultFontSize() : pageStyle.getFontSize();
}

// With a parent, the declared length is multiplied by the parent's size in proportion to its root:
// 1.5em inside 24 pixels on a root of 16 becomes 2.25em, 36 pixels. The product replaces the
// declared value, so a second call with the same parent would multiply it again.
float CSSStyle::computeFontSize(PageStyle& pageStyle, const CSSStyle* parent) {
    if (!fixedFontSize && parent && fontSizeSpec.kind == CSSFontSize::Length) {
        const float parentBase = parent->getRootFontSize(pageStyle);
        if (parentBase > 0)
            fontSizeSpec.value =
                std::min(fontSizeSpec.value * (parent->fontSize / parentBase), largestFontSize);
    }
    setBaseFontSize(int32_t(fixedFontSize ? pageStyle.getDefaultFontSize() : pageStyle.getFontSize()));
    verticalSpaceFactor = keepPixelUnits ? 1 : pageStyle.getVerticalSpaceFactor();
    // Kept for resolveInPage, which gives nothing while this is negative.
    pageContentHeight = float(pageStyle.getContentHeight());
    return verticalSpaceFactor;
}

// Switching it off changes only the flag; the size follows at the next computeFontSize.
void CSSStyle::setFixedFontSize(bool fixed, PageStyle* pageStyle) {
    if (!pageStyle) return;
    fixedFontSize = fixed;
    if (fixed) setBaseFontSize(int32_t(pageStyle->getDefaultFontSize()));
}

void CSSStyle::setWidthIfUnset(CSSLength length) {
    // A declared width of 0 counts as unset too.
    if (width.value <= 0) width = length;
}

bool CSSStyle::isMovedAside() const {
    const bool isPositioned = position == CSSPosition::Absolute || position == CSSPosition::Fixed;
    // The flags must differ: with both sides set the box is stretched between them, not moved
    // aside.
    return isPositioned && leftSet != rightSet && !topSet && !bottomSet && !keepPixelUnits;
}

bool CSSStyle::hasHeightOnPage() const {
    const bool isPositioned = position == CSSPosition::Absolute || position == CSSPosition::Fixed;
    return isPositioned && (topSet || bottomSet) && !keepPixelUnits;
}

// Only shifts are dropped; other functions, such as rotations, stay in their order.
void CSSStyle::stayInPlace() {
    std::erase_if(transform, [](const CSSTransformFunction& function) {
        using enum CSSTransformFunction::Kind;
        return function.kind == Translate || function.kind == TranslateX || function.kind == TranslateY;
    });
}

void CSSStyle::returnToFlow(bool isInText) {
    topSet = bottomSet = false;
    stayInPlace();
    // Inside text the position and the left and right offsets remain.
    if (isInText) return;
    position = CSSPosition::Unset;
    leftSet = rightSet = false;
}

bool CSSStyle::isOutOfSight() const {
    if (position != CSSPosition::Absolute && position != CSSPosition::Fixed) return false;
    constexpr float farthest = 30; // in the page's em: no page is as wide
    const auto isFar = [&](bool isSet, CSSLength offset) {
        // On a base of 16 an offset below -480 pixels is far, as with the usual -9999px.
        return isSet && resolveLength(offset, 0) < -farthest * float(baseFontSize);
    };
    const auto isDot = [&](CSSLength length) {
        // Taken back to 16 pixels per em, so that the reader's type size doesn't matter: 2 pixels
        // on a base of 32 count as 1, a dot. A length of 0 is none, since it may be undeclared.
        const float pixels = pixelsPerEm * resolveLength(length, 0) / float(baseFontSize);
        return pixels > 0 && pixels < 1.5f;
    };
    const auto& edges = clip.values; // from the top clockwise
    const bool hasEdges = std::ranges::none_of(edges, [](const CSSLength& edge) {
        return edge.unit == CSSLength::Auto || edge.unit == CSSLength::Percent;
    });
    // Bottom not below top and right not beyond left leave no area, as in rect(1px, 1px, 1px,
    // 1px). The bare values are compared, without their units.
    const bool isCutAway = clip.kind == CSSClip::Rect && hasEdges && edges[2].value <= edges[0].value &&
                           edges[1].value <= edges[3].value;
    return isCutAway || (isDot(width) && isDot(height)) || isFar(leftSet, left) || isFar(topSet, top) ||
           isFar(rightSet, right) || isFar(bottomSet, bottom);
}

void CSSStyle::leaveBackdrop() {
    leftBackdrop = !hasVisibleBackground();
    if (!leftBackdrop || color == -1 || !isLightColor(color)) return;
    // Unset, so that getTextColor falls back to the page's default.
    color = -1;
    textShadow = {}; // which made the light words readable
}

void CSSStyle::joinRow(const CSSStyle& row) {
    display = CSSDisplay::InlineBlock;
    // The gap goes to two sides only, or neighbours would have it twice. Margins that aren't 0
    // stay.
    for (const Side side : {SideRight, SideBottom})
        if (margin[side].value == 0) margin[side] = row.gap;
}

void CSSStyle::becomeMark(bool hasOwnWeight) {
    constexpr float usual = 0.8f;
    if (!hasOwnWeight) fontWeight = 400;
    // Marks no larger than the page's type keep their size.
    if (fontSize > float(baseFontSize)) resizeTo(usual);
}

void CSSStyle::resizeTo(float size) {
    // The kind is Absolute so that computeFontSize doesn't multiply by the parent's size. Setting
    // the specification along with the pixels lets the size survive a new base.
    fontSizeSpec = {CSSLength::Em, size, CSSFontSize::Absolute};
    setFontSize(size * float(baseFontSize));
}

void CSSStyle::floatAside(float pageWidth) {
    const int side = leftSet ? SideLeft : SideRight;
    // An offset beyond the middle means the other side: on a page 600 wide, left: 400 floats right
    // and right: 400 floats left.
    const bool isFar = getPositionOffset(side, pageWidth) > pageWidth / 2;
    cssFloat = leftSet != isFar ? CSSFloat::Left : CSSFloat::Right;
    position = CSSPosition::Unset;
    leftSet = rightSet = false;
    margin.fill({});
    // The space goes to the side that faces the text.
    margin[cssFloat == CSSFloat::Left ? SideRight : SideLeft] = {CSSLength::Em, 0.5f};
}

void CSSStyle::setDefaultBorder(int32_t leftColor, int32_t topColor, int32_t rightColor, int32_t bottomColor,
                                float borderWidth) {
    const int32_t colors[] = {leftColor, topColor, rightColor, bottomColor};
    for (int side = SideLeft; side <= SideBottom; ++side) {
        if (border[side].style != BorderStyle::None) continue;
        border[side].style = BorderStyle::Solid;
        border[side].width = {CSSLength::Px, borderWidth};
        // Without its alpha byte the colour counts as opaque.
        border[side].color = colors[side] & int32_t(rgbMask);
    }
}

CSSStyle CSSStyle::privateCopy() const {
    // Supplies the default values for the fields that are reset below.
    const CSSStyle plain;
    CSSStyle copy = *this;
    copy.animationName = plain.animationName;
    copy.animationDuration = plain.animationDuration;
    copy.animationTiming = plain.animationTiming;
    copy.animationDelay = plain.animationDelay;
    copy.animationIterationCount = plain.animationIterationCount;
    copy.animationDirection = plain.animationDirection;
    copy.keyframes = plain.keyframes;
    copy.clip = plain.clip;
    copy.overflow = plain.overflow;
    copy.textStrokeWidth = plain.textStrokeWidth;
    copy.textStrokeColor = plain.textStrokeColor;
    return copy;
}

float CSSStyle::resolveLength(CSSLength length, float base) const { return length.resolve(fontSize, base); }

float CSSStyle::getWidth(float base) const {
    const float own = resolveLength(width, base);
    const float most = resolveLength(maxWidth, base);
    // The limit holds before frames are taken off, as both count the same box. A width of 0 stays
    // 0 whatever the limit.
    return withoutFrames(most > 0 ? std::min(own, most) : own, SideLeft, SideRight, base);
}

float CSSStyle::getHeight(float base) const {
    // Percentages of the paddings have no width to refer to here, hence the base of 0.
    return withoutFrames(resolveLength(height, base), SideTop, SideBottom, 0);
}

float CSSStyle::withoutFrames(float length, int start, int end, float base) const {
    // With paddings of 10 and borders of 1 on both sides, 200 leaves 178. A length of 0 or less
    // passes unchanged, while one that the frames use up becomes 1 and not 0, which would read as
    // undeclared.
    if (!countsFrames || length <= 0) return length;
    const auto frame = [&](int side) { return getPadding(side, base) + getBorderWidth(side); };
    return std::max(length - frame(start) - frame(end), 1.0f);
}

// Nothing unless the length is a part of the page.
std::optional<float> CSSStyle::resolveInPage(CSSLength length) const {
    if (length.unit != CSSLength::Percent || pageContentHeight < 0) return {};
    return length.resolve(0, pageContentHeight);
}

float CSSStyle::getMargin(int side, float base) const {
    if (!isSide(side)) return 0;
    const float own = resolveLength(margin[side], base);
    if (side == SideLeft || side == SideRight) return own;
    const CSSLength inPage = side == SideTop ? marginTopInPage : marginBottomInPage;
    // A part of the page's height takes precedence and isn't stretched by the page's spacing; an
    // ordinary margin is.
    return resolveInPage(inPage).value_or(own * verticalSpaceFactor);
}

int32_t CSSStyle::getMarginUnit(int side) const { return isSide(side) ? margin[side].unit : 0; }

float CSSStyle::getPadding(int side, float base) const {
    if (!isSide(side)) return 0;
    const float own = resolveLength(padding[side], base);
    if (side == SideLeft || side == SideRight) return own;
    // Unlike margins, paddings are never stretched by verticalSpaceFactor.
    return resolveInPage(side == SideTop ? paddingTopInPage : paddingBottomInPage).value_or(own);
}

float CSSStyle::getBorderWidth(int side) const {
    if (!isSide(side) || border[side].style == BorderStyle::None) return 0;
    const CSSLength length = border[side].width;
    // A border with a style but no declared width, marked by -1, is 1 pixel wide.
    return std::abs(length.value + 1) <= tolerance ? 1 : resolveLength(length, 1);
}

float CSSStyle::getFrame(int side, float base) const { return getPadding(side, base) + getBorderWidth(side); }

float CSSStyle::getBoxEdge(int side, float base) const {
    return getMargin(side, base) + getBorderWidth(side) + getPadding(side, base);
}

float CSSStyle::getPositionOffset(int side, float base) const {
    const CSSLength offsets[] = {left, top, right, bottom};
    return isSide(side) ? resolveLength(offsets[side], base) : 0;
}

Point CSSStyle::getRelativeOffset(float width, float height) const {
    // Left wins over right and top over bottom. The opposite sides push backwards: right: 10px
    // gives -10.
    return {leftSet ? getPositionOffset(SideLeft, width) : -getPositionOffset(SideRight, width),
            topSet ? getPositionOffset(SideTop, height) : -getPositionOffset(SideBottom, height)};
}

bool CSSStyle::hasBorder() const {
    return std::any_of(border.begin(), border.end(),
                       [](const BorderSide& side) { return side.style != BorderStyle::None; });
}

bool CSSStyle::hasBorderRadius() const {
    return std::any_of(borderRadius.begin(), borderRadius.end(),
                       [](CSSLength radius) { return std::abs(radius.value) >= tolerance; });
}

void CSSStyle::getBorderRadius(std::array<float, 4>& radii, const Rect& box) const {
    // Percentages refer to the longer side for both axes, since a corner has a single radius: 50%
    // in a box of 200 by 100 is 100. The absolute values allow for boxes with swapped edges.
    const float base = std::max(std::abs(box.width()), std::abs(box.height()));
    for (size_t corner = 0; corner < radii.size(); ++corner)
        radii[corner] = resolveLength(borderRadius[corner], base);
}

bool CSSStyle::isOutOfFlow() const {
    return position == CSSPosition::Absolute || position == CSSPosition::Fixed || cssFloat != CSSFloat::None;
}

int32_t CSSStyle::invertColor(int32_t color, bool invert) {
    return invert ? int32_t(withTurnedBrightness(uint32_t(color))) : color;
}

int32_t CSSStyle::getTextColor(int32_t defaultColor, bool invert, int32_t time) const {
    return resolveColor(getAnimatedColor(time, color, CSSPropertyId::Color), defaultColor, invert);
}

bool CSSStyle::hasTransparentText() const {
    // An unset colour of -1 has an alpha of 0xFF and so isn't transparent.
    return uint32_t(color) >> 24 == transparent >> 24 || opacity <= 0;
}

int32_t CSSStyle::getTextStrokeColor(int32_t defaultColor, bool invert, int32_t time) const {
    // While animated, the outline looks up the keyframes' text colour, not one of its own.
    return resolveColor(getAnimatedColor(time, textStrokeColor, CSSPropertyId::Color), defaultColor, invert);
}

int32_t CSSStyle::getBorderColor(int side, int32_t defaultColor, bool invert, int32_t time) const {
    if (!isSide(side)) return resolveColor(-1, defaultColor, invert);
    // 0 is both the field's initial value and black, so black counts only when it was declared;
    // otherwise the default is used.
    const bool isGiven = border[side].color != 0 || isDeclared(sideColorIds[side]);
    const int32_t own = isGiven ? border[side].color : -1;
    return resolveColor(getAnimatedColor(time, own, sideColorIds[side]), defaultColor, invert);
}

int32_t CSSStyle::getBackgroundColor(int32_t pageColor, bool invert, bool fixedColor, bool blendWithPage,
                                     int32_t time) const {
    // An unset background of -1 comes out as opaque white here, and so passes for paper below.
    const int32_t own = withAlpha(getAnimatedColor(time, backgroundColor, CSSPropertyId::BackgroundColor));
    if (blendWithPage && pageColor == -1) return own;
    // The reader has chosen another paper, which lies there already.
    if (blendWithPage && !fixedColor && isPaper(own)) return int32_t(transparent | uint32_t(pageColor));
    // Inverted only after the test for paper, which needs the book's own colour.
    const int32_t shown = invertColor(own, invert);
    return blendWithPage && !fixedColor ? blend(pageColor, shown) : shown;
}

int32_t CSSStyle::getBackgroundColorValue() const {
    return backgroundColor == -1 ? int32_t(rgbMask) : backgroundColor;
}

bool CSSStyle::getBackgroundImageSize(float& imageWidth, float& imageHeight, float boxWidth,
                                      float boxHeight) const {
    const CSSLength wantedWidth = backgroundSize.width;
    const CSSLength wantedHeight = backgroundSize.height;
    const bool autoWidth = wantedWidth.unit == CSSLength::Auto;
    const bool autoHeight = wantedHeight.unit == CSSLength::Auto;
    // Nothing is written in this case, so the image's own size still stands.
    if (autoWidth && autoHeight) return false;

    const float ownWidth = imageWidth;
    const float ownHeight = imageHeight;
    imageWidth = resolveLength(wantedWidth, boxWidth);
    imageHeight = resolveLength(wantedHeight, boxHeight);
    // The automatic side follows the image's proportions: for an image of 400 by 200 a width of
    // 100 gives a height of 50. An image without extent gives 0 instead of a division by zero.
    if (autoWidth) imageWidth = ownHeight == 0 ? 0 : imageHeight * ownWidth / ownHeight;
    if (autoHeight) imageHeight = ownWidth == 0 ? 0 : imageWidth * ownHeight / ownWidth;
    return true;
}

bool CSSStyle::isCoveredByPicture() const {
    if (!backgroundImageExists) return false;
    if (backgroundSize.type == CSSBackgroundSize::Cover) return true;
    // Without a declaration a background repeats, as CSS has it.
    const bool isTiled =
        backgroundRepeat == BackgroundRepeat::Unset || backgroundRepeat == BackgroundRepeat::Repeat;
    return isTiled && backgroundSize.type != CSSBackgroundSize::Contain;
}

float getLineHeight(const CSSStyle& style) {
    float declared = style.resolveLength(style.lineHeight, style.fontSize);
    // Type of 20 with lines of 30 and a factor of 1.4 gives 20 + 10 * 1.4 = 34. The result is
    // never less than the font size, even where the declared height is.
    return std::max(style.fontSize, style.fontSize + (declared - style.fontSize) * style.verticalSpaceFactor);
}

}
