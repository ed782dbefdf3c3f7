/*
 * Paints the letters of a page and the lines that decorate them. An element's index leads to the
 * character to show, by way of joined characters, Arabic forms and letter case, and then to a
 * glyph picture or, for some text in drawings, to an outline. takeStyle fills the state that
 * drawing and measuring share (style, font, size, colour), so it has to run for a label before
 * anything of that label is measured or painted. It returns early for an unchanged label, which is
 * why code that shrinks the size for a moment must put it back.
 */
#include "engine/draw/TextPainter.h"

#include "engine/book/Settings.h"
#include "engine/canvas/PaintLimit.h"
#include "engine/css/CSSStyle.h"
#include "engine/css/Colours.h"
#include "engine/draw/GradientPaint.h"
#include "engine/fonts/CZQFontEngine.h"
#include "engine/fonts/GlyphCache.h"
#include "engine/fonts/TextMeasure.h"
#include "engine/html/CHtmlSnippetOutputSystem.h"
#include "engine/layout/BasePage.h"
#include "engine/layout/DocumentLayout.h"
#include "engine/layout/LineFiller.h"
#include "engine/model/AltText.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/LetterCase.h"
#include "engine/model/TextElement.h"
#include "engine/readers/BaseReader.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/text/ArabicForms.h"
#include "engine/text/Characters.h"
#include "engine/text/ChineseForms.h"
#include "engine/text/Unicode.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <string_view>
#include <utility>

#include <unicode/uchar.h>

namespace engine {

namespace {

constexpr int ElementsAhead = 10000;
constexpr size_t MostGlyphsAhead = 256;
constexpr float LargestSizeAhead = 128;

// Colour is left out because drawGlyph sets it on the brush, so labels that differ only in colour
// share their glyph pictures.
bool haveSameFont(const CSSStyle& one, const CSSStyle& other) {
    return one.fontSize == other.fontSize && one.fontWeight == other.fontWeight &&
           one.fontStyle == other.fontStyle && one.fontFamilies == other.fontFamilies;
}

}

TextPainter::TextPainter(PageCanvas& canvas)
    : canvas(canvas), isTraditional(Settings::getInstance().isBig5EncodingEnabled()) {}

char32_t TextPainter::shownForm(char32_t character) const {
    return withoutFlags(isTraditional ? convertCharToTraditional(character) : character);
}

// The form of an Arabic letter depends on its neighbours, so the word around it is gathered first:
// at most ArabicReach letters on either side, stopping at a space, a change of block or a missing
// element. The letter's position within that word then goes to findArabicForm.
char32_t TextPainter::findArabicLetter(int index) const {
    const auto hasSpaceBefore = [&](int i) {
        const BaseElement *own = canvas.reader.getElement(i), *before = canvas.reader.getElement(i - 1);
        return !own || !before || own->followsSpace() || own->getBlock() != before->getBlock();
    };
    constexpr int most = ArabicReach;
    int start = index, end = index + 1;
    while (index - start < most && !hasSpaceBefore(start))
        --start;
    while (end - index <= most && !hasSpaceBefore(end))
        ++end;
    std::u32string word;
    for (int i = start; i < end; ++i)
        word += getCharacter(*canvas.reader.getElement(i));
    return findArabicForm(word, static_cast<size_t>(index - start));
}

// Arabic letters skip the letter-case rules. Otherwise the style may change the letter according
// to the elements on both sides, and shownForm is applied to the result, after the case.
ShownLetter TextPainter::shownLetter(const BaseElement& element, int index) const {
    if (isArabicLetter(getCharacter(element))) return {findArabicLetter(index)};
    const BaseLabel* label = element.getLabel();
    const CSSStyle* own = label == styledLabel ? style : label ? label->getComputedStyle() : nullptr;
    if (!own || !own->changesLetters()) return {shownForm(getCharacter(element))};
    ShownLetter letter = getShownLetter(element, canvas.reader.getElement(index - 1),
                                        canvas.reader.getElement(index + 1), *own);
    letter.character = shownForm(letter.character);
    return letter;
}

void TextPainter::takeStyle(const BaseLabel& label, bool isWestern) {
    // The colour also depends on isInDrawing, so a caller that changes isInDrawing must set
    // styledLabel to null to get past this return.
    if (&label == styledLabel && isWestern == western) return;
    const CSSStyle* labelStyle = label.getComputedStyle();
    // Labels may share one computed style; then font and size stay, and just the colours below are
    // worked out anew. A label without a style leaves the old font in place, which is why
    // drawCharacter checks style as well.
    if (labelStyle && (labelStyle != style || isWestern != western)) {
        FontSlot slot = isWestern ? FontSlot::Latin : FontSlot::Chinese;
        font = canvas.fonts.selectFont(labelStyle->fontFamilies, slot, labelStyle->fontWeight,
                                       labelStyle->fontStyle);
        size = std::trunc(labelStyle->fontSize);
        hasShadowOrOutline = labelStyle->textShadow.present ||
                             labelStyle->resolveLength(labelStyle->textStrokeWidth, 0) > 0.001f;
    }
    styledLabel = &label;
    style = labelStyle;
    western = isWestern;
    night = canvas.isNight(label);
    isInverted = night && canvas.isTextInverted(label);
    if (style)
        colour = canvas.shownColour(
            style->getTextColor(canvas.defaultTextColour(label), isInverted, canvas.animationTime), night);
    if (style && night && style->color != -1 && !canvas.standsInColouredBox(label))
        colour = liftedFrom(static_cast<uint32_t>(canvas.colours.background), colour);
    // Opacity scales the alpha byte alone: 0xFF at an opacity of 0.5 gives 127.5, cut to 0x7F.
    if (style && !isInDrawing && style->opacity < 1)
        colour = (colour & 0xFFFFFF) |
                 static_cast<uint32_t>(static_cast<float>(colour >> 24) * style->opacity) << 24;
    // In a drawing, a declared fill takes the place of the text colour, unless it is none or
    // refers to the text colour itself. It is made opaque first; at night its brightness is turned
    // and then softened.
    const bool hasPaint = style && style->isDeclared(CSSPropertyId::Fill) && style->fill != CSSPaint::None;
    if (isInDrawing && hasPaint && style->fill != CSSPaint::OfText) {
        const uint32_t fill = 0xFF000000 | (static_cast<uint32_t>(style->fill) & 0xFFFFFF);
        colour = night ? canvas.softened(withTurnedBrightness(fill)) : fill;
    }
}

// Those that begin with the element, as the layout has them.
JoinedCharacters TextPainter::findJoined(int index) const {
    const BaseElement& first = *canvas.reader.getElement(index);
    const BaseElement* next = canvas.reader.getElement(index + 1);
    if (!mayJoin(getCharacter(first), next ? getCharacter(*next) : 0)) return {};
    char32_t text[MostJoined] = {getCharacter(first)};
    size_t length = 1;
    // At most MostJoined characters are gathered, the size of the array. A space, another label or
    // something other than text ends the run, since joined characters are drawn as one, in a
    // single style.
    for (; next && length < MostJoined; next = canvas.reader.getElement(index + static_cast<int>(length))) {
        if (!next->isText() || next->followsSpace() || next->getLabel() != first.getLabel()) break;
        text[length++] = getCharacter(*next);
    }
    return canvas.fonts.findJoined({text, length});
}

// When several characters join, the first element draws the joined form and the rest show no
// letter: three joined from index 40 set joinedStart to 40 and joinedEnd to 43, so 41 and 42 stay
// empty. This relies on the first being drawn before the rest.
void TextPainter::drawElement(int index, const Rect& place, bool runsLeft) {
    const BaseElement& element = *canvas.reader.getElement(index);
    const bool showsNothing = index > joinedStart && index < joinedEnd;
    const JoinedCharacters joined = showsNothing ? JoinedCharacters{} : findJoined(index);
    if (joined.length > 0) {
        joinedStart = index;
        joinedEnd = index + static_cast<int>(joined.length);
    }
    ShownLetter letter = showsNothing        ? ShownLetter()
                         : joined.length > 0 ? ShownLetter{joined.shown}
                                             : shownLetter(element, index);
    if (runsLeft && !element.isInRubyText()) // brackets open to the other side
        letter.character = static_cast<char32_t>(u_charMirror(static_cast<UChar32>(letter.character)));
    if (element.getQuotes().isEmpty())
        drawElement(element, letter, place);
    else
        drawQuoted(element, letter, place);
}

// Quotation marks and the like take their room from the element beside them.
void TextPainter::drawQuoted(const BaseElement& element, ShownLetter letter, const Rect& place) {
    using Mark = BaseElement::Mark;
    // Besides giving the width, this leaves the mark's font and colour taken, which drawCharacter
    // in drawMarks relies on.
    const auto measure = [&](const Mark& mark) {
        takeStyle(*mark.label, mark.isWestern());
        if (!font) return 0.0f;
        return std::trunc(
            getAdvance(*canvas.fonts.fontFor(font, mark.character).face, mark.character, style->fontSize));
    };
    // A mark from another label may be raised or lowered by its own amount, so the element's shift
    // is taken off and the mark's put on.
    const auto findBaseline = [&](const Mark& mark) {
        if (mark.label == element.getLabel() || mark.label == element.getTagLabel()) return place.bottom;
        return place.bottom - findTextShift(element.getLabel()) + findTextShift(mark.label);
    };
    const auto drawMarks = [&](const std::vector<Mark>& marks, float left) {
        for (const Mark& mark : marks) {
            const float width = measure(mark);
            drawCharacter(mark.character, {left, findBaseline(mark)});
            left += width;
        }
        return left;
    };
    if (!element.getLabel()) return;
    const std::vector<Mark> after = element.getMarksAfter();
    // Marks behind the element are set against the right edge, those before it against the left,
    // and the element gets what remains. In a place from 100 to 160 with a mark of width 10 on
    // each side, the marks start at 150 and 100 and the letter's place runs from 110 to 150.
    float right = place.right;
    for (const Mark& mark : after)
        right -= measure(mark);
    drawMarks(after, right);
    drawElement(element, letter,
                {drawMarks(element.getMarksBefore(), place.left), place.top, right, place.bottom});
}

void TextPainter::drawElement(const BaseElement& element, ShownLetter letter, const Rect& place) {
    if (!element.getLabel() || !letter.character) return;
    takeStyle(*element.getLabel(), element.isWestern());
    if (style && style->emphasisMark && !element.isInRubyText()) {
        drawEmphasis(*element.getLabel(), letter.character, place);
        // The emphasis mark took the Latin font, so the letter's own is taken back.
        takeStyle(*element.getLabel(), element.isWestern());
    }
    if (!letter.isSmallCapital) return drawCharacter(letter.character, {place.left, place.bottom});
    const float fullSize = std::exchange(size, smallCapitalSize(size));
    drawCharacter(letter.character, {place.left, place.bottom});
    size = fullSize;
}

// A mark of half the size above or below a letter, but not at punctuation.
void TextPainter::drawEmphasis(const BaseLabel& label, char32_t letter, const Rect& place) {
    if (!u_isalnum(static_cast<UChar32>(letter))) return;
    const auto mark = static_cast<char32_t>(style->emphasisMark);
    const bool isBelow = style->emphasisPosition == EmphasisPosition::OfLanguage
                             ? label.findLanguage().starts_with("zh")
                             : style->emphasisPosition == EmphasisPosition::Under;
    constexpr float above = 0.9f, below = 0.45f; // from one baseline to the other, in em
    // At size 20 the baseline of a mark above lies 18 higher than the letter's, that of a mark
    // below 9 lower.
    const float y = place.bottom + size * (isBelow ? below : -above);
    takeStyle(label, true); // whose dots are round and large
    if (!font) return;
    const float fullSize = std::exchange(size, std::trunc(size / 2));
    const float width = getAdvance(*canvas.fonts.fontFor(font, mark).face, mark, size);
    drawCharacter(mark, {(place.left + place.right - width) / 2, y});
    size = fullSize;
}

// takeStyle gives other colours inside a drawing, so the remembered label is dropped on the way in
// and again on the way out. Text that drawAsShape declines is drawn as glyphs under the line's
// zoom.
void TextPainter::drawZoomed(int index, const Rect& place, const PageLine& line) {
    if (isInDrawing != line.isInDrawing()) styledLabel = nullptr;
    isInDrawing = line.isInDrawing();
    if (!isInDrawing || !drawAsShape(index, place, line)) {
        const ZoomScope zoomed(canvas, line.getScale(), {place.left, place.bottom}, line.getTurn());
        // The zoom widens the place again, so the width is divided first: 30 at a scale of 1.5
        // becomes 20, which the zoom brings back to 30.
        const float right = place.left + place.width() / line.getScale(); // in the letters' own size
        drawElement(index, {place.left, place.top, right, place.bottom});
    }
    if (isInDrawing) styledLabel = nullptr;
    isInDrawing = false;
}

// With a gradient or an outline, as a drawing's shapes. False when it has neither.
bool TextPainter::drawAsShape(int index, const Rect& place, const PageLine& line) {
    // Each return of false comes before anything is painted, so drawZoomed can draw the letter as
    // a glyph instead without doubling it.
    const BaseElement& element = *canvas.reader.getElement(index);
    const auto [character, isSmallCapital] = shownLetter(element, index);
    if (!element.getLabel() || isInvisible(character)) return false;
    takeStyle(*element.getLabel(), element.isWestern());
    if (!style || !font || findJoined(index).length > 0) return false;
    const bool isFilled = style->fill != CSSPaint::None, isOutlined = style->stroke != CSSPaint::None;
    // A plain fill is left to the glyphs. Text with neither fill nor outline goes on and returns
    // true with nothing painted, which keeps it from being drawn as a glyph.
    if (isFilled && !isOutlined && style->fillLink.empty()) return false;
    if (drawnText.run != element.getLabel()) drawnText = findDrawnText(*element.getLabel());
    if (!drawnText.drawing) return false;

    const Point baseline{place.left, place.bottom};
    // From the letter's own origin to its baseline, then through the line's zoom, then from the
    // page into the drawing's units. Bounds and stroke width are in those units too; the scope
    // below takes everything back to the page.
    TransformMatrix letter{1, 0, 0, 1, baseline.x, baseline.y};
    TransformMatrix::concat(letter, makeZoom(line.getScale(), baseline, line.getTurn()), letter);
    TransformMatrix::concat(letter, drawnText.fromPage, letter);
    auto outline = canvas.output.createPath();
    addGlyphOutline(canvas.fonts.fontFor(font, character), character,
                    isSmallCapital ? smallCapitalSize(size) : size, letter, *outline);
    const TransformScope plane(canvas, drawnText.toPage);
    const GradientPaint inside{*drawnText.drawing, style->fillLink, drawnText.bounds, style->fillOpacity,
                               night};
    if (isFilled && !inside.fill(canvas, *outline)) {
        canvas.output.getBrush().setColor(colour);
        canvas.output.fillPath(*outline);
    }
    if (!isOutlined) return true;
    IZQOutputPen& pen = canvas.output.getPen();
    const int32_t stroke = style->stroke == CSSPaint::OfText ? style->color : style->stroke;
    pen.setColor(drawnColour(canvas, stroke == -1 ? 0 : stroke, style->strokeOpacity, night));
    pen.setWidth(style->strokeWidth);
    pen.setDashStyle(IZQOutputPen::Solid);
    const GradientPaint edge{*drawnText.drawing, style->strokeLink, drawnText.bounds, style->strokeOpacity,
                             night};
    // GradientPaint fills areas, so a copy of the outline is widened to the shape of the stroke
    // and filled. The pen must have its width by then. Without a link, or if the fill returns
    // false, the outline is stroked in the pen's colour.
    auto border = style->strokeLink.empty() ? nullptr : canvas.output.createPath(outline.get());
    if (border) border->widen(pen);
    if (!border || !edge.fill(canvas, *border)) canvas.output.strokePath(*outline);
    return true;
}

// Climbs from the run's parent to the enclosing svg, adding up the transforms on the way, and
// measures the text's bounds in the drawing's units. drawing is set last: while it is null, the
// matrices and bounds must not be relied on.
TextPainter::DrawnText TextPainter::findDrawnText(const BaseLabel& run) const {
    DrawnText found{&run, nullptr, {}, {}, {}};
    // Parts without a place of their own belong to the text around them.
    const BaseLabel* text = run.getParent();
    const auto hasPlace = [](const BaseLabel& label) {
        return std::ranges::any_of(std::initializer_list<std::string_view>{"x", "y", "transform"},
                                   [&](auto name) { return label.getAttributes()->find(name) != nullptr; });
    };
    // The bounds are measured over the text found here, so that a gradient runs across all of it
    // and doesn't start afresh in each part.
    while (text && isDrawnGroup(*text) && !hasPlace(*text))
        text = text->getParent();
    const BaseLabel* outer = text;
    for (; outer && isDrawnGroup(*outer); outer = outer->getParent())
        TransformMatrix::concat(found.toPage, getDrawnTransform(*outer).value_or(TransformMatrix()),
                                found.toPage);
    if (!outer || outer->getKind() != TagKind::Svg) return found;
    const PageLine* line = canvas.page.getLine(canvas.page.findLineByElementIndex(outer->getStartIndex()));
    if (!line) return found;

    const auto& drawing = static_cast<const CSVGLabel&>(*outer);
    TransformMatrix::concat(
        found.toPage,
        drawing.getPlaneIn(line->getPlace(outer->getStartIndex()), canvas.layout.getPictureScale()),
        found.toPage);
    const auto lines = canvas.page.findLinesForRange(text->getStartIndex(), text->getEndIndex());
    // A transform that can't be inverted, such as a scale of zero, leaves no way from the page to
    // the drawing's units, and text without lines on this page has no bounds.
    if (!found.toPage.invert(found.fromPage) || lines.first < 0) return found;
    found.bounds = found.fromPage.mapRect(canvas.page.getBounds(lines.first, lines.last));
    found.drawing = &drawing;
    return found;
}

void TextPainter::describe(const BaseElement& element, const Rect& place, int index) {
    if (!element.getLabel()) return;
    takeStyle(*element.getLabel(), element.isWestern());
    if (!style) return;
    HtmlTextStyle shown{style->fontFamilies,   static_cast<int>(size), colour,
                        style->fontStyle == 1, style->fontWeight,      western};
    canvas.snippet->addText(element, place, index, shown);
}

// Fonts have discs and squares as large as a Chinese character; beside a list they would shout.
void TextPainter::drawMarker(const BaseElement& element, const Rect& place) {
    constexpr std::u32string_view shapes = U"●○■";
    char32_t character = getCharacter(element);
    if (!element.getLabel() || shapes.find(character) == std::u32string_view::npos)
        return drawElement(element, {shownForm(character)}, place);
    constexpr float share = 0.45f, middleOfShape = 0.38f, middleOfLine = 0.32f; // of the font size
    takeStyle(*element.getLabel(), element.isWestern());
    float fullSize = std::exchange(size, std::round(size * share));
    // The size serves as the width of the shape. At a font size of 20 the shape gets size 9: in a
    // place from 0 to 20 it starts at 5.5, and its baseline lies 6.4 - 3.42, about 3, above the
    // line's, which brings the two middles together.
    float x = (place.left + place.right - size) / 2;
    drawCharacter(character, {x, place.bottom - middleOfLine * fullSize + middleOfShape * size});
    size = fullSize;
}

uint32_t TextPainter::colourOf(const BaseLabel& label) {
    takeStyle(label, western);
    return colour;
}

// In whole pixels, as the layout sets text.
float TextPainter::takeAdvance(const BaseLabel& label, char32_t character) {
    // Leaves the label and the character's font taken, so drawCharacter can follow at once.
    // Without a font the advance is 0.
    takeStyle(label, isWesternChar(character, true));
    return font ? std::trunc(getAdvance(*canvas.fonts.fontFor(font, character).face, character, size)) : 0;
}

void TextPainter::drawAltText(const BaseLabel& picture, std::string_view text, const Rect& rect) {
    const auto advanceOf = [&](char32_t character) { return takeAdvance(picture, shownForm(character)); };
    Rect line = rect;
    for (const std::string& words : breakAltText(text, rect.width(), advanceOf)) {
        drawFieldText(picture, words, line);
        line.top += AltTextLines::distance * size;
    }
}

// Measures first, then draws. Text that doesn't end before the right edge gives up room for three
// dots. In a field from 0 to 100 with dots of 4, twelve letters of 10 reach the edge, so right
// becomes 88: eight are drawn up to 80, the ninth would end at 90, and dots follow at 80, 84 and
// 88. Six such letters end at 60 and get no dots.
void TextPainter::drawFieldText(const BaseLabel& field, std::string_view text, const Rect& rect) {
    float x = rect.left;
    auto select = [&](char32_t character) { return takeAdvance(field, character); };
    float dot = select(U'.'), whole = rect.left;
    for (size_t position = 0; position < text.size() && whole < rect.right;)
        whole += select(shownForm(decodeUtf8Char(text, position)));
    const float right = whole < rect.right ? rect.right : rect.right - 3 * dot;
    for (size_t position = 0; position < text.size();) {
        char32_t character = shownForm(decodeUtf8Char(text, position));
        float end = x + select(character);
        Point baseline{x, rect.top + 0.85f * size};
        if (end < right) {
            drawCharacter(character, baseline);
            x = end;
            continue;
        }
        // The character that didn't fit may have taken the Chinese font, so the dot's is taken
        // back.
        select(U'.');
        for (int i = 0; i < 3; ++i)
            drawCharacter(U'.', {baseline.x + static_cast<float>(i) * dot, baseline.y});
        return;
    }
}

void TextPainter::drawHyphen(const BaseElement& lastElement, const Rect& place) {
    if (!lastElement.getLabel()) return;
    takeStyle(*lastElement.getLabel(), true);
    drawCharacter(U'-', {place.right, place.bottom});
}

void TextPainter::drawCharacter(char32_t character, Point baseline) {
    if (!style || !font || isInvisible(character)) return;
    if (font.face->has(character)) return drawGlyph(character, font, baseline);
    drawGlyph(character, canvas.fonts.fontFor(font, character), baseline);
}

void TextPainter::drawGlyph(char32_t character, const Font& shown, Point baseline) {
    if (hasShadowOrOutline) drawShadowAndOutline(character, shown, baseline);

    Point pen = baseline;
    canvas.transform.mapPoint(pen);
    // Put as a negation so that a position that isn't a number is dropped as well as one too far
    // out.
    if (!(std::abs(pen.x) < CSSLength::longest && std::abs(pen.y) < CSSLength::longest)) return;
    // The picture is asked for with the transform, so only the pen's position has to be mapped
    // here.
    const GlyphImage* glyph = canvas.glyphs.find(shown, character, size, canvas.transform);
    if (!glyph) glyph = &addGlyph(character, shown);
    canvas.output.getBrush().setColor(colour);
    canvas.output.drawGlyph(*glyph, pen.x + static_cast<float>(glyph->left),
                            pen.y - static_cast<float>(glyph->top));
}

// Where one Chinese character is new, many are about to be.
const GlyphImage& TextPainter::addGlyph(char32_t character, const Font& shown) {
    // The batch is made in the current font and without a transform, so with a substitute font, a
    // transform or a size above 128 just the one glyph is added.
    if (isCJKIdeograph(character) && shown == font && size <= LargestSizeAhead &&
        !canvas.transform.isNonTrivial())
        canvas.glyphs.addAll(font, findNewCharacters(), size);
    const GlyphImage& glyph = canvas.glyphs.add(shown, character, size, canvas.transform);
    canvas.output.getLimit().spendOnNewPixels(static_cast<double>(glyph.width) * glyph.rows);
    return glyph;
}

// Those in the current font that have no picture yet, from the top of the page on.
std::u32string TextPainter::findNewCharacters() const {
    std::u32string found;
    const auto [first, last] = canvas.page.getElementRange();
    if (first < 0) return found;
    const BaseLabel* label = nullptr;
    bool hasFont = false;
    for (int i = first; i <= last + ElementsAhead && found.size() < MostGlyphsAhead; i++) {
        const BaseElement* element = canvas.reader.getElement(i);
        if (!element || !element->getLabel()) continue;
        if (element->getLabel() != label) {
            label = element->getLabel();
            hasFont = label->getComputedStyle() && haveSameFont(*label->getComputedStyle(), *style);
        }
        char32_t character = shownForm(getCharacter(*element));
        if (!hasFont || !isCJKIdeograph(character) || canvas.glyphs.find(font, character, size, {})) continue;
        if (found.find(character) == found.npos && font.face->has(character)) found += character;
    }
    return found;
}

void TextPainter::drawShadowAndOutline(char32_t character, const Font& shown, Point baseline) {
    const CSSShadow& shadow = style->textShadow;
    ShadowRecord record{shadow.present,
                        style->resolveLength(shadow.offsetX, 0),
                        style->resolveLength(shadow.offsetY, 0),
                        style->resolveLength(shadow.blur, 0),
                        shadowColour(shadow, isInverted),
                        false};
    // A wider pen leaves nothing of a letter either.
    float strokeWidth = std::min(style->resolveLength(style->textStrokeWidth, 0), size / 2);
    IZQOutputPen& pen = canvas.output.getPen();
    auto strokeColour = canvas.shownColour(
        style->getTextStrokeColor(canvas.colours.text, isInverted, canvas.animationTime), night);
    pen.setColor(style->textStrokeColor == -1 ? colour : strokeColour);
    pen.setWidth(strokeWidth);
    pen.setDashStyle(IZQOutputPen::Solid);
    auto outline = canvas.output.createPath();
    addGlyphOutline(shown, character, size, {1, 0, 0, 1, baseline.x + record.dx, baseline.y + record.dy},
                    *outline);
    canvas.output.drawPath(*outline, shadow.present, strokeWidth > 0.001f, &record);
}

// Gathers text that stands side by side into runs, so that a line goes through without a break. A
// change of top by more than 0.001, or an element that isn't text, ends a run. With letters at 0,
// 20 and 40 and the next at 0 further down, the first three make one run and the fourth begins
// another that starts a line.
void TextPainter::drawDecorations(const PageNode& node) {
    const CSSStyle* nodeStyle = node.label ? node.label->getComputedStyle() : nullptr;
    if (!nodeStyle || nodeStyle->textDecoration == TextDecoration::None ||
        nodeStyle->textDecoration == TextDecoration::Blink)
        return;
    const BaseElement* first = nullptr; // of a run side by side
    Rect run;
    std::optional<Rect> previous;
    bool startsLine = true;
    auto finishRun = [&] {
        if (first) drawDecorationRun(*first, run, startsLine);
        first = nullptr;
    };
    for (const LinePart& part : node.parts) {
        for (int i = part.first; i <= part.last; i++) {
            const BaseElement* element = canvas.reader.getElement(i);
            if (!element) continue;
            const Rect place = part.getPlace(i);
            bool sameLine = previous && std::abs(place.top - previous->top) <= 0.001f;
            if (first && (!sameLine || !element->isText())) finishRun();
            if (!first && element->isText()) {
                first = element;
                run = place;
                // True for the first element of the node, and where the top has changed and the
                // place isn't further right than the one before. previous also moves over
                // pictures, so text beside a picture doesn't start a line.
                startsLine = !previous || (!sameLine && place.left <= previous->left);
            }
            // Both edges can move, so text that runs to the left is covered too.
            run.left = std::min(run.left, place.left);
            run.right = std::max(run.right, place.right);
            previous = place;
        }
    }
    finishRun();
}

void TextPainter::drawDecorationRun(const BaseElement& first, const Rect& run, bool startsLine) {
    takeStyle(*first.getLabel(), first.isWestern());
    if (!style) return;
    float left = run.left, y = run.bottom;
    char32_t character = getCharacter(first);
    // A character that may not end a line, such as an opening bracket, has blank room on its left;
    // at the start of a line the decoration begins behind it.
    if (startsLine && isLineEndForbidden(character))
        left += getLeftBlank(*canvas.fonts.fontFor(font, character).face, character, style->fontSize);
    // Offsets from the baseline at a font size of 20: through the text 5 up, wavy 4.4 down, under
    // 3 down, over 17 up.
    if (style->textDecoration == TextDecoration::LineThrough) y -= 0.25f * style->fontSize;
    const bool isWavy = style->textDecoration == TextDecoration::WavyUnderline;
    if (isWavy) y += 0.22f * style->fontSize;
    if (style->textDecoration == TextDecoration::Underline) y += 0.15f * style->fontSize;
    if (style->textDecoration == TextDecoration::Overline) y -= 0.85f * style->fontSize;
    y = std::round(y); // sharp edges
    IZQOutputPen& pen = canvas.output.getPen();
    pen.setColor(colour);
    pen.setWidth(2);
    pen.setDashStyle(IZQOutputPen::Solid);
    auto line = canvas.output.createPath();
    line->moveTo(left, y);
    constexpr float mostWaves = 1000;
    // The floor of 1 keeps the division below from a length of zero. At a font size of 20 a wave
    // is 4 long, with its control point 2.4 off the line, in turn below and above. A run of 42
    // gets 10 waves and the remaining 2 stay bare.
    const float length = std::max(style->fontSize / 5, 1.0f), height = 0.6f * length;
    const auto waves = static_cast<int>(isWavy ? std::min((run.right - left) / length, mostWaves) : 0);
    for (int i = 0; i < waves; ++i) {
        const float x = left + static_cast<float>(i) * length;
        line->quadTo({x + length / 2, i % 2 ? y - height : y + height}, {x + length, y});
    }
    if (!isWavy) line->lineTo(run.right, y);
    canvas.output.strokePath(*line);
    if (canvas.snippet) canvas.snippet->addPath(*line, {}, colour, 2);
}

}
