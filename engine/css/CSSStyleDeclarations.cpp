// How declarations become a computed style, and what a style takes over from its parent's.
#include "engine/css/CSSStyle.h"
#include "engine/files/ZLFile.h"

namespace engine {

namespace {

using Id = CSSPropertyId;

// A value of another type leaves the field as it was.
template <class T>
void assign(T& field, const CSSPropertyValue& value) {
    if (const T* parsed = std::get_if<T>(&value)) field = *parsed;
}

}

bool CSSStyle::isDeclared(CSSPropertyId id) const { return declared[size_t(id)]; }

// Has to be called before declarations are applied: it overwrites the font size and indent, and
// normalized goes by the flag. Passing false only clears the flag and restores nothing.
void CSSStyle::setKeepPixelUnits(bool keep) {
    keepPixelUnits = keep;
    if (!keep) return;
    fontSize = pixelsPerEm;
    fontSizeSpec = {CSSLength::Px, pixelsPerEm, CSSFontSize::Length};
    textIndent = {};
}

// Pixels become ems of this style's own font size, so that they grow with the text.
CSSLength CSSStyle::normalized(CSSLength length) const {
    const bool isShareOfPage = length.unit == CSSLength::PageWidth || length.unit == CSSLength::PageHeight;
    if (!keepPixelUnits && (isShareOfPage || length.pixels != 0)) return {}; // there pages have no size
    // Turned into rems first so that the next step can finish it: 2 root lines at a rootLine of
    // 1.2 become 2.4 rem.
    if (length.unit == CSSLength::RootLine) {
        length.unit = CSSLength::Rem;
        length.value *= fixedPage.rootLine;
    }
    // With pixel units the root font size is multiplied in and the pixel part added. Otherwise the
    // number is kept and counts in ems of this style.
    if (length.unit == CSSLength::Rem)
        return keepPixelUnits
                   ? CSSLength{CSSLength::Px, length.value * fixedPage.rootFontSize + length.pixels}
                   : CSSLength{CSSLength::Em, length.value};
    // Only reached with pixel units: 50 of a page 800 wide with -20 pixels gives 380.
    if (isShareOfPage) {
        const float whole = length.unit == CSSLength::PageWidth ? fixedPage.width : fixedPage.height;
        return {CSSLength::Px, whole * length.value / 100 + length.pixels};
    }
    if (keepPixelUnits || (length.unit != CSSLength::Px && length.unit != CSSLength::Pt)) return length;
    length = {CSSLength::Em, length.value / pixelsPerEm};
    // An em here is one of this style's own font size, so that size is divided out. If pixelsPerEm
    // is 16, 24 pixels are 1.5 em, and 0.75 em in a style whose font size is 2 em. The size is
    // read as it stands now, so it must be applied before the lengths that depend on it.
    if (fontSizeSpec.unit == CSSLength::Em && fontSizeSpec.value != 0) length.value /= fontSizeSpec.value;
    return length;
}

CSSShadow CSSStyle::normalized(CSSShadow shadow) const {
    shadow.offsetX = normalized(shadow.offsetX);
    shadow.offsetY = normalized(shadow.offsetY);
    shadow.blur = normalized(shadow.blur);
    shadow.spread = normalized(shadow.spread);
    return shadow;
}

std::vector<CSSShadow> CSSStyle::normalized(std::vector<CSSShadow> shadows) const {
    for (CSSShadow& shadow : shadows)
        shadow = normalized(shadow);
    return shadows;
}

CSSBackgroundPosition CSSStyle::normalized(CSSBackgroundPosition place) const {
    place.x = normalized(place.x);
    place.y = normalized(place.y);
    return place;
}

CSSBackgroundSize CSSStyle::normalized(CSSBackgroundSize size) const {
    size.width = normalized(size.width);
    size.height = normalized(size.height);
    return size;
}

// One relative to the parent's is settled when the style inherits.
CSSFontSize CSSStyle::normalized(CSSFontSize size) const {
    const bool isShareOfPage = size.unit == CSSLength::PageWidth || size.unit == CSSLength::PageHeight;
    if (isShareOfPage && !keepPixelUnits) return {};
    // Goes through the overload for lengths, which knows the page, and keeps the kind.
    if (isShareOfPage) return {CSSLength::Px, normalized(CSSLength{size.unit, size.value}).value, size.kind};
    // A relative size stays a bare factor until inheritFrom multiplies it by the parent's size.
    if (!keepPixelUnits || size.kind == CSSFontSize::Relative) return size;
    return {CSSLength::Px, size.value * pixelsPerEm, size.kind};
}

std::vector<CSSTransformFunction> CSSStyle::normalized(std::vector<CSSTransformFunction> functions) const {
    if (!keepPixelUnits) return functions;
    for (CSSTransformFunction& function : functions) {
        function.translateX = normalized(function.translateX);
        function.translateY = normalized(function.translateY);
    }
    return functions;
}

// Types that have an overload of normalized are converted after they are stored, the others stay
// as parsed. A new overload therefore takes effect for every property of its type that is set
// through here.
template <class T>
void CSSStyle::set(T& field, const CSSPropertyValue& value) {
    assign(field, value);
    if constexpr (requires { normalized(field); }) field = normalized(field);
}

void CSSStyle::applyOffset(CSSLength& offset, bool& isSet, const CSSPropertyValue& value) {
    set(offset, value);
    // An offset of auto counts as not set, so it also undoes an earlier one.
    isSet = offset.unit != CSSLength::Auto;
}

// Doesn't use set, because normalized drops shares of the page when there are no pixel units.
// There a height of 100 page units becomes 100 percent instead.
void CSSStyle::applyHeight(const CSSPropertyValue& value) {
    assign(height, value);
    const bool isShareOfPage = height.unit == CSSLength::PageHeight && height.pixels == 0;
    height =
        isShareOfPage && !keepPixelUnits ? CSSLength{CSSLength::Percent, height.value} : normalized(height);
}

// The flag is set for a clear colour as well; hasVisibleBackground tells the two apart.
void CSSStyle::applyBackgroundColor(const CSSPropertyValue& value) {
    assign(backgroundColor, value);
    backgroundFlags |= HasColor;
}

void CSSStyle::applyBackgroundImage(const CSSPropertyValue& value) {
    assign(backgroundImage, value);
    // An empty path takes the picture away but keeps a colour that was set before.
    backgroundFlags = backgroundImage.empty() ? backgroundFlags & HasColor : backgroundFlags | HasPicture;
    backgroundImageExists = !backgroundImage.empty() && ZLFile(backgroundImage).exists();
}

// Behind it, and where it can't be drawn, lies its first colour.
void CSSStyle::applyBackgroundGradient(const CSSPropertyValue& value) {
    assign(backgroundGradient, value);
    // A gradient without stops leaves the colour and flags alone.
    if (backgroundGradient.stops.empty()) return;
    backgroundColor = backgroundGradient.stops.front().color;
    backgroundFlags |= HasColor;
}

void CSSStyle::applyBorderPiece(int side, bool isStart, const CSSPropertyValue& value) {
    assign(isStart ? border[side].startLength : border[side].endLength, value);
    border[side].hasCornerLengths = true;
}

// The frames are looked up right here, so the sheet must hold them already. A name it doesn't know
// leaves null, which findKeyframes treats as no animation; without a sheet the former frames stay.
void CSSStyle::applyAnimationName(const CSSPropertyValue& value, const CSSStyleSheet* sheet) {
    assign(animationName, value);
    if (sheet) keyframes = sheet->getKeyframes(animationName);
}

// Applies the entries in the order of the map and marks those with a value as declared, which
// keeps inheritFrom from replacing them. An entry without a value isn't marked, so the parent's
// can still come in.
void CSSStyle::applyDeclarations(const CSSDeclarationMap& declarations, const CSSStyleSheet* sheet) {
    for (const auto& [id, value, isImportant] : declarations) {
        if (value) {
            declared.set(size_t(id));
            applyDeclaration(id, *value, sheet);
            // Read from the raw value, because the stored line height may have become ems and no
            // longer shows that it was an absolute length. takeLinesOf needs to know.
            const CSSLength* length = id == Id::LineHeight ? std::get_if<CSSLength>(&*value) : nullptr;
            if (length) hasLinesOfLength = length->unit == CSSLength::Px || length->unit == CSSLength::Pt;
        } else if (id == Id::ListStyleImage) {
            listStyleImage.clear();
        }
    }
    // This and the next step wait for the end of the loop, since they depend on several properties
    // that may come in any order.
    if (isAnimated()) opacity = 1; // what fades in is there from the start
    if (showsInLetters) moveBackgroundIntoLetters();
}

// They have the darkest of its colours, with which they can be read.
void CSSStyle::moveBackgroundIntoLetters() {
    showsInLetters = 0;
    // Here -1 stands for no colour.
    int32_t darkest = backgroundFlags & HasColor ? backgroundColor : -1;
    // Only a light colour gets replaced, so the search settles on the first stop that isn't light.
    for (const CSSGradient::Stop& stop : backgroundGradient.stops)
        if (isLightColor(darkest) && !isLightColor(stop.color)) darkest = stop.color;
    // A top byte of 1 marks a clear colour. The cast keeps the sign bit from being drawn into the
    // shift.
    const bool isClear = uint32_t(darkest) >> 24 == 1;
    // Text with a colour of its own keeps it if the background has none or a clear one.
    if (hasTransparentText() || (darkest != -1 && !isClear)) color = isClear ? -1 : darkest;
    // Otherwise inheritFrom would put the parent's colour over this one.
    declared.set(size_t(Id::Color));
    // The background now lives in the letters; left in place, it would also count as one of the
    // box.
    backgroundFlags = 0;
    backgroundImage.clear();
    backgroundImageExists = false;
    backgroundGradient = {};
}

bool CSSStyle::hasVisibleBackground() const {
    const bool isClear = uint32_t(backgroundColor) >> 24 == 1;
    return (backgroundFlags & HasPicture) || ((backgroundFlags & HasColor) && !isClear);
}

// Copies the background as a whole, since flags, colour and picture are only valid together. A new
// background field has to be added here and, if it can show, to moveBackgroundIntoLetters. What
// counts as declared doesn't change.
void CSSStyle::takeBackgroundOf(const CSSStyle& other) {
    backgroundFlags = other.backgroundFlags;
    backgroundColor = other.backgroundColor;
    backgroundImage = other.backgroundImage;
    backgroundImageExists = other.backgroundImageExists;
    backgroundRepeat = other.backgroundRepeat;
    backgroundSize = other.backgroundSize;
    backgroundPosition = other.backgroundPosition;
    backgroundGradient = other.backgroundGradient;
}

void CSSStyle::applyDeclaration(CSSPropertyId id, const CSSPropertyValue& value, const CSSStyleSheet* sheet) {
    switch (id) {
// The property list is expanded into the cases of the switch, so a property added there needs no
// code here unless it has a method of its own.
#define PROPERTY(id, name, text, field)                                                                      \
    case Id::id:                                                                                             \
        return set(field, value);
// For applying, an inherited property is like any other; inheritFrom gives the word its second
// meaning.
#define INHERITED PROPERTY
// The statement is pasted in as written and can use value and sheet.
#define APPLIED(id, name, text, statement)                                                                   \
    case Id::id:                                                                                             \
        return statement;
#include "engine/css/CSSProperties.inc"
    default:
        return;
    }
}

// Comes after this style's own declarations and needs a parent that has inherited already. What is
// taken over gets marked as declared, so it passes on to the next generation too.
void CSSStyle::inheritFrom(const CSSStyle* parent) {
    if (!parent) return;
    // The font size is settled first because the spacing below is scaled by it: a factor of 1.2
    // under a parent's 20 asks for 24.
    if (fontSizeSpec.kind == CSSFontSize::Relative && isDeclared(Id::FontSize))
        setFontSize(fontSizeSpec.value * parent->fontSize);

    const auto takesOver = [&](Id id) { return parent->isDeclared(id) && !isDeclared(id); };
    if (takesOver(Id::FontSize)) fontSize = parent->fontSize;
    if (takesOver(Id::LineHeight)) hasLinesOfLength = parent->hasLinesOfLength;
    // Remembered before the loop, which marks both as declared and would make the question false
    // afterwards.
    const bool takesLetterSpacing = takesOver(Id::LetterSpacing),
               takesWordSpacing = takesOver(Id::WordSpacing);
#define INHERITED(id, name, text, field)                                                                     \
    if (takesOver(Id::id)) {                                                                                 \
        field = parent->field;                                                                               \
        declared.set(size_t(Id::id));                                                                        \
    }
#include "engine/css/CSSProperties.inc"
    // As wide as there, though the letters may be larger here.
    const float scale = fontSize > 0 ? parent->fontSize / fontSize : 1;
    // With 0.1 em at a parent's size of 20 the gap is 2. At a size of 40 the scale is 0.5, and
    // 0.05 em is 2 again.
    if (takesLetterSpacing && letterSpacing.unit == CSSLength::Em) letterSpacing.value *= scale;
    if (takesWordSpacing && wordSpacing.unit == CSSLength::Em) wordSpacing.value *= scale;
}

// Lines given as a length keep their height when larger letters stand in them: 1.5 em at 16 is 24,
// and at 32 it becomes 0.75 em. An equal line height is taken as the sign that it came from
// around; smaller text keeps its value.
void CSSStyle::takeLinesOf(const CSSStyle& around) {
    const bool isOfText = hasLinesOfLength && lineHeight == around.lineHeight;
    if (isOfText && fontSize > around.fontSize) lineHeight.value *= around.fontSize / fontSize;
}

// Gives plain text inside raised or lowered text the same shift. Text with an alignment, visible
// background, border or vertical offset of its own is left alone.
void CSSStyle::takeBaselineOf(const CSSStyle& around) {
    const bool isMoved = around.verticalAlign == VerticalAlign::Super ||
                         around.verticalAlign == VerticalAlign::Sub ||
                         around.verticalAlign == VerticalAlign::ByLength;
    const bool isPlain = !hasVisibleBackground() && !hasBorder() && !topSet && !bottomSet;
    if (verticalAlign != VerticalAlign::Baseline || !isMoved || !isPlain) return;
    verticalAlign = around.verticalAlign;
    raise = around.raise;
    // The shift keeps its size: 0.5 em at 20 is 10, which is 1 em at a font size of 10.
    if (raise.unit == CSSLength::Em && fontSize > 0) raise.value *= around.fontSize / fontSize;
}

}
