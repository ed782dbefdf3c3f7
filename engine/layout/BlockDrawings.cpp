// Drawings and the words in them.

#include "engine/layout/CBlockLayout.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/svg/SVGNumbers.h"

#include <algorithm>

namespace engine {

namespace {

// An absent attribute gives an empty list, which placeDrawnWords reads as leaving that coordinate
// of the pen alone.
std::vector<float> numbersOf(const BaseLabel& label, std::string_view attribute) {
    const std::string* text = label.getAttributes()->find(attribute);
    return text ? readSVGNumbers(*text) : std::vector<float>();
}

}

void CBlockLayout::layoutSvg(BaseLabel& label) {
    int start = label.getStartIndex();
    const BaseElement* element = reader.getElement(start);
    // One that turned out to be a picture is laid out as such.
    if (!element || element->getType() != ElementType::SVG) return layoutChildren(label, true);
    const auto& drawing = static_cast<const CSVGLabel&>(label);
    if (drawing.isWholePage()) return layoutDrawnPage(drawing);
    startsBlock = true;
    endsBlock = false;
    run = {};
    // The shapes are a run of one element, the drawing itself. Without shapes the run stays empty,
    // and only the words can fill it.
    if (drawing.hasShapes()) run = {start, start};

    // Among other text its words can't be drawn where they belong; they follow below.
    ElementRange texts;
    for (const BaseLabel* child : label.getChildren()) {
        // A child's range may begin at the drawing's own element, which must not be laid out again
        // as text. With the drawing at 40, a child of 40 to 45 gives 41 to 45, and one of 40 to 40
        // is skipped.
        int first = std::max(child->getStartIndex(), start + 1);
        if (first > child->getEndIndex()) continue;
        if (texts.first < 0) texts.first = first;
        texts.last = child->getEndIndex();
    }
    if (texts.first >= 0) {
        // Shapes are flushed as lines of their own before the words replace them in run, so
        // closeBlock below ends the block with whichever run came last.
        if (run.first >= 0) flushRun(label);
        run = texts;
    }
    if (run.first >= 0) closeBlock(label);
}

void CBlockLayout::layoutDrawnPage(const CSVGLabel& drawing) {
    LaidLine line = finishBox(drawing.getStartIndex(), drawing.getViewBox());
    line.rect = {}; // a finger finds the words above it
    addLine(drawing.getStartIndex(), line);
    DrawnPen pen;
    placeDrawnWords(drawing, {}, pen);
}

// The pen is shared by the whole walk, so text without coordinates goes on where the last glyph
// ended. The origin is passed by value, so a group's shift reaches only what it holds. Nested
// shifts add up: 5 outside and 10 inside place the inner words 15 from the start.
void CBlockLayout::placeDrawnWords(const BaseLabel& label, Point origin, DrawnPen& pen) {
    for (const BaseLabel* child : label.getChildren()) {
        if (child->getKind() == TagKind::LabelText) placeDrawnRun(*child, pen);
        if (!isDrawnGroup(*child)) continue;
        const TransformMatrix move = getDrawnTransform(*child).value_or(TransformMatrix());
        const Point own{origin.x + move.tx, origin.y + move.ty};
        // A group that is shifted begins at its own origin and must not use up x values left over
        // from the text before it.
        if (move.tx != 0 || move.ty != 0) pen = {own, {}};
        if (std::vector<float> heights = numbersOf(*child, "y"); !heights.empty())
            pen.place.y = own.y + heights.front();
        if (std::vector<float> lefts = numbersOf(*child, "x"); !lefts.empty()) {
            pen.lefts.clear();
            // Stored back to front, so that placeDrawnRun can take the next one cheaply from the
            // end: "10 20 30" is kept as 30, 20, 10 and gives 10 first. Glyphs beyond the list
            // follow each other by their advance.
            for (auto left = lefts.rbegin(); left != lefts.rend(); ++left)
                pen.lefts.push_back(own.x + *left);
        }
        placeDrawnWords(*child, own, pen);
    }
}

void CBlockLayout::placeDrawnRun(const BaseLabel& words, DrawnPen& pen) {
    InlineText letters(fonts);
    letters.prepare(reader.getElements(), words.getStartIndex(), words.getEndIndex());
    LaidLine line;
    for (int i = words.getStartIndex(); i <= letters.lastIndex(); ++i) {
        if (letters[i].type == ElementType::SVG) continue;
        const GlyphMetrics* glyph = letters[i].glyph;
        if (glyph && !pen.lefts.empty()) {
            pen.place.x = pen.lefts.back();
            pen.lefts.pop_back();
        }
        // Copied before the pen moves on, so the element reaches from x to x plus the advance. An
        // element without a glyph gets no width.
        const auto [x, y] = pen.place;
        if (glyph) pen.place.x += glyph->advance;
        BaseElement& element = letters.element(i);
        element.setX(x);
        element.setEndX(pen.place.x);
        element.setY(y);
        if (!glyph) continue;
        // The first glyph sets the rectangle, otherwise the union would reach to the page's
        // corner. As y is the baseline, a glyph at 100 with ascent 12 and descent 4 covers 88 to
        // 104.
        if (!line.laid) line.rect = {x, y, x, y};
        line.laid = true;
        line.rect = {std::min(line.rect.left, x), std::min(line.rect.top, y - glyph->ascent),
                     std::max(line.rect.right, pen.place.x), std::max(line.rect.bottom, y + glyph->descent)};
    }
    line.next = letters.lastIndex() + 1;
    const int first = words.getStartIndex();
    // A run that begins with the drawing's element starts its line one further on, as that element
    // has its line already. Without a glyph no line is added.
    if (line.laid) addLine(letters[first].type == ElementType::SVG ? first + 1 : first, line);
}

}
