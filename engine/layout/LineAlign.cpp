// How a LineFiller aligns the line that it has filled.

#include "engine/css/CSSStyle.h"
#include "engine/layout/LineFiller.h"
#include "engine/layout/Tolerance.h"
#include "engine/model/BaseLabel.h"
#include "engine/text/Characters.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {
// Punctuation at the line's end may hang this much of its blank over the edge.
constexpr float Hanging = 0.75f;
// In em. Narrower columns have too few words in a line to stretch it. Gaps between words grow no more, nor do
// those between Chinese characters for the sake of a long word in the next line.
constexpr float NarrowColumn = 12;
constexpr float LargestStretch = 1.5f;
constexpr float LargestChineseStretch = 0.25f;
}

// 0 unless no line may start with the element.
float LineFiller::hangingPart(int index) const {
    const InlineItem& item = text[index];
    return item.is(LineStartForbiddenClass) ? Hanging * item.glyph->rightBlank : 0;
}

void LineFiller::moveFrom(int from, int to, float dx) {
    for (int i = from; i <= to; ++i) {
        text.place(i).left += dx;
        text.place(i).right += dx;
    }
}

// Of a ruby it is that of the wider part, of framed words and pictures that of the frame. A box in the line
// counts as wide as its style asks.
float LineFiller::findRightEdge(int end) const {
    float right = text.place(end).right;
    if (text.hasFramedRuns()) right += frameAfter(end, right);
    if (isBoxWithWidth(end)) right += text.getMarginAfter(end);
    if (text[end].type == ElementType::Image)
        right += findPictureEdges(text.element(end), area.width()).right;
    const BaseLabel* ruby = text.runOf(end).ruby;
    for (int i = end; ruby && i >= first && text.runOf(i).ruby == ruby; --i)
        right = std::max(right, text.place(i).right);
    return right;
}

bool LineFiller::isBoxWithWidth(int index) const {
    const BaseLabel* box = text.runOf(index).box;
    return box && box->getComputedStyle()->getWidth(request.blockWidth) > 0;
}

// As code does, they keep their columns.
bool LineFiller::isRowOfBoxes(int end) const {
    return text.runOf(first).box != text.runOf(end).box && isBoxWithWidth(first) && isBoxWithWidth(end);
}

void LineFiller::align() {
    int end = line.next - 1;
    int visible = end;
    // The space at which a line was broken takes no room.
    while (wasBroken && visible > first && isWhiteSpace(text.character(visible)))
        --visible;

    Rect& lastPlace = text.place(visible);
    if (text[visible].is(CJKPunctuationClass))
        lastPlace.right = lastPlace.left + text[visible].glyph->advance;
    float room = area.right - line.hyphenWidth - findRightEdge(visible);
    if (line.end == LineEnd::Squeezed)
        squeeze(-room, visible);
    else if (line.end == LineEnd::Broken && !text.runOf(first).isCode && !isRowOfBoxes(visible))
        justify(room, visible, false);
    else
        shift(room, visible);

    float edge = text.place(visible).right;
    for (int i = visible + 1; i <= end; ++i)
        text.place(i).left = text.place(i).right = edge;
    applyOffsets();
    measureSides(visible);
}

// Of the wide spaces behind the words of a line, if none stand before them. They'd push these off the middle.
float LineFiller::findBlankEnd(int end) const {
    constexpr char32_t wideSpace = 0x3000;
    const auto isBlank = [&](int i) {
        return text[i].isText() && text.character(i) == wideSpace &&
               text.runOf(i).style->textDecoration == TextDecoration::None;
    };
    float blank = 0;
    for (int i = end; !isBlank(first) && isBlank(i); --i)
        blank += text.place(i).width();
    return blank;
}

// Lines to the right or in the middle.
void LineFiller::shift(float room, int end) {
    int textAlign = options.textAlign.value_or(text.runOf(first).textAlign);
    if (text.startsAtRight() && textAlign != TextAlign::Center) // its start and end are turned afterwards
        textAlign = textAlign == TextAlign::Left ? TextAlign::Right : TextAlign::Left;
    if (textAlign != TextAlign::Right && textAlign != TextAlign::Center) return;
    if (textAlign == TextAlign::Right) room += hangingPart(end);
    if (textAlign == TextAlign::Center) room += findBlankEnd(end);
    if (!exceeds(room, 0)) return;
    moveFrom(first, line.next - 1, textAlign == TextAlign::Right ? room : room * 0.5f);
}

// Whether the gap after the element keeps its width: inside words, rubies and punctuation that belongs
// together.
bool LineFiller::isFixedGap(int index) {
    const auto isLetter = [&](int i) {
        return text[i].isWestern && !text[i].is(SpaceClass | WhiteSpaceClass);
    };
    // What is hidden, such as the title of a drawing in the line, has no gaps of its own.
    const auto isHidden = [&](int i) { return text[i].type == ElementType::None; };
    if (isHidden(index + 1) || (isHidden(index) && !text[index + 1].followsSpace)) return true;
    // No line ends at a no-break space, nor at one before a dash, but they part words like any other, and
    // stretch.
    if (text.isInsideBox(index)) return true;
    const char32_t character = text.character(index);
    if ((character == NoBreakSpace || character == U' ') && !text.runOf(index).ruby)
        return text[index + 1].is(SpaceClass);
    if (!canBreakAfter(index)) return true;
    const int next = index + 1;
    if (text[next].followsSpace) return false;
    if (isSlashOrHyphen(text.character(index))) return true;
    while (index > first && isInvisible(text.character(index)))
        --index;
    return isLetter(index) && isLetter(next);
}

bool LineFiller::hasTooFewWords(const std::vector<int>& gaps, float room) const {
    const auto isBetweenWords = [&](int gap) {
        return text[gap].is(SpaceClass | WhiteSpaceClass) || text[gap + 1].followsSpace;
    };
    const float size = text.runOf(first).fontSize;
    const auto words = static_cast<float>(std::ranges::count_if(gaps, isBetweenWords));
    const float others = static_cast<float>(gaps.size()) - words;
    const bool isBeforeWord = line.next <= last && text[line.next].isWestern && !text.runOf(line.next).ruby;
    if (others > 0 && !isBeforeWord) return false;
    const float most = (words * LargestStretch + others * LargestChineseStretch) * size;
    return room > most || (others == 0 && area.width() < NarrowColumn * size);
}

// Spreads the room over the gaps between words and Chinese characters.
void LineFiller::justify(float room, int end, bool squeezing) {
    if (!squeezing) room += hangingPart(end);
    int start = first;
    while (start < end && (text[start].is(SpaceClass) || (!text[start].isText() && isBox(text[start].type) &&
                                                          text[start].type > ElementType::Video)))
        ++start;
    thread_local std::vector<int> gaps; // each after this element
    gaps.clear();
    for (int i = start; i < end; ++i)
        if (!text.isInsideWord(i) && !isFixedGap(i)) gaps.push_back(i);
    if (hasTooFewWords(gaps, room)) gaps.clear();
    if (!gaps.empty() && exceeds(room, 0)) {
        float share = room / static_cast<float>(gaps.size());
        float offset = 0;
        for (size_t gap = 0; gap < gaps.size(); ++gap) {
            offset += share;
            moveFrom(gaps[gap] + 1, gap + 1 < gaps.size() ? gaps[gap + 1] : end, offset);
        }
    }
    if (text[end].is(LineStartForbiddenClass)) {
        Rect& last = text.place(end);
        last.right = last.left + text[end].glyph->advance - hangingPart(end);
    }
}

// Takes the overflow from the blanks of the line's punctuation.
void LineFiller::squeeze(float overflow, int end) {
    float hanging = hangingPart(end);
    if (overflow <= hanging) return justify(hanging - overflow, end, true);
    overflow -= hanging;
    float room = 0;
    for (const auto& [index, blank] : squeezable)
        room += blank;
    if (exceeds(overflow, room)) return;

    float share = overflow / static_cast<float>(squeezable.size());
    float taken = 0;
    size_t next = 0;
    for (int i = first; i <= end; ++i) {
        moveFrom(i, i, -taken);
        if (next == squeezable.size() || squeezable[next].first != i) continue;
        text.place(i).right -= share;
        taken += share;
        ++next;
    }
    if (hanging > 0) text.place(end).right -= hanging;
}

// The nearest relatively positioned label.
const BaseLabel* LineFiller::findMoved(const BaseLabel* label) {
    if (label && label->getKind() == TagKind::LabelText) label = label->getParent(); // whose style it has
    for (; label && !label->isOutOfFlow(); label = label->getParent()) { // which counts from its own place
        const CSSStyle* style = label->getComputedStyle();
        if (style->position == CSSPosition::Relative) return label;
    }
    return nullptr;
}

// Each label moves with all that the line holds of it.
void LineFiller::applyOffsets() {
    if (!text.hasMovedRuns()) return;
    float up = 0, down = 0;
    for (int i = first, end = first; i < line.next; i = end) {
        const BaseLabel* moved = findMoved(text.runOf(i).label);
        while (end < line.next &&
               (&text.runOf(end) == &text.runOf(i) || findMoved(text.runOf(end).label) == moved))
            ++end;
        const Point offset = moved ? findOffset(*moved, i, end - 1) : Point();
        for (int k = i; moved && k < end; ++k)
            text.place(k) = text.place(k).moved(offset.x, offset.y);
        up = std::min(up, offset.y);
        down = std::max(down, offset.y);
    }
    line.rect.top += up;
    line.rect.bottom += down;
}

// Where pages flow, nothing moves off the page: nobody could scroll to it there.
Point LineFiller::findOffset(const BaseLabel& moved, int from, int to) const {
    const CSSStyle& style = *moved.getComputedStyle();
    // Shares of a height that isn't given are nothing.
    const bool isFixed = style.keepsPixelUnits();
    const bool hasHeight = isFixed || styleOf(moved.getParent()).height.value > 0;
    const float width = std::abs(area.width()), height = hasHeight ? std::abs(area.height()) : 0;
    const Point offset = style.getRelativeOffset(width, height);
    if (isFixed) return offset;
    // All lines of a block move alike.
    const bool isBlock = moved.isShownAsBlock();
    const Rect start = text.place(from), end = text.place(to);
    const float left = isBlock ? area.left : start.left, right = isBlock ? area.right : end.right;
    const float top = start.bottom - std::max(start.height(), text.runOf(from).fontSize);
    const bool staysOnPage = left + offset.x >= 0 && right + offset.x <= page.width && top + offset.y >= 0 &&
                             end.bottom + offset.y <= page.height;
    return staysOnPage ? offset : Point();
}

void LineFiller::measureSides(int end) {
    line.rect.left = text.place(first).left;
    if (text[first].is(LineEndForbiddenClass)) line.rect.left += text[first].glyph->leftBlank;
    line.rect.right = text.place(end).right;
    for (int i = first; i <= end && text.hasRubies(); ++i) {
        if (!text.runOf(i).ruby) continue;
        line.rect.left = std::min(line.rect.left, text.place(i).left);
        line.rect.right = std::max(line.rect.right, text.place(i).right);
    }
}

}
