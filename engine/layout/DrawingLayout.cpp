#include "engine/layout/DrawingLayout.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/Tolerance.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/svg/SVGNumbers.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <string>
#include <string_view>
#include <utility>

namespace engine {

namespace {

// Words that say nothing of their place would stand above the drawing. What has a width is an area of text.
bool havePlaces(const BaseLabel& words, int first) {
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

// Programs that write pages as drawings know glyphs: letters that their font joins have one place together.
// The number of those that have none of their own.
size_t findJoinedLetters(std::u32string_view text, std::span<const std::u32string_view> joined,
                         std::vector<bool>& isJoined) {
    isJoined.assign(text.size(), false);
    size_t count = 0;
    for (size_t i = 0; i < text.size(); ++i)
        for (const std::u32string_view letters : joined) {
            if (!text.substr(i).starts_with(letters)) continue;
            for (size_t more = letters.size() - 1; more > 0; --more, ++count)
                isJoined[++i] = true;
            break;
        }
    return count;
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
        int first = std::max(child->getStartIndex(), start + 1);
        if (first > child->getEndIndex()) continue;
        if (texts.first < 0) texts.first = first;
        texts.last = child->getEndIndex();
    }
    const Rect shown = drawing.getShownPart();
    const bool hasArea = exceeds(shown.width(), 0) && exceeds(shown.height(), 0);
    const bool mayPlaceWords = drawing.hasShapes() || (hasArea && havePlaces(drawing, start + 1));
    const bool areWordsInPlace = texts.first >= 0 && mayPlaceWords && drawing.placesWords();
    if (drawing.hasShapes() || areWordsInPlace) block.addToRun(start, start);
    if (texts.first >= 0 && !areWordsInPlace) {
        block.flushRun(label);
        block.addToRun(texts.first, texts.last);
    }
    if (drawing.hasShapes() || texts.first >= 0) block.closeBlock(label);
    if (areWordsInPlace) placeWordsIn(drawing);
}

bool DrawingLayout::placeWordsIn(const CSVGLabel& drawing) {
    PageBuilder::LinePlace line;
    const int start = drawing.getStartIndex();
    if (!pages.findLine(start, line)) return false;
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
    placeWords(drawing, {1, 0, 0, 1, -shown.left, -shown.top});
}

void DrawingLayout::placeWords(const BaseLabel& label, const TransformMatrix& plane) {
    for (const BaseLabel* child : label.getChildren()) {
        if (child->getKind() == TagKind::LabelText) placeRun(*child, plane);
        if (!isDrawnGroup(*child)) continue;
        TransformMatrix own = getDrawnTransform(*child).value_or(TransformMatrix());
        if (own != TransformMatrix()) pen = {};
        TransformMatrix::concat(own, plane, own);
        if (std::vector<float> heights = numbersOf(*child, "y"); !heights.empty())
            pen.place.y = heights.front();
        if (std::vector<float> lefts = numbersOf(*child, "x"); !lefts.empty()) {
            pen.lefts = spreadOverLetters(*child, lefts);
            pen.anchored = nullptr;
        }
        pen.place.y += shiftOf(*child, "dy");
        (pen.lefts.empty() || !pen.lefts.back() ? pen.place.x : *pen.lefts.back()) += shiftOf(*child, "dx");
        placeWords(*child, own);
    }
}

// "12", "1.2em": how far the words move from where they would stand.
float DrawingLayout::shiftOf(const BaseLabel& words, std::string_view attribute) const {
    const std::vector<float> shifts = numbersOf(words, attribute);
    if (shifts.empty()) return 0;
    if (words.getAttributes()->find(attribute)->find("em") == std::string::npos) return shifts.front();
    const CSSStyle& style = *words.getComputedStyle();
    return shifts.front() * (reader.isPrePaginated() ? style.fontSize : style.drawnFontSize);
}

// The place of each letter, the last one's first; nothing for those that follow the one before.
std::vector<std::optional<float>> DrawingLayout::spreadOverLetters(const BaseLabel& words,
                                                                   const std::vector<float>& lefts) const {
    static constexpr std::u32string_view known[] = {U"Th", U"ffi", U"ffl", U"ff", U"fi", U"fl", U"fj"};
    static constexpr std::span<const std::u32string_view> all(known), capital = all.first(1),
                                                                      small = all.subspan(1);
    // At most three letters share a place. So texts inside texts cost no more than their places.
    const size_t enough = lefts.size() > 1 ? 3 * lefts.size() + 1 : 0;
    std::u32string text;
    for (int i = words.getStartIndex(); text.size() < enough && i <= words.getEndIndex(); ++i)
        if (const BaseElement* element = reader.getElement(i); element && element->isText())
            text += getCharacter(*element);
    // A space at the end has a place, but no element. Then only the room behind joined letters tells of them.
    std::vector<bool> isJoined;
    if (text.size() == lefts.size() && lefts.size() > 1 && findJoinedLetters(text, all, isJoined) > 0) {
        const float usual = (lefts.back() - lefts.front()) / static_cast<float>(lefts.size() - 1);
        for (size_t i = 1; i < text.size() && text.size() == lefts.size(); ++i)
            if (isJoined[i] && lefts[i] - lefts[i - 1] > 2 * usual) text += U' ';
    }

    isJoined.clear();
    for (const auto joined : {capital, small, all}) {
        if (text.size() <= lefts.size()) break;
        if (findJoinedLetters(text, joined, isJoined) == text.size() - lefts.size()) break;
        isJoined.clear();
    }
    std::vector<std::optional<float>> places;
    size_t letter = 0;
    for (const float left : lefts) {
        places.push_back(left);
        while (++letter < isJoined.size() && isJoined[letter])
            places.push_back({});
    }
    std::ranges::reverse(places);
    return places;
}

void DrawingLayout::placeRun(const BaseLabel& words, const TransformMatrix& plane) {
    InlineText letters(flow.fonts);
    letters.prepare(reader.getElements(), words.getStartIndex(), words.getEndIndex());
    const CSSStyle& style = *letters.runOf(words.getStartIndex()).style;
    LaidLine line;
    // Among other text their style is that of the text.
    const float size = reader.isPrePaginated() ? style.fontSize : style.drawnFontSize;
    line.inDrawing = true;
    const float shrink = size / std::max(style.fontSize, 1.0f); // of the letters, on their plane
    const bool isUpright = plane.b == 0 && plane.c == 0 && plane.a == plane.d && plane.a > 0;
    const float scale = isUpright ? plane.a : std::sqrt(std::abs(plane.a * plane.d - plane.b * plane.c));
    line.scale = scale * shrink;
    line.turn = {plane.a / scale, plane.b / scale, plane.c / scale, plane.d / scale, 0, 0};
    const auto widthOfSpaceBefore = [&](int i) {
        return letters[i].followsSpace ? letters.getSpaceWidth(i) * shrink : 0;
    };
    if (pen.lefts.size() <= 1 && style.textAnchor != TextAlign::Unset && !pen.anchored) {
        if (!pen.lefts.empty()) pen.place.x = pen.lefts.back().value_or(pen.place.x);
        pen.lefts.clear();
        pen.anchored = words.getParent();
        InlineText all(flow.fonts);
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
        letters.place(i) = {start.x, start.y, start.x + width * scale, start.y};
        if (!glyph) continue;
        const Rect ink = plane.mapRect({pen.place.x, pen.place.y - glyph->ascent * shrink,
                                        pen.place.x + width, pen.place.y + glyph->descent * shrink});
        pen.place.x += width;
        if (!line.laid) line.rect = ink;
        line.laid = true;
        line.rect = {std::min(line.rect.left, ink.left), std::min(line.rect.top, ink.top),
                     std::max(line.rect.right, ink.right), std::max(line.rect.bottom, ink.bottom)};
    }
    line.next = letters.lastIndex() + 1;
    int first = words.getStartIndex();
    if (letters[first].type == ElementType::SVG) ++first;
    if (!line.laid) return;
    line.places = letters.getPlaces(first, line.next);
    flow.addLine(first, line);
}

}
