// Floats, pictures that need the full width, and drop caps.

#include "engine/css/CSSStyle.h"
#include "engine/layout/CBlockLayout.h"
#include "engine/layout/Tolerance.h"
#include "engine/text/Characters.h"

#include <algorithm>
#include <utility>

namespace engine {

void CBlockLayout::layoutFloat(BaseLabel& label) {
    const FloatState outerFloat = floating;
    const Flow outerFlow = flow;
    const float outerMargin = pendingMargin;
    label.setSplitIndex(-1);
    takeNextArea();
    // Areas that come before the float's own are given up as occupied, until one is handed out
    // that floats or has the full width.
    while (!isFloating && !isFullWidth) {
        boxes.occupy(area);
        takeNextArea();
    }
    // Keeps where the float began: area, page and number of lines. moveFloat and shrinkFloat find
    // its lines by these values, so they must be set before the children are laid out.
    floating = {area, pageIndex, getLineCount(), 0, false, false};
    flow = Flow::Float;
    overflow = false;
    layoutChildren(label, true);
    overflow = false;
    flow = outerFlow;
    // Text goes on beside a float as if it weren't there, so the margin from before it is still
    // due. Behind a full-width one the margin left by its own content holds.
    if (isFloating) {
        pendingMargin = outerMargin;
        const CSSStyle* style = label.getComputedStyle();
        if (style && same(style->getWidth(boxes.getContentWidth()), 0)) shrinkFloat(label);
    }
    floating = outerFloat;
}

// A line's number or a mark in the margin, written behind the line: it stays beside it when there is room.
bool CBlockLayout::placeBesideLastLine(BaseLabel& label) {
    const CSSStyle* style = label.getComputedStyle();
    bool isMark = style && style->cssFloat == CSSFloat::Right && !isBlockTag(label.getKind());
    if (!isMark || flow != Flow::Plain || previousLine == Rect{}) return false;
    BoxStack room({previousLine.right, content.top, area.right, content.bottom}, {}, 0);
    PageList found;
    // A trial with its own room and pages. Its lines reach this layout only through attachPage
    // below, after every test has passed; until then the answer false leaves the label to be laid
    // out as a usual float.
    CBlockLayout layout(room, *this, found);
    layout.layoutLabel(&label);
    if (found.size() != 1 || found[0]->getLineCount() != 1) return false;
    const PageLine& mark = *found[0]->getLine(0);
    // Half the font size must remain free between line and mark: with a size of 16 and a line
    // ending at 200, the mark may begin at 208 at the earliest.
    bool fits = mark.getRect().left >= previousLine.right + style->fontSize / 2;
    const BaseElement* element = reader.getElement(mark.getStartElementIndex());
    if (!fits || !element || mark.getRect().height() > getLineHeight(*style)) return false;
    layout.finishLayout();
    // Moves the mark down until its first element ends on the line's baseline: an end of 20 and a
    // baseline of 230 give a shift of 210.
    attachPage(*found[0], previousBaseline - element->getEndY());
    return true;
}

// The float stands below the line in which it came up, or at its end. That line is filled again, with the
// text behind the float added. Answers the first element that is left.
int CBlockLayout::continueLineAfterFloat(int first, int last) {
    // Taken out at once, so the line is continued a single time. The caller must make sure that
    // there is one.
    OpenLine open = *std::exchange(interruptedLine, {});
    lastLine = open;
    const ElementList& all = reader.getElements();
    PageLine* before = nullptr;
    int index = -1;
    // Pages hold their elements in order: none behind the float may come before its page.
    if (open.page != pageIndex || !getPage().findLineByElementIndex(open.first, before, index)) return first;
    const BaseElement* lastBefore = all[open.next - 1];
    if (!lastBefore || !lastBefore->isText()) return first;

    ElementList& joined = open.elements;
    joined.insert(joined.end(), all.begin() + open.first, all.begin() + open.next);
    // The joined list holds what stood in the line before, the line's own elements and then the
    // text behind the float. kept marks the seam: indexes below it were laid out already.
    const int kept = static_cast<int>(joined.size());
    joined.insert(joined.end(), all.begin() + first, all.begin() + last + 1);
    LaidLine line = layoutJoinedLine(joined, open.request);
    joined.resize(kept);
    // The lengthened line is accepted only if it takes in something new and keeps its baseline.
    // Otherwise the part that stands there already would have to move.
    const bool goesOn =
        line.next > kept && line.kind == LineKind::Plain && same(line.baseline, open.baseline);
    if (!goesOn) {
        // The trial has given the shared elements new places. Laying out the kept ones alone puts
        // them back.
        layoutJoinedLine(joined, open.request);
        return first;
    }

    // Read after the joint layout, which has set the places of the elements before the float anew.
    const float seam = lastBefore->getEndX();
    const float left = all[open.first] ? std::max(line.rect.left, all[open.first]->getX()) : line.rect.left;
    before->setRect({left, line.rect.top, seam, line.rect.bottom});
    // One visible line becomes two page lines that meet at the seam, because the float's elements
    // lie between them in the order of the book.
    before->setEndReason(LineEnd::Broken);
    line.rect.left = seam;
    // Turns an index of the joined list into one of the book. With 20 kept elements and text going
    // on at 140, a line that ends before 27 ends before 147.
    line.next += first - kept;
    area.right = open.request.area.right;
    addLine(first, line);
    // Remembers the joined elements, so that another float in the same line can be continued in
    // the same way.
    lastLine = {std::move(joined), open.request, pageIndex, first, line.next, line.baseline, open.gap};
    previousLine = line.rect;
    previousBaseline = line.baseline;
    return line.next;
}

// Nothing was left for a further line. The room of the line is taken already; what ends the block is not.
void CBlockLayout::closeContinuedLine() {
    FreeArea free;
    // Without an end of the block, or without room left for it, nothing is closed and the request
    // is dropped.
    if (!endsBlock || !boxes.testFreeArea(free)) {
        endsBlock = false;
        return;
    }
    takeArea(free);
    // No text follows, so the new area serves only to end the block, from its top and without a
    // gap.
    lineTop = area.top;
    lineGap = 0;
    overflow = false;
    closeLineRun();
}

void CBlockLayout::layoutFloatRange(int first, int last) {
    while (first <= last && !isCanceled()) {
        takeNextArea();
        beginBlockLine();
        // The distance from the area's top to the first line, which moveFloat needs to find how
        // far the lines travel. Later rounds must not overwrite it.
        if (!floating.hasLines) floating.firstLineOffset = lineTop - area.top;
        floating.hasLines = true;
        bool isWhole = pageIndex == floating.page;
        first = layoutLines(first, last);
        if (!overflow) return;
        // A slide never goes on on another page. overflow stays set, and layoutGalleryChildren
        // takes it as a sign that the slide didn't fit.
        if (flow == Flow::Gallery) return;

        // What began further down moves once, as a whole, to the next page; the rest goes on page after page.
        bool gains = isWhole && !floating.moved && exceeds(floating.start.top, content.top);
        // Room left on this page is filled first by the next round.
        if (FreeArea rest; !gains || boxes.testFreeArea(rest)) continue;
        moveFloat();
        first = layoutLines(first, last);
        if (!overflow) return;
    }
}

void CBlockLayout::moveFloat() {
    // The old page and the height reached are kept before takeNextArea, which changes both.
    BasePage& source = getPage();
    const float reached = lineTop;
    const bool hasLines = getLineCount() > floating.firstLine;
    startsBlock = true;
    takeNextArea();
    beginBlockLine();
    float dx = area.left - floating.start.left;
    float dy = lineTop - (floating.start.top + floating.firstLineOffset);
    BasePage& target = getPage();
    int firstMoved = target.getLineCount();
    source.moveLinesTo(target, floating.firstLine);
    for (int i = firstMoved; i < target.getLineCount(); ++i)
        target.getLine(i)->offset(reader.getElements(), dx, dy);
    if (hasLines) {
        // The text goes on below the moved lines, inside the block. A float without lines starts
        // afresh at the top instead.
        lineTop = reached + dy;
        margin = MarginStatus::InsideBlock;
        startsBlock = false;
        previousLine = target.getLine(target.getLineCount() - 1)->getRect();
    }
    // From here on the float counts as begun in its new place, so shrinkFloat finds its lines
    // there, and moved prevents a second move.
    floating.start = area;
    floating.page = pageIndex;
    floating.firstLine = firstMoved;
    floating.moved = true;
}

// A float without a width is as wide as its widest line.
void CBlockLayout::shrinkFloat(BaseLabel& label) {
    // A float that has gone on to another page keeps its full width, as does one without lines.
    if (floating.page != pageIndex || getLineCount() <= floating.firstLine) return;
    BasePage& target = getPage();
    // The sides begin crossed over, so the first line sets both.
    float left = floating.start.right;
    float right = floating.start.left;
    for (int i = floating.firstLine; i < target.getLineCount(); ++i) {
        left = std::min(left, target.getLine(i)->getRect().left);
        right = std::max(right, target.getLine(i)->getRect().right);
    }
    bool atRight = label.getComputedStyle()->cssFloat == CSSFloat::Right;
    float dx = atRight ? floating.start.right - right : floating.start.left - left;
    // How far each side of the used room moves. A right float in 300 to 600 with lines from 300 to
    // 420 is shifted by 180: its left side moves by 180, its right side by 0.
    float fromLeft = left + dx - floating.start.left;
    float fromRight = right + dx - floating.start.right;
    boxes.moveUsedSides(fromLeft, fromRight);
    narrowLabelBoxes(label, fromLeft, fromRight);
    for (int i = floating.firstLine; i < target.getLineCount(); ++i)
        target.getLine(i)->offset(reader.getElements(), dx, 0);
}

void CBlockLayout::narrowLabelBoxes(const BaseLabel& label, float left, float right) {
    // Searched with find, so that labels without a box don't get an empty one. The boxes inside
    // are moved by the same amounts.
    auto found = labelBoxes.find(&label);
    if (found != labelBoxes.end()) {
        found->second.left += left;
        found->second.right += right;
    }
    for (const BaseLabel* child : label.getChildren())
        narrowLabelBoxes(*child, left, right);
}

// The first letter stands beside the first lines of its paragraph, as high as they are together.
void CBlockLayout::layoutDropCap(BaseLabel& label) {
    if (label.getEndIndex() < label.getStartIndex() || !label.getComputedStyle()) return;
    const BaseElement* next = reader.getElement(label.getEndIndex() + 1);
    const CSSStyle* text = next && next->getLabel() ? next->getLabel()->getComputedStyle() : nullptr;
    // When both share one style object, changing it would enlarge the paragraph's text as well.
    if (text && text != label.getComputedStyle()) setDropCapStyle(label, *text);
    const Flow outerFlow = flow;
    flow = Flow::DropCap;
    dropCapLines = 1;
    float width = std::min(measureDropCap(label), content.width());
    // The float's room is made before takeNextArea asks for it, and is never wider than the
    // content.
    boxes.makeFloat(width, label.getComputedStyle()->cssFloat == CSSFloat::Right);
    edges = BlockEdges::of(label, 1);
    startsBlock = endsBlock = true;
    int first = label.getStartIndex();
    do {
        takeNextArea();
        beginBlockLine();
        first = layoutLines(first, label.getEndIndex());
    } while (overflow && !isCanceled());
    dropCapBottom = area.bottom;
    flow = outerFlow;
    // The paragraph goes on beside the letter, so its text must not be taken for a block that
    // begins or ends here.
    startsBlock = endsBlock = false;
}

void CBlockLayout::setDropCapStyle(BaseLabel& label, const CSSStyle& text) {
    CSSStyle& style = *label.getComputedStyle();
    float leading = getLineHeight(text) - text.fontSize;
    // As high as the first lines together, without the last one's leading. For 3 lines of size 16
    // and height 24 it is 16 + 2 * 24 = 64, which is 4 em on a base of 16.
    float size = text.fontSize + static_cast<float>(style.dropCapsLines - 1) * getLineHeight(text);
    float base = static_cast<float>(std::max(text.baseFontSize, 1));
    style.fontSizeSpec = {CSSLength::Em, size / base, CSSFontSize::Length};
    style.setBaseFontSize(text.baseFontSize);
    // Gives the letter the same leading as the text: 1 + 8 / 64 = 1.125, so 72 at a factor of 1,
    // just the 3 lines of 24. The lower bound keeps a factor of 0 from dividing by zero.
    style.lineHeight = {CSSLength::Em, 1 + leading / (std::max(style.verticalSpaceFactor, 0.01f) * size)};
    // An indent or a margin above would push the letter out of line with the text beside it.
    style.textIndent = {};
    style.margin[SideTop] = style.margin[SideBottom] = {};
}

float CBlockLayout::measureDropCap(const BaseLabel& label) {
    InlineText letters(fonts);
    letters.prepare(reader.getElements(), label.getStartIndex(), label.getEndIndex());
    float width = 0;
    for (int i = label.getStartIndex(); i <= letters.lastIndex(); ++i) {
        // A space counts between letters, not before the first.
        if (letters[i].followsSpace && i > label.getStartIndex()) width += letters.getSpaceWidth(i);
        if (letters[i].isText()) width += letters[i].glyph->advance;
    }
    const InlineItem& first = letters[label.getStartIndex()];
    // A first character of this class gives up the blank at its left: a width of 64 with a blank
    // of 20 takes 44.
    return first.is(LineEndForbiddenClass) ? width - first.glyph->leftBlank : width;
}

}
