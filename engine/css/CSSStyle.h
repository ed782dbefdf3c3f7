#pragma once

#include "engine/base/Geometry.h"
#include "engine/css/CSSStyleSheet.h"
#include "engine/css/CSSValues.h"

#include <array>
#include <bitset>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {

class PageStyle;

// The sides of a box, as indexes.
enum Side : int { SideLeft, SideTop, SideRight, SideBottom };

struct BorderSide {
    CSSLength width{CSSLength::Em, -1}; // -1: not declared
    int32_t style = BorderStyle::None;
    int32_t color = 0;
    // The side is drawn in pieces that run from its corners: the start is the left or the upper one.
    bool hasCornerLengths = false;
    CSSLength startLength, endLength;
};

// What lengths on a fixed page may be parts of, in its pixels.
struct FixedPage {
    float width = 0, height = 0;
    float rootFontSize = 16;
    float rootLine = 1; // its height in parts of that
};

struct TransformAt {
    std::vector<CSSTransformFunction> functions;
    CSSTransformOrigin origin;
};

// The computed style of a label. Lengths stay as declared and are resolved when asked for, against the
// style's own font size and a base for percentages, so that a new font size needs no new parse.
// Colours are 0xAARRGGBB with -1 for "not set"; wherever a time is asked for, a negative one means "as it
// stands, without animation", others are milliseconds.
class CSSStyle {
public:
    // Font, text and list properties are inherited.
    int32_t baseFontSize = 1;
    float fontSize = 1;
    bool fixedFontSize = false; // follows the default font size, whatever the reader chose
    std::vector<std::string> fontFamilies;
    int32_t fontWeight = 400;
    int32_t fontStyle = 0; // 1 italic
    CSSFontSize fontSizeSpec;
    CSSLength lineHeight{CSSLength::Em, 1.5};
    bool hasLinesOfLength = false; // their height is no part of the type size
    CSSLength textIndent{CSSLength::Em, 2};
    int32_t color = -1;
    int32_t textAlign = TextAlign::Unset;
    int32_t verticalAlign = VerticalAlign::Baseline;
    CSSLength raise; // when that is ByLength
    int32_t textDecoration = TextDecoration::None;
    int32_t emphasisMark = 0; // the character that stands at each letter; 0 for none
    int32_t emphasisPosition = EmphasisPosition::OfLanguage;
    int32_t textTransform = TextTransform::None;
    int32_t fontVariant = FontVariant::Normal;
    int32_t whiteSpace = WhiteSpace::Normal;
    int32_t visibility = CSSVisibility::Visible;
    int32_t writingMode = WritingMode::Horizontal; // as the book has it: here all lines are horizontal
    int32_t quotes = CSSQuotes::OfLanguage;
    int32_t listStyleType = ListStyleType::Unset;
    // What the sheet writes beside the label's own text. The names of attributes that belong there stand
    // between two marks.
    std::string textBefore, textAfter;
    static constexpr char attributeMark = '\1';
    int32_t hasBoxBefore = 0, hasBoxAfter = 0;    // 1 when that has a size or a place of its own: an ornament
    int32_t writtenMarker = ListStyleType::Unset; // of the kind that stands before an item as text
    int32_t listStylePosition = ListStylePosition::Outside;
    std::string listStyleImage;

    // Of the shapes in drawings; inherited too.
    int32_t textAnchor = TextAlign::Unset;
    float drawnFontSize = 16; // of words, in the drawing's own pixels
    int32_t fill = 0;
    int32_t stroke = CSSPaint::None;
    std::string fillLink, strokeLink; // the ids of the gradients that take the place of these colours
    float fillOpacity = 1, strokeOpacity = 1, opacity = 1;
    int32_t fillRule = FillRule::Winding, clipRule = FillRule::Winding;
    float strokeWidth = 1;
    int32_t strokeCap = LineCap::Flat, strokeJoin = LineJoin::Miter;
    float miterLimit = 4;
    std::vector<float> dashes; // and gaps in turn; none for a line without gaps
    float dashOffset = 0;
    std::string clipLink;                          // the id of the shapes inside which it shows
    std::string markerStart, markerMid, markerEnd; // the ids of the shapes at the corners of lines

    // By side.
    std::array<CSSLength, 4> margin;
    std::array<CSSLength, 4> padding;
    std::array<BorderSide, 4> border;
    std::array<CSSLength, 4> borderRadius; // from the top left corner clockwise
    CSSLength width, height;
    CSSLength maxWidth, maxHeight; // 0 for none
    int32_t countsFrames = 0;      // 1 when width and height are those with borders and paddings
    float verticalSpaceFactor = 1; // of the page; stretches the margins above and below

    static constexpr int32_t HasColor = 1, HasPicture = 2;
    int32_t backgroundFlags = 0; // which of these is declared
    int32_t backgroundColor = -1;
    std::string backgroundImage;
    int32_t backgroundRepeat = BackgroundRepeat::Unset;
    CSSBackgroundSize backgroundSize;
    CSSBackgroundPosition backgroundPosition;
    CSSGradient backgroundGradient;
    int32_t showsInLetters = 0;        // 1 when the background does so alone
    std::vector<CSSShadow> boxShadows; // the first lies on top
    CSSShadow textShadow;

    int32_t cssFloat = CSSFloat::None;
    int32_t clear = CSSClear::None;
    int32_t clearAfter = CSSClear::None; // of what the sheet writes behind a box's contents
    int32_t position = CSSPosition::Unset;
    CSSLength top, bottom, left, right;
    bool leftSet = false, rightSet = false, topSet = false, bottomSet = false;
    int32_t layer = 0; // of a positioned box; higher ones cover lower ones
    int32_t overflow = CSSOverflow::Unset;
    int32_t display = CSSDisplay::Unset;
    CSSLength gap; // between the boxes of a row
    int32_t justifyContent = TextAlign::Unset;
    CSSClip clip;
    int32_t pageBreakBefore = PageBreak::Unset;
    int32_t pageBreakAfter = PageBreak::Unset;
    int32_t pageBreakInside = PageBreak::Unset;

    CSSLength letterSpacing, wordSpacing;
    CSSLength textStrokeWidth;
    int32_t textStrokeColor = -1;

    std::string animationName;
    int32_t animationDuration = 0; // milliseconds
    CSSTimingFunction animationTiming;
    int32_t animationDelay = 0;
    int32_t animationIterationCount = 1; // -1 without end
    int32_t animationDirection = 0;      // 1 back and forth
    std::shared_ptr<const CSSKeyframes> keyframes;
    std::vector<CSSTransformFunction> transform;
    CSSTransformOrigin transformOrigin;

    int32_t dropCapsLines = 2;
    int32_t imageCutVertical = ImageCut::None;
    int32_t imageCutHorizontal = ImageCut::None;
    int32_t verticalAlignInPage = AlignInPage::Unset;
    CSSLength marginTopInPage, marginBottomInPage, paddingTopInPage, paddingBottomInPage;
    std::string styleText; // all zq-style values

    // Lengths in px stay so: the document is laid out in pixels and scaled as a whole, whatever type size the
    // reader chose. Its pictures stand where they are put, at the left and without leading.
    void setKeepPixelUnits(bool keep);
    bool keepsPixelUnits() const { return keepPixelUnits; }
    void setFixedPage(const FixedPage& page) { fixedPage = page; }

    void setBaseFontSize(int32_t pixels);
    // The sheet gives the keyframes of an animation.
    void applyDeclarations(const CSSDeclarationMap& declarations, const CSSStyleSheet* sheet = nullptr);
    // Resolves the font size; returns the page's vertical space factor. Without a parent the size that it
    // led to before is kept in proportion to the page's.
    float computeFontSize(PageStyle& pageStyle, const CSSStyle* parent = nullptr);
    void inheritFrom(const CSSStyle* parent);
    // Larger words, such as initials, have the lines of the text around them where these have a length.
    void takeLinesOf(const CSSStyle& around);
    // Plain words on the baseline of a raised or lowered text are raised with it.
    void takeBaselineOf(const CSSStyle& around);
    void setFixedFontSize(bool fixed, PageStyle* pageStyle);
    void setWidthIfUnset(CSSLength length);
    // Positioned at one side, but at no height of its own.
    bool isMovedAside() const;
    // Positioned at a height of its own, on a page that flows.
    bool hasHeightOnPage() const;
    // Words stay beside those around them, as marks do.
    void returnToFlow(bool isInText);
    // Text that was light for the sake of a picture or colour behind it has none there any more, nor has what
    // it holds.
    void leaveBackdrop();
    bool hasLeftBackdrop() const { return leftBackdrop; }
    bool hasVisibleBackground() const;
    // As the page does with its root's.
    void takeBackgroundOf(const CSSStyle& other);
    // On a page that flows, where its text would lie over another one.
    void stayInPlace();
    // Positioned where no page is, or cut off to nothing: only to be read aloud.
    bool isOutOfSight() const;
    // As a framed label among the words of a box whose children stand in a row ("display: flex").
    void joinRow(const CSSStyle& row);
    // A page's number in a heading looks as it does elsewhere.
    void becomeMark(bool hasOwnWeight);
    // In parts of the page's type size.
    void resizeTo(float size);
    // Floats there instead, so that the text makes room for it.
    void floatAside(float pageWidth);
    // Solid borders for the sides that have none.
    void setDefaultBorder(int32_t leftColor, int32_t topColor, int32_t rightColor, int32_t bottomColor,
                          float width);
    // A copy for one label alone. It doesn't take the animation, the clip, the overflow and the text's
    // outline along.
    CSSStyle privateCopy() const;

    // Here or, when the property is inherited, for an ancestor.
    bool isDeclared(CSSPropertyId id) const;

    int32_t getTextAlign() const { return textAlign; }
    int32_t getVerticalAlign() const { return verticalAlign; }
    int32_t getFloat() const { return cssFloat; }

    float resolveLength(CSSLength length, float base) const;
    float getWidth(float base) const; // no more than the most
    float getHeight(float base) const;
    float getMargin(int side, float base) const;
    int32_t getMarginUnit(int side) const;
    // Whether its margins at two sides share the room that is left.
    bool isCentred(Side start = SideLeft, Side end = SideRight) const {
        return getMarginUnit(start) == CSSLength::Auto && getMarginUnit(end) == CSSLength::Auto;
    }
    float getPadding(int side, float base) const;
    float getBorderWidth(int side) const;
    // Border and padding.
    float getFrame(int side, float base) const;
    // Margin, border and padding together.
    float getBoxEdge(int side, float base) const;
    float getPositionOffset(int side, float base) const;
    // How far a relatively positioned box stands from its own place, in a box of that size.
    Point getRelativeOffset(float width, float height) const;

    bool hasBorder() const;
    void copySideValues(std::array<BorderSide, 4>& sides) const { sides = border; }
    bool hasBorderRadius() const;
    // From the top left corner clockwise.
    void getBorderRadius(std::array<float, 4>& radii, const Rect& box) const;

    // Also relatively: boxes in it may count from its place, and it may lie in a layer.
    bool isPositioned() const { return position != CSSPosition::Unset && position != CSSPosition::Static; }
    // Absolutely positioned, fixed or floating.
    bool isOutOfFlow() const;

    int32_t getTextColor(int32_t defaultColor, bool invert, int32_t time = -1) const;
    int32_t getTextStrokeColor(int32_t defaultColor, bool invert, int32_t time = -1) const;
    int32_t getBorderColor(int side, int32_t defaultColor, bool invert, int32_t time = -1) const;
    int32_t getBackgroundColor(int32_t pageColor, bool invert, bool fixedColor, bool blendWithPage,
                               int32_t time = -1) const;
    bool changesLetters() const { return textTransform != 0 || fontVariant != 0; }
    bool hasTransparentText() const;
    // White when none is declared.
    int32_t getBackgroundColorValue() const;
    static int32_t invertColor(int32_t color, bool invert);

    // Width and height come in as the image's own; false when they stay so.
    bool getBackgroundImageSize(float& width, float& height, float boxWidth, float boxHeight) const;
    // By its background; a single ornament covers nothing.
    bool isCoveredByPicture() const;

    bool isAnimated() const { return animationDuration > 0; }
    float getAnimationProgress(int32_t time) const;
    bool findKeyframes(int32_t time, float& progress, const CSSKeyframe*& from, const CSSKeyframe*& to) const;
    float easeProgress(float progress) const;
    int32_t getAnimatedColor(int32_t time, int32_t color, CSSPropertyId id) const;
    // How far the label has moved; false when it doesn't.
    bool getAnimatedOffset(int32_t time, float& dx, float& dy) const;
    void getTransformAt(TransformAt& transform, int32_t time) const;
    // Puts the transform of that time before the matrix; false when there is none. Its origin is the
    // caller's to apply.
    bool getAnimatedMatrix(TransformMatrix& matrix, const Rect& box, int32_t time) const;
    bool applyTransform(const TransformAt& transform, TransformMatrix& matrix, const Rect& box) const;
    // How its box moves at that time, with all that stands in it; nothing when it doesn't.
    std::optional<TransformMatrix> findTransform(const Rect& box, int32_t time) const;

private:
    static constexpr float pixelsPerEm = 16;

    void applyDeclaration(CSSPropertyId id, const CSSPropertyValue& value, const CSSStyleSheet* sheet);
    void applyOffset(CSSLength& offset, bool& isSet, const CSSPropertyValue& value);
    void applyHeight(const CSSPropertyValue& value);
    void applyBackgroundColor(const CSSPropertyValue& value);
    void applyBackgroundImage(const CSSPropertyValue& value);
    void applyBackgroundGradient(const CSSPropertyValue& value);
    void applyBorderPiece(int side, bool isStart, const CSSPropertyValue& value);
    void applyAnimationName(const CSSPropertyValue& value, const CSSStyleSheet* sheet);
    template <class T>
    void set(T& field, const CSSPropertyValue& value);
    float withoutFrames(float length, int start, int end, float base) const;
    CSSLength normalized(CSSLength length) const;
    CSSShadow normalized(CSSShadow shadow) const;
    std::vector<CSSShadow> normalized(std::vector<CSSShadow> shadows) const;
    CSSBackgroundPosition normalized(CSSBackgroundPosition place) const;
    CSSBackgroundSize normalized(CSSBackgroundSize size) const;
    CSSFontSize normalized(CSSFontSize size) const;
    std::vector<CSSTransformFunction> normalized(std::vector<CSSTransformFunction> functions) const;
    void moveBackgroundIntoLetters();
    std::optional<float> resolveInPage(CSSLength length) const;
    void setFontSize(float pixels);
    float getRootFontSize(PageStyle& pageStyle) const;
    const std::vector<CSSTransformFunction>& transformIn(const CSSKeyframe& frame) const;

    bool keepPixelUnits = false;
    bool leftBackdrop = false;
    FixedPage fixedPage;
    bool backgroundImageExists = false;
    std::bitset<size_t(CSSPropertyId::Count)> declared;
    float pageContentHeight = -1; // of the page that the font size was last computed for
};

// The height of a style's lines: the page's spacing stretches what the line has above its font size.
float getLineHeight(const CSSStyle& style);

// The eased progress at x on a timing curve.
float solveCubicBezierX(const CubicBezier& curve, float x);

// The marker of a list item; the index counts from 0. Type 0 is a plain disc.
std::u16string formatListMarker(int32_t type, int32_t depth, int32_t index);

std::string lengthToCSS(CSSLength length);
std::string backgroundSizeToCSS(const CSSBackgroundSize& size);
std::string backgroundPositionToCSS(const CSSBackgroundPosition& position);

}
