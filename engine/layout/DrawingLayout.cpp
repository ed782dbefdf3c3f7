#include "engine/layout/DrawingLayout.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/Tolerance.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/svg/SVGNumbers.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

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
    if (drawing.hasShapes()) block.addToRun(start, start);

    ElementRange texts;
    for (const BaseLabel* child : label.getChildren()) {
        int first = std::max(child->getStartIndex(), start + 1);
        if (first > child->getEndIndex()) continue;
        if (texts.first < 0) texts.first = first;
        texts.last = child->getEndIndex();
    }
    const bool areWordsInPlace = texts.first >= 0 && drawing.hasShapes() && drawing.onlyMovesWords();
    if (texts.first >= 0 && !areWordsInPlace) {
        block.flushRun(label);
        block.addToRun(texts.first, texts.last);
    }
    if (drawing.hasShapes() || texts.first >= 0) block.closeBlock(label);
    if (areWordsInPlace) placeWordsIn(drawing);
}

void DrawingLayout::placeWordsIn(const CSVGLabel& drawing) {
    PageBuilder::LinePlace line;
    const int start = drawing.getStartIndex();
    if (!pages.findLine(start, line)) return;
    const Rect place = pages.line(line).getPlace(start);
    const Rect shown = drawing.getShownPart();
    scale = drawing.getScaleIn(place, flow.page.pictureScale);
    if (scale <= 0) return;
    corner = {place.left - shown.left * scale, place.top - shown.top * scale};
    placeWords(drawing, {});
}

void DrawingLayout::layoutPage(const CSVGLabel& drawing) {
    const Rect& shown = drawing.getViewBox();
    LaidLine line = flow.finishBox(drawing.getStartIndex(), {0, 0, shown.width(), shown.height()});
    line.rect = {}; // a finger finds the words above it
    flow.addLine(drawing.getStartIndex(), line);
    pen.place = {-shown.left, -shown.top};
    placeWords(drawing, pen.place);
}

void DrawingLayout::placeWords(const BaseLabel& label, Point origin) {
    for (const BaseLabel* child : label.getChildren()) {
        if (child->getKind() == TagKind::LabelText) placeRun(*child);
        if (!isDrawnGroup(*child)) continue;
        const TransformMatrix move = getDrawnTransform(*child).value_or(TransformMatrix());
        const Point own{origin.x + move.tx, origin.y + move.ty};
        if (move.tx != 0 || move.ty != 0) pen = {own, {}};
        if (std::vector<float> heights = numbersOf(*child, "y"); !heights.empty())
            pen.place.y = own.y + heights.front();
        if (std::vector<float> lefts = numbersOf(*child, "x"); !lefts.empty()) {
            pen.lefts.clear();
            for (auto left = lefts.rbegin(); left != lefts.rend(); ++left)
                pen.lefts.push_back(own.x + *left);
        }
        placeWords(*child, own);
    }
}

void DrawingLayout::placeRun(const BaseLabel& words) {
    InlineText letters(flow.fonts);
    letters.prepare(reader.getElements(), words.getStartIndex(), words.getEndIndex());
    const CSSStyle& style = *letters.runOf(words.getStartIndex()).style;
    LaidLine line;
    // Among other text their style is that of the text.
    const float size = reader.isPrePaginated() ? style.fontSize : style.drawnFontSize;
    line.inDrawing = true;
    line.scale = scale * size / std::max(style.fontSize, 1.0f);
    const float shrink = line.scale / scale; // of the letters, in the drawing's pixels
    if (pen.lefts.size() <= 1 && style.textAnchor != TextAlign::Unset) {
        if (!pen.lefts.empty()) pen.place.x = pen.lefts.back();
        pen.lefts.clear();
        float width = 0;
        for (int i = words.getStartIndex(); i <= letters.lastIndex(); ++i)
            if (letters[i].glyph) width += letters[i].glyph->advance * shrink;
        pen.place.x -= style.textAnchor == TextAlign::Center ? width / 2 : width;
    }
    for (int i = words.getStartIndex(); i <= letters.lastIndex(); ++i) {
        if (letters[i].type == ElementType::SVG) continue;
        const GlyphMetrics* glyph = letters[i].glyph;
        if (glyph && !pen.lefts.empty()) {
            pen.place.x = pen.lefts.back();
            pen.lefts.pop_back();
        }
        const float x = corner.x + pen.place.x * scale;
        const float y = corner.y + pen.place.y * scale;
        if (glyph) pen.place.x += glyph->advance * shrink;
        const float right = corner.x + pen.place.x * scale;
        letters.place(i) = {x, y, right, y};
        if (!glyph) continue;
        if (!line.laid) line.rect = {x, y, x, y};
        line.laid = true;
        line.rect = {std::min(line.rect.left, x),
                     std::min(line.rect.top, y - glyph->ascent * line.scale),
                     std::max(line.rect.right, right),
                     std::max(line.rect.bottom, y + glyph->descent * line.scale)};
    }
    line.next = letters.lastIndex() + 1;
    int first = words.getStartIndex();
    if (letters[first].type == ElementType::SVG) ++first;
    if (!line.laid) return;
    line.places = letters.getPlaces(first, line.next);
    flow.addLine(first, line);
}

}
