// How declarations become a computed style, and what a style takes over from its parent's.
#include "engine/css/CSSStyle.h"
#include "engine/files/ZLFile.h"

namespace engine {

namespace {

using Id = CSSPropertyId;

uint16_t inheritableBit(Id id) {
    switch (id) {
    case Id::FontFamily:
        return 1 << 0;
    case Id::FontSize:
        return 1 << 1;
    case Id::LineHeight:
        return 1 << 2;
    case Id::TextAlign:
        return 1 << 3;
    case Id::VerticalAlign:
        return 1 << 4;
    case Id::TextIndent:
        return 1 << 5;
    case Id::Color:
        return 1 << 6;
    case Id::FontWeight:
        return 1 << 7;
    case Id::FontStyle:
        return 1 << 8;
    case Id::TextDecoration:
        return 1 << 9;
    case Id::WhiteSpace:
        return 1 << 10;
    case Id::ListStyleType:
        return 1 << 11;
    case Id::ListStylePosition:
        return 1 << 12;
    case Id::ListStyleImage:
        return 1 << 13;
    default:
        return 0;
    }
}

template <class T>
void assign(T& target, const CSSPropertyValue& value) {
    if (const T* parsed = std::get_if<T>(&value)) target = *parsed;
}

}

bool CSSStyle::isDeclared(CSSPropertyId id) const { return declared & inheritableBit(id); }

void CSSStyle::setKeepPixelUnits(bool keep) {
    keepPixelUnits = keep;
    if (!keep) return;
    fontSize = pixelsPerEm;
    fontSizeSpec = {CSSLength::Px, pixelsPerEm, CSSFontSize::Length};
}

// Pixels become ems of this style's own font size, so that they grow with the text.
CSSLength CSSStyle::normalized(CSSLength length) const {
    if (keepPixelUnits || (length.unit != CSSLength::Px && length.unit != CSSLength::Pt)) return length;
    length = {CSSLength::Em, length.value / pixelsPerEm};
    if (fontSizeSpec.unit == CSSLength::Em && fontSizeSpec.value != 0) length.value /= fontSizeSpec.value;
    return length;
}

CSSShadow CSSStyle::normalized(CSSShadow shadow) const {
    shadow.offsetX = normalized(shadow.offsetX);
    shadow.offsetY = normalized(shadow.offsetY);
    shadow.blur = normalized(shadow.blur);
    return shadow;
}

void CSSStyle::applyLength(CSSLength& target, const CSSPropertyValue& value) const {
    if (const auto* length = std::get_if<CSSLength>(&value)) target = normalized(*length);
}

void CSSStyle::applyFontSize(CSSFontSize size) {
    fontSizeSpec = size;
    // A size relative to the parent's is settled when the style inherits.
    if (!keepPixelUnits || size.kind == CSSFontSize::Relative) return;
    fontSizeSpec.value = size.value * pixelsPerEm;
    fontSizeSpec.unit = CSSLength::Px;
}

void CSSStyle::applyBorderPiece(int side, bool isStart, const CSSPropertyValue& value) {
    assign(isStart ? border[side].startLength : border[side].endLength, value);
    border[side].hasCornerLengths = true;
}

void CSSStyle::applyDeclarations(const CSSDeclarationMap& declarations, const CSSStyleSheet* sheet) {
    for (const auto& [id, value] : declarations) {
        if (value) {
            declared |= inheritableBit(id);
            applyDeclaration(id, *value, sheet);
        } else if (id == Id::ListStyleImage) {
            listStyleImage.clear();
        }
    }
}

void CSSStyle::applyDeclaration(CSSPropertyId id, const CSSPropertyValue& value, const CSSStyleSheet* sheet) {
    switch (id) {
    case Id::FontSize:
        if (const auto* size = std::get_if<CSSFontSize>(&value)) applyFontSize(*size);
        break;
    case Id::FontFamily:
        if (const auto* names = std::get_if<std::vector<std::string>>(&value))
            fontFamilies.insert(fontFamilies.end(), names->begin(), names->end());
        if (fontFamilies.empty()) declared &= ~inheritableBit(id);
        break;
    case Id::LineHeight:
        applyLength(lineHeight, value);
        break;
    case Id::TextAlign:
        assign(textAlign, value);
        break;
    case Id::VerticalAlign:
        assign(verticalAlign, value);
        break;
    case Id::Color:
        assign(color, value);
        break;
    case Id::TextIndent:
        applyLength(textIndent, value);
        break;
    case Id::FontWeight:
        assign(fontWeight, value);
        break;
    case Id::WhiteSpace:
        assign(whiteSpace, value);
        break;
    case Id::FontStyle:
        assign(fontStyle, value);
        break;
    case Id::TextDecoration:
        assign(textDecoration, value);
        break;

    case Id::MarginTop:
        applyLength(margin[SideTop], value);
        break;
    case Id::MarginBottom:
        applyLength(margin[SideBottom], value);
        break;
    case Id::MarginLeft:
        applyLength(margin[SideLeft], value);
        break;
    case Id::MarginRight:
        applyLength(margin[SideRight], value);
        break;
    case Id::PaddingTop:
        applyLength(padding[SideTop], value);
        break;
    case Id::PaddingBottom:
        applyLength(padding[SideBottom], value);
        break;
    case Id::PaddingLeft:
        applyLength(padding[SideLeft], value);
        break;
    case Id::PaddingRight:
        applyLength(padding[SideRight], value);
        break;
    case Id::Float:
        assign(cssFloat, value);
        break;
    case Id::Width:
        applyLength(width, value);
        break;
    case Id::Height:
        applyLength(height, value);
        break;

    case Id::BackgroundColor:
        assign(backgroundColor, value);
        backgroundFlags |= 1;
        break;
    case Id::BackgroundImage:
        assign(backgroundImage, value);
        backgroundFlags |= 2;
        backgroundImageExists = !backgroundImage.empty() && ZLFile(backgroundImage).exists();
        break;
    case Id::BackgroundRepeat:
        assign(backgroundRepeat, value);
        break;
    case Id::BackgroundPosition:
        assign(backgroundPosition, value);
        backgroundPosition.x = normalized(backgroundPosition.x);
        backgroundPosition.y = normalized(backgroundPosition.y);
        break;
    case Id::BackgroundSize:
        assign(backgroundSize, value);
        backgroundSize.width = normalized(backgroundSize.width);
        backgroundSize.height = normalized(backgroundSize.height);
        break;

    case Id::BorderTopWidth:
        applyLength(border[SideTop].width, value);
        break;
    case Id::BorderRightWidth:
        applyLength(border[SideRight].width, value);
        break;
    case Id::BorderBottomWidth:
        applyLength(border[SideBottom].width, value);
        break;
    case Id::BorderLeftWidth:
        applyLength(border[SideLeft].width, value);
        break;
    case Id::BorderTopStyle:
        assign(border[SideTop].style, value);
        break;
    case Id::BorderRightStyle:
        assign(border[SideRight].style, value);
        break;
    case Id::BorderBottomStyle:
        assign(border[SideBottom].style, value);
        break;
    case Id::BorderLeftStyle:
        assign(border[SideLeft].style, value);
        break;
    case Id::BorderTopColor:
        assign(border[SideTop].color, value);
        break;
    case Id::BorderRightColor:
        assign(border[SideRight].color, value);
        break;
    case Id::BorderBottomColor:
        assign(border[SideBottom].color, value);
        break;
    case Id::BorderLeftColor:
        assign(border[SideLeft].color, value);
        break;
    case Id::BorderTopLeftRadius:
        applyLength(borderRadius[0], value);
        break;
    case Id::BorderTopRightRadius:
        applyLength(borderRadius[1], value);
        break;
    case Id::BorderBottomRightRadius:
        applyLength(borderRadius[2], value);
        break;
    case Id::BorderBottomLeftRadius:
        applyLength(borderRadius[3], value);
        break;
    case Id::BorderLengthTopLeft:
        applyBorderPiece(SideTop, true, value);
        break;
    case Id::BorderLengthTopRight:
        applyBorderPiece(SideTop, false, value);
        break;
    case Id::BorderLengthRightTop:
        applyBorderPiece(SideRight, true, value);
        break;
    case Id::BorderLengthRightBottom:
        applyBorderPiece(SideRight, false, value);
        break;
    case Id::BorderLengthBottomLeft:
        applyBorderPiece(SideBottom, true, value);
        break;
    case Id::BorderLengthBottomRight:
        applyBorderPiece(SideBottom, false, value);
        break;
    case Id::BorderLengthLeftTop:
        applyBorderPiece(SideLeft, true, value);
        break;
    case Id::BorderLengthLeftBottom:
        applyBorderPiece(SideLeft, false, value);
        break;

    case Id::Clip:
        assign(clip, value);
        break;
    case Id::DropCapsLines:
        assign(dropCapsLines, value);
        break;
    case Id::ListStyleType:
        assign(listStyleType, value);
        break;
    case Id::ListStylePosition:
        assign(listStylePosition, value);
        break;
    case Id::ListStyleImage:
        assign(listStyleImage, value);
        break;
    case Id::PageBreakBefore:
        assign(pageBreakBefore, value);
        break;
    case Id::PageBreakAfter:
        assign(pageBreakAfter, value);
        break;
    case Id::PageBreakInside:
        assign(pageBreakInside, value);
        break;
    case Id::BoxShadow:
        assign(boxShadow, value);
        boxShadow = normalized(boxShadow);
        break;
    case Id::TextShadow:
        assign(textShadow, value);
        textShadow = normalized(textShadow);
        break;
    case Id::Clear:
        assign(clear, value);
        break;
    case Id::Position:
        assign(position, value);
        break;
    case Id::Top:
        applyLength(top, value);
        topSet = top.unit != CSSLength::Auto;
        break;
    case Id::Bottom:
        applyLength(bottom, value);
        bottomSet = bottom.unit != CSSLength::Auto;
        break;
    case Id::Left:
        applyLength(left, value);
        leftSet = left.unit != CSSLength::Auto;
        break;
    case Id::Right:
        applyLength(right, value);
        rightSet = right.unit != CSSLength::Auto;
        break;
    case Id::Overflow:
        assign(overflow, value);
        break;
    case Id::Display:
        assign(display, value);
        break;
    case Id::LetterSpacing:
        applyLength(letterSpacing, value);
        break;
    case Id::WordSpacing:
        applyLength(wordSpacing, value);
        break;

    case Id::AnimationName:
        assign(animationName, value);
        if (sheet) keyframes = sheet->getKeyframes(animationName);
        break;
    case Id::AnimationDuration:
        assign(animationDuration, value);
        break;
    case Id::AnimationTimingFunction:
        assign(animationTiming, value);
        break;
    case Id::AnimationDelay:
        assign(animationDelay, value);
        break;
    case Id::AnimationIterationCount:
        assign(animationIterationCount, value);
        break;
    case Id::AnimationDirection:
        assign(animationDirection, value);
        break;
    case Id::Transform:
        assign(transform, value);
        break;
    case Id::TransformOrigin:
        assign(transformOrigin, value);
        break;
    case Id::TextStrokeWidth:
        assign(textStrokeWidth, value);
        break;
    case Id::TextStrokeColor:
        assign(textStrokeColor, value);
        break;

    case Id::ImageCutVertical:
        assign(imageCutVertical, value);
        break;
    case Id::ImageCutHorizontal:
        assign(imageCutHorizontal, value);
        break;
    case Id::VerticalAlignInPage:
        assign(verticalAlignInPage, value);
        break;
    case Id::MarginTopInPage:
        assign(marginTopInPage, value);
        break;
    case Id::MarginBottomInPage:
        assign(marginBottomInPage, value);
        break;
    case Id::PaddingTopInPage:
        assign(paddingTopInPage, value);
        break;
    case Id::PaddingBottomInPage:
        assign(paddingBottomInPage, value);
        break;
    case Id::Style:
        if (const auto* text = std::get_if<std::string>(&value)) styleText += *text;
        break;
    default:
        break;
    }
}

void CSSStyle::inheritFrom(const CSSStyle* parent) {
    if (!parent) return;
    if (fontSizeSpec.kind == CSSFontSize::Relative && isDeclared(Id::FontSize))
        setFontSize(fontSizeSpec.value * parent->fontSize);

    const uint16_t taken = parent->declared & ~declared;
    const auto takeOver = [&](Id id, auto CSSStyle::*field) {
        if (taken & inheritableBit(id)) this->*field = parent->*field;
    };
    takeOver(Id::FontFamily, &CSSStyle::fontFamilies);
    takeOver(Id::FontSize, &CSSStyle::fontSize);
    takeOver(Id::FontSize, &CSSStyle::fontSizeSpec);
    takeOver(Id::LineHeight, &CSSStyle::lineHeight);
    takeOver(Id::TextAlign, &CSSStyle::textAlign);
    takeOver(Id::VerticalAlign, &CSSStyle::verticalAlign);
    takeOver(Id::TextIndent, &CSSStyle::textIndent);
    takeOver(Id::Color, &CSSStyle::color);
    takeOver(Id::FontWeight, &CSSStyle::fontWeight);
    takeOver(Id::FontStyle, &CSSStyle::fontStyle);
    takeOver(Id::TextDecoration, &CSSStyle::textDecoration);
    takeOver(Id::WhiteSpace, &CSSStyle::whiteSpace);
    takeOver(Id::ListStyleType, &CSSStyle::listStyleType);
    takeOver(Id::ListStylePosition, &CSSStyle::listStylePosition);
    takeOver(Id::ListStyleImage, &CSSStyle::listStyleImage);
    declared |= taken;
}

}
