/*
 * Puts a drawing into the page flow and sets its words either at the coordinates their tags name
 * or as ordinary lines after it. layout() makes that choice. Words in place go through
 * placeWords(), which descends the tags and multiplies their transforms, and placeRun(), which
 * makes a line of a run of text. Both work on the shared pen, which carries the position from run
 * to run, so tags must be visited in document order. placeWordsIn() needs the drawing's line to be
 * on a page already, as it derives the plane from the place there.
 */
#include "engine/layout/DrawingLayout.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/Tolerance.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/svg/SVGLetters.h"
#include "engine/svg/SVGNumbers.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <string_view>
#include <utility>

namespace engine {

namespace {

// Words that say nothing of their place would stand above the drawing. What has a width is an area of text.
bool havePlaces(const BaseLabel& words, int first) {
    // A range that is empty or ends before first has no words to place and passes. A group without
    // y or transform passes when all its children do.
    return std::ranges::all_of(words.getChildren(), [first](const BaseLabel* child) {
        if (child->getEndIndex() < std::max(child->getStartIndex(), first)) return true;
        const TagAttributes& tag = *child->getAttributes();
        if (!isDrawnGroup(*child) || tag.find("width")) return false;
        return tag.find("y") || tag.find("transform") || havePlaces(*child, first);
    });
}

std::vector<float> numbersOf(const BaseLabel& label, std::string_view attribute) {
    const std::string* text = label.getAttributes()->find(attribute);
    return text ? readSVGNumbers(*text) : std::vector<float>();
}

}

void DrawingLayout::layout() {
    int start = label.getStartIndex();
    const BaseElement* element = reader.getElement(start);
    // One that turned out to be a picture is laid out as such.
    if (!element || element->getType() != ElementType::SVG) return block.layoutChildren(label, true);
    const auto& drawing = static_cast<const CSVGLabel&>(label);
    if (drawing.isWholePage()) return layoutPage(drawing);
    flow.beginBlock(false);
    ElementRange texts;
    for (const BaseLabel* child : label.getChildren()) {
        // The drawing's own element is no text: with start 10, a child spanning 10 to 10 gives 11
        // and is skipped.
        int first = std::max(child->getStartIndex(), start + 1);
        if (first > child->getEndIndex()) continue;
        if (texts.first < 0) texts.first = first;
        texts.last = child->getEndIndex();
    }
    const Rect shown = drawing.getShownPart();
    const bool hasArea = exceeds(shown.width(), 0) && exceeds(shown.height(), 0);
    const bool mayPlaceWords = drawing.hasShapes() || (hasArea && havePlaces(drawing, start + 1));
    const bool areWordsInPlace = texts.first >= 0 && mayPlaceWords && drawing.placesWords();
    // Words in place need this even without shapes, since placeWordsIn() looks up the line of this
    // element.
    if (drawing.hasShapes() || areWordsInPlace) block.addToRun(start, start);
    if (texts.first >= 0 && !areWordsInPlace) {
        block.flushRun(label);
        block.addToRun(texts.first, texts.last);
    }
    if (drawing.hasShapes() || texts.first >= 0) block.closeBlock(label);
    if (areWordsInPlace) placeWordsIn(drawing);
}

bool DrawingLayout::placeWordsIn(const CSVGLabel& drawing) {
    const int start = drawing.getStartIndex();
    const PageBuilder::LinePlace line = pages.findLine(start);
    if (line.page < 0) return false;
    const TransformMatrix plane =
        drawing.getPlaneIn(pages.line(line).getPlace(start), flow.page.pictureScale);
    if (plane.a > 0) placeWords(drawing, plane);
    return plane.a > 0;
}

void DrawingLayout::layoutPage(const CSVGLabel& drawing) {
    const Rect& shown = drawing.getViewBox();
    LaidLine line = flow.finishBox(drawing.getStartIndex(), {0, 0, shown.width(), shown.height()});
    line.rect = {}; // a finger finds the words above it
    flow.addLine(drawing.getStartIndex(), line);
    // Moves the corner of the view box to the origin: with its left at 10, a word at x 10 stands
    // at 0.
    placeWords(drawing, {1, 0, 0, 1, -shown.left, -shown.top});
}

void DrawingLayout::placeWords(const BaseLabel& label, const TransformMatrix& plane) {
    for (const BaseLabel* child : label.getChildren()) {
        if (child->getKind() == TagKind::LabelText) placeRun(*child, plane);
        if (!isDrawnGroup(*child)) continue;
        TransformMatrix own = getDrawnTransform(*child).value_or(TransformMatrix());
        // The pen's numbers hold only on the plane they were read on, so a tag with a transform of
        // its own starts afresh.
        if (own != TransformMatrix()) pen = {};
        TransformMatrix::concat(own, plane, own);
        if (std::vector<float> heights = numbersOf(*child, "y"); !heights.empty())
            pen.place.y = heights.front();
        if (std::vector<float> lefts = numbersOf(*child, "x"); !lefts.empty()) {
            // Kept last first, so that placeRun() takes the next letter's from the back. A new x
            // also needs a new alignment, hence no anchor.
            pen.lefts = spreadOverLetters(*child, reader.getElements(), lefts);
            pen.anchored = nullptr;
        }
        // Shifts add to what is there already. With x="10" and dx="5" the next letter's entry
        // becomes 15; without an entry the pen itself moves by 5.
        pen.place.y += shiftOf(*child, "dy");
        (pen.lefts.empty() || !pen.lefts.back() ? pen.place.x : *pen.lefts.back()) += shiftOf(*child, "dx");
        placeWords(*child, own);
    }
}

// "12", "1.2em": how far the words move from where they would stand.
float DrawingLayout::shiftOf(const BaseLabel& words, std::string_view attribute) const {
    const std::vector<float> shifts = numbersOf(words, attribute);
    if (shifts.empty()) return 0;
    // The first number alone counts, and em makes it a multiple of the font size: 1.2em at 10
    // gives 12.
    if (words.getAttributes()->find(attribute)->find("em") == std::string::npos) return shifts.front();
    const CSSStyle& style = *words.getComputedStyle();
    return shifts.front() * (reader.isPrePaginated() ? style.fontSize : style.drawnFontSize);
}

void DrawingLayout::placeRun(const BaseLabel& words, const TransformMatrix& plane) {
    InlineText letters(flow.job.drawnFonts);
    letters.prepare(reader.getElements(), words.getStartIndex(), words.getEndIndex());
    const CSSStyle& style = *letters.runOf(words.getStartIndex()).style;
    LaidLine line;
    // Among other text their style is that of the text.
    const float size = reader.isPrePaginated() ? style.fontSize : style.drawnFontSize;
    line.inDrawing = true;
    const float shrink = size / std::max(style.fontSize, 1.0f); // of the letters, on their plane
    const bool isUpright = plane.b == 0 && plane.c == 0 && plane.a == plane.d && plane.a > 0;
    // Stretched or turned planes use the root of their area factor: 2 across and 8 down give 4,
    // and turn keeps 0.5 and 2.
    const float scale = isUpright ? plane.a : std::sqrt(std::abs(plane.a * plane.d - plane.b * plane.c));
    line.scale = scale * shrink;
    line.turn = {plane.a / scale, plane.b / scale, plane.c / scale, plane.d / scale, 0, 0};
    const auto widthOfSpaceBefore = [&](int i) {
        return letters[i].followsSpace ? letters.getSpaceWidth(i) * shrink : 0;
    };
    // Done once until a new x or transform clears the anchor. The width runs to the end of the
    // parent tag, so later runs inside it count too. With x 100 and width 40, centred words begin
    // at 80, others at 60.
    if (pen.lefts.size() <= 1 && style.textAnchor != TextAlign::Unset && !pen.anchored) {
        if (!pen.lefts.empty()) pen.place.x = pen.lefts.back().value_or(pen.place.x);
        // Else the first letter would take its x again below and undo the alignment.
        pen.lefts.clear();
        pen.anchored = words.getParent();
        InlineText all(flow.job.drawnFonts);
        all.prepare(reader.getElements(), words.getStartIndex(), pen.anchored->getEndIndex());
        const float width = all.widthOf(words.getStartIndex(), all.lastIndex()) * shrink;
        pen.place.x -= style.textAnchor == TextAlign::Center ? width / 2 : width;
    }
    for (int i = words.getStartIndex(); i <= letters.lastIndex(); ++i) {
        if (letters[i].type == ElementType::SVG) continue;
        const GlyphMetrics* glyph = letters[i].glyph;
        if (glyph && !pen.lefts.empty()) {
            pen.place.x = pen.lefts.back().value_or(pen.place.x);
            pen.lefts.pop_back();
        } else if (glyph) {
            pen.place.x += widthOfSpaceBefore(i);
        }
        Point start = pen.place;
        plane.mapPoint(start);
        const float width = letters.getAdvance(i, 0) * shrink;
        // Only the start goes through the whole plane; the width is just scaled, since line.turn
        // holds the rest.
        letters.place(i) = {start.x, start.y, start.x + width * scale, start.y};
        if (!glyph) continue;
        const Rect ink = plane.mapRect({pen.place.x, pen.place.y - glyph->ascent * shrink,
                                        pen.place.x + width, pen.place.y + glyph->descent * shrink});
        pen.place.x += width;
        line.rect = line.laid ? united(line.rect, ink) : ink;
        line.laid = true;
    }
    line.next = letters.lastIndex() + 1;
    int first = words.getStartIndex();
    if (letters[first].type == ElementType::SVG) ++first;
    if (!line.laid) return;
    line.places = letters.getPlaces(first, line.next);
    flow.addLine(first, line);
}

}
