/*
 * Sets the lines of blocks into the free areas that the box stack hands out, and turns margins,
 * frames and floats into positions. An area is taken with takeNextArea(), beginLines() finds where
 * the first line goes, setLines() fills the area, and closeLines() occupies what was used, so that
 * the next free area begins below it. The margin still pending and the last line carry over from
 * block to block. All this state can be copied and put back, which is how a trial is undone
 * together with its pages.
 */
#include "engine/layout/PageFlow.h"

#include "engine/css/CSSStyle.h"
#include "engine/css/PageStyle.h"
#include "engine/layout/Tolerance.h"
#include "engine/model/BaseLabel.h"
#include "engine/readers/BaseReader.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {
// The height that occupyStrip() takes up. isBehindBreak() and beginLines() know the page after a
// break by a free area that starts this far below the content's top.
constexpr float ForcedBreakStrip = 0.01f;
}

// The box stack is moved into the base class first, so the content area is read from there and not
// from the parameter.
PageFlow::PageFlow(BoxStack free, LayoutJob& job, const BaseLabel& root, PageList& list,
                   std::shared_ptr<LabelBoxes> labelBoxes, bool isPaged)
    : CBaseLayout(job, isPaged),
      FlowState(std::move(free)),
      root(root),
      content(boxes.getCurrentRect()),
      pages(job, root, list, std::move(labelBoxes), content, Rect{0, 0, page.width, page.height}) {}

// The new area is taken at once, so that the current page is already the one after the break.
// Neither a margin nor the end of a drop cap reaches across it.
void PageFlow::forceBreak() {
    boxes.forcePageBreak();
    takeNextArea();
    at.pendingMargin = dropCapBottom = 0;
}

bool PageFlow::isAtPageTop() const { return same(at.area.top, content.top); }

void PageFlow::occupy(const Rect& rect) {
    at.area = rect;
    boxes.occupy(rect);
}

void PageFlow::beginBlock(const BlockEdges& own) {
    block.edges = own;
    beginBlock();
}

// Ends a block whose lines were placed by other means: without overflow, closeLines() adds the
// bottom edge and occupies the area down to it.
void PageFlow::endLinesAt(float y) {
    at.lineTop = y;
    at.lineGap = 0;
    overflow = false;
    closeLines();
}

// Makes the flow look as if this line had just been set, so that the next one is spaced from its
// baseline and gets no top edge.
void PageFlow::goOnBelow(const PageLine& line, float baseline) {
    at.lineTop = baseline;
    at.margin = MarginStatus::InsideBlock;
    at.previousLine = line.getRect();
    block.starts = false;
}

// The areas and the pages must go back together; otherwise lines would stand where the stack holds
// the room to be free, or the reverse.
void PageFlow::goBack(const Snapshot& to) {
    goOnFrom(to);
    pages.goBack(to.pages);
}

// The second test also holds when something has taken room at the top but no line is on the page
// yet.
bool PageFlow::beginsPage(const Snapshot& then) const {
    const bool isAtTop = then.at.isFullWidth && same(then.at.area.top, content.top);
    return isAtTop || then.pages.isFirstPageEmpty();
}

void PageFlow::updateEdges(const BaseLabel& label) {
    // The edges are kept until another label asks, since a block is often met again in its next
    // area.
    if (block.edges.label != &label) block.edges = BlockEdges::of(label, root, boxes.getContentWidth());
}

void PageFlow::takeArea(const FreeArea& free) {
    at.area = free.rect;
    at.isFullWidth = free.fullWidth;
    at.page = free.page;
}

void PageFlow::takeNextArea() {
    work.spend(LayoutCost::line);
    FreeArea free;
    // Without pages the content has no fixed end: when no area is left, it grows by the height of
    // a page, and the search below finds one.
    if (!isPaged && !boxes.testFreeArea(free)) boxes.growBottom(page.height);
    boxes.findFreeArea(free);
    takeArea(free);
}

// Occupies each narrow area beside floats so that the next one lies lower, until one spans the
// full width. A margin from above no longer touches what comes there.
void PageFlow::takeFullWidth() {
    takeNextArea();
    while (!at.isFullWidth) {
        boxes.occupy(at.area);
        at.pendingMargin = 0;
        takeNextArea();
    }
}

void PageFlow::breakPage() {
    FreeArea free;
    boxes.breakPage(free);
    takeArea(free);
    at.pendingMargin = 0;
}

void PageFlow::occupyStrip() {
    at.area.bottom = at.area.top + ForcedBreakStrip;
    boxes.occupy(at.area);
}

// Looks at the next area without taking it, so the flow is unchanged.
bool PageFlow::isBehindBreak() {
    FreeArea free;
    return boxes.testFreeArea(free) && same(free.rect.top, content.top + ForcedBreakStrip) &&
           pages.lineCount(free.page) == 0;
}

// A line that starts beside a float may reach below the float's end.
void PageFlow::extendBesideFloat() {
    besideFloat = 0;
    if (at.isFullWidth || !exceeds(content.bottom, at.area.bottom)) return;
    const CSSStyle& style = *block.edges.label->getComputedStyle();
    // With a line height of 24 and a font size of 16, the area grows by 18.4, but not past the
    // content's end. The amount is kept because closeLines() has to take it back.
    besideFloat = getLineHeight(style) * 0.9f - style.fontSize * 0.2f;
    at.area.bottom = std::min(at.area.bottom + besideFloat, content.bottom);
}

void PageFlow::beginLines() {
    // An area that begins at 0 gets no top edge at all, unless the book has fixed pages.
    bool isFixedTop = same(at.area.top, 0) && !reader.isPrePaginated();
    bool isPageTop = same(at.area.top, content.top);
    at.margin = MarginStatus::PageTop;
    at.lineTop = at.area.top;
    at.previousLine = {};
    if (isPageTop && !isFixedTop) {
        // Margins vanish at the top of every page but the first; borders and paddings stay.
        const EdgeSums& edges = block.edges.top;
        // A block with a margin of 30 and a padding of 5 starts 35 down on the first page and 5
        // down on later ones; if it only goes on here, just its open frames count.
        at.lineTop += at.page == 0 ? edges.all : block.starts ? edges.allFrames : edges.openFrames;
        if (isPaged) at.lineTop = std::min(at.lineTop, lowestStart());
    } else if (!isFixedTop && block.starts) {
        // The area already begins below the pending margin, so only the difference is added. If 10
        // is pending, the own margin is 16 and the two merge to 16, then with a frame of 4 the
        // line top moves 6 + 4 = 10.
        float own = block.edges.top.collapsedMargin;
        float merged = collapseMargins(own, at.pendingMargin);
        at.lineTop += merged - at.pendingMargin + block.edges.top.collapsed - own;
        if (merged < 0) at.lineTop = std::max(at.lineTop, findEndOfCoveredWords());
        // Behind a forced break the status stays that of a page top.
        if (!same(at.area.top, content.top + ForcedBreakStrip)) at.margin = MarginStatus::BlockStart;
    } else if (!isFixedTop) {
        // Inside a block the line top stands for the baseline above, from which the next line is
        // spaced.
        at.margin = MarginStatus::InsideBlock;
        // A float in between adds nothing to the distance of a paragraph's lines.
        if (lastLine.page == at.page && same(at.area.top, lastLine.baseline + lastLine.gap))
            at.lineTop = lastLine.baseline;
    }

    // Negative margins pull nothing off the page.
    if (isPaged && !isFixedTop) at.lineTop = std::max(at.lineTop, content.top);

    // Room at the page's end in which the frames around the text can close. It is kept back only
    // when the area reaches the content's end, and closeLines() gives it back.
    bottomReserve = 0;
    if (!same(at.area.bottom, content.bottom)) return;
    bottomReserve = std::max(block.edges.bottom.allFrames, 0.0f);
    at.area.bottom -= bottomReserve;
}

// Words that a bar would cover, which its margin pulls up. On a picture it may lie.
float PageFlow::findEndOfCoveredWords() {
    // 0 means that nothing holds the block down, as the caller takes the greater of this and its
    // own line top.
    if (reader.isPrePaginated() || pages.lineCount(at.page) == 0) return 0;
    const PageLine& above = *pages.target(at.page).getLines().back();
    if (pages.isFillingSlides()) return above.getRect().bottom; // its picture is shown above the page
    bool covers = false;
    const int start = block.edges.label->getStartIndex();
    // Blocks around this one that begin with the same element move up with it, so their
    // backgrounds would cover the words as well.
    for (const BaseLabel* box = block.edges.label; box && box->getStartIndex() == start;
         box = box->getParent())
        covers |= box->getComputedStyle()->hasVisibleBackground();
    const BaseElement* element = reader.getElement(above.getStartElementIndex());
    return covers && element && element->isText() ? above.getRect().bottom + block.edges.top.allFrames : 0;
}

// On a page of its own, a title with a large margin above it has room for a few lines.
float PageFlow::lowestStart() const {
    // With the content ending at 800 and a line height of 24, no block starts below 728. On a very
    // short page the content's top wins.
    constexpr float lines = 3;
    const float lineHeight = getLineHeight(*block.edges.label->getComputedStyle());
    return std::max(content.bottom - lines * lineHeight, content.top);
}

// Takes the next area and begins lines for real, then puts back the copy, so the stack and the
// margins end as they were.
float PageFlow::findNextTop() {
    const FlowState before = *this;
    block.starts = true;
    takeNextArea();
    beginLines();
    const float top = at.lineTop;
    goOnFrom(before);
    return top;
}

// Answers the next element; the overflow flag tells whether there is more for the next area.
int PageFlow::setLines(int first, int last, bool partsPictures) {
    overflow = false;
    const bool wasIndented = block.indents;
    LineKind lastKind = LineKind::Plain;
    while (first <= last) {
        // Built anew for each line, since the line before has moved the top, the margin status and
        // the indent.
        LineRequest request{
            at.area,         at.lineTop,
            at.margin,       block.indents,
            at.isFullWidth,  at.margin == MarginStatus::BlockStart ? findLineAbove() : at.previousLine,
            boxes.getRoom(), boxes.getDepth() > 1 ? content.left : 0};
        if (partsPictures) request.shareAbove = shareAbove;
        LaidLine line = setLine(first, last, request);
        // The line is set again below the one above, with the block's frames in between; the
        // second result stands without another check.
        if (line.laid && runsIntoWordsAbove(line, first)) {
            request.top = lastLine.baseline + lastLine.gap + block.edges.top.allFrames;
            line = setLine(first, last, request);
        }
        // The line is not added, and its marker and indent wait for the next area.
        if (!line.laid || isEmptyBeginning(first, last, line)) {
            overflow = true;
            break;
        }
        at.lineTop = line.baseline;
        at.lineGap = line.gap;
        at.previousLine = line.rect;
        at.margin = MarginStatus::InsideBlock;
        // The indent and the top edge belong to the first line only, and the marker is handed over
        // just as once.
        block.indents = block.starts = false;
        const bool hasMarker = block.marker != nullptr;
        lastKind = line.kind;
        addLine(first, line, std::exchange(block.marker, nullptr));
        lastLine.parts.assign(1, {first, line.next - 1});
        lastLine.request = request;
        // With a marker the page is noted as -1, so that beginLines() does not take this line for
        // the one to go on from.
        lastLine.page = hasMarker ? -1 : at.page;
        lastLine.baseline = line.baseline;
        lastLine.gap = line.gap;
        shareAbove = line.shareAbove;
        // The picture goes on in the next area, so the same element is answered again.
        if (isInsidePicture()) {
            overflow = true;
            break;
        }
        const int lineEnd = line.next - 1;
        const bool isAlone = lineEnd == first;
        first = line.next;
        const CSSStyle* lineBreak = findBreakStyle(lineEnd);
        const bool breaksPage = lineBreak && (lineBreak->pageBreakBefore == PageBreak::Always ||
                                              lineBreak->pageBreakAfter == PageBreak::Always);
        if (!breaksPage && lineBreak && lineBreak->clear != CSSClear::None) {
            clearFloats(lineBreak->clear, lineEnd < last);
            return first;
        }
        if (!breaksPage) continue;
        // A break at the very end leaves nothing to go on: the block closes with its bottom edge
        // first, and then the page ends.
        if (lineEnd == last) {
            closeLines();
            breakPage();
            return first;
        }
        // A line that holds nothing but the break does not use up the indent; the text after it
        // gets it.
        if (isAlone) block.indents = wasIndented;
        overflow = true;
        break;
    }
    // The icon is added when the code is done or fills the full width, not when it stops beside a
    // float. Code was set by then, so there is an element before the next one.
    if (lastKind == LineKind::Code && (!overflow || at.isFullWidth)) addCodeBlock(first - 1);
    closeLines();
    return first;
}

// Hidden texts leave empty places among the elements.
const BaseElement* PageFlow::findShown(int first, int last) const {
    // The last element may be hidden as well; then the answer is null, which callers have to
    // expect.
    while (first < last && !reader.getElement(first))
        ++first;
    return reader.getElement(first);
}

// Negative margins mostly take back what browsers leave between paragraphs. We leave less, and the words
// would run into those above. They may stand beside these, and still higher up are drawn onto them.
bool PageFlow::runsIntoWordsAbove(const LaidLine& line, int first) const {
    const bool mayTouch = isPulledUp() && at.margin == MarginStatus::BlockStart && !lastLine.parts.empty();
    if (!mayTouch || reader.isPrePaginated() || pages.isFillingSlides() || pages.lineCount(at.page) == 0)
        return false;
    const PageLine& above = *pages.list()[static_cast<size_t>(at.page)]->getLines().back();
    const auto [firstAbove, lastAbove] = lastLine.parts.back();
    const BaseElement* letter = findShown(first, line.next - 1);
    const BaseElement* letterAbove = findShown(firstAbove, lastAbove);
    // The remembered parts must still describe the last line on the page, and both lines must
    // begin with text.
    if (above.getStartElementIndex() != firstAbove || !letter || !letter->isText() || !letterAbove ||
        !letterAbove->isText())
        return false;
    // With a font size of 20, baselines less than 20 apart collide if the words also overlap
    // sideways by more than 5 at both ends.
    const float size = styleOf(letter->getLabel()).fontSize, distance = line.baseline - lastLine.baseline;
    const float touch = size / 4; // of a number that hangs beside its paragraph
    const Rect words = above.getTextRect();
    return exceeds(distance, 0) && exceeds(size, distance) &&
           exceeds(words.right, line.places.front().left + touch) &&
           exceeds(line.places.back().right, words.left + touch);
}

// Whether a frame would hold only the empty line that its text begins with, as no further one has room.
bool PageFlow::isEmptyBeginning(int first, int last, const LaidLine& line) const {
    const BaseLabel& label = *block.edges.label;
    const BaseElement* element = reader.getElement(first); // none for a hidden character
    const bool isEmpty = line.next == first + 1 && element && element->getType() == ElementType::Br;
    // At the top of a page the line is kept, or the block would move on without end. A block that
    // is nothing but the break keeps it too.
    if (!isEmpty || first == last || !isPaged || !block.starts || at.margin == MarginStatus::PageTop ||
        !label.hasBackgroundOrBorder())
        return false;
    return exceeds(line.baseline + getLineHeight(*label.getComputedStyle()), at.area.bottom);
}

// Of the block before, unless this one is drawn onto it.
Rect PageFlow::findLineAbove() const {
    if (isPulledUp() || reader.isPrePaginated() || pages.isFillingSlides() || pages.lineCount(at.page) == 0)
        return {};
    const Rect& last = pages.list()[static_cast<size_t>(at.page)]->getLines().back()->getRect();
    return last.left < at.area.right && at.area.left < last.right ? last : Rect();
}

// What even an empty page has no room for would move on for ever. It is set as at the top of a page, where
// nothing is refused.
LaidLine PageFlow::setLine(int first, int last, LineRequest& request) {
    work.spend(LayoutCost::line);
    LaidLine line = layoutInlineRun(first, last, request, block.marker.get());
    // Remembers the refused element and the page where that began. Another element, or a line that
    // was laid, starts the record afresh.
    if (line.laid || refusal.element != first) refusal = {line.laid ? -1 : first, at.page, 0};
    if (line.laid || pages.isFillingSlides()) return line;

    constexpr int mostTries = 8; // where there are no further pages
    // With pages, an element is forced once it is refused on an empty page after the first one;
    // without them, at the ninth refusal in a row.
    const bool isHopeless =
        isPaged ? at.page > refusal.firstPage && pages.lineCount(at.page) == 0 : ++refusal.times > mostTries;
    if (!isHopeless) return line;
    refusal = {};
    // The request is changed for the caller too, so the last line is remembered with what it was
    // really set by.
    request.top = request.area.top;
    request.margin = MarginStatus::PageTop;
    request.fullWidth = true;
    return layoutInlineRun(first, last, request, block.marker.get());
}

// Of a tag for a line break. Those of code have the style of it all.
const CSSStyle* PageFlow::findBreakStyle(int elementIndex) const {
    const BaseElement* element = reader.getElement(elementIndex);
    const BaseLabel* tag = element ? element->getTagLabel() : nullptr;
    return tag && tag->getKind() == TagKind::Br ? tag->getComputedStyle() : nullptr;
}

// The paragraph may go on below them.
void PageFlow::clearFloats(int sides, bool goesOn) {
    // While the paragraph goes on, its end is held back so that closeLines() adds no bottom edge
    // in its middle. Overflow is set only afterwards, as closeLines() would otherwise not cut the
    // area to its lines.
    const bool endsBlock = std::exchange(block.ends, block.ends && !goesOn);
    closeLines();
    if (goesOn) block.ends = endsBlock;
    boxes.clearFloats(sides);
    overflow = goesOn;
}

void PageFlow::addLine(int first, const LaidLine& line, std::shared_ptr<ListMarker> marker) {
    const bool isPicture = line.kind == LineKind::Image || line.kind == LineKind::AnimatedImage;
    // Comes before the line is added: a new picture may start a slide of its own, and its line
    // belongs there.
    if (pages.isFillingSlides() && isPicture) pages.addSlidePicture(at.page, first, line.rect);
    pages.target(at.page).addLine().fill(first, line, std::move(marker));
}

void PageFlow::addCodeBlock(int elementIndex) {
    const BaseElement* element = reader.getElement(elementIndex);
    const auto isCode = [](const BaseLabel& label) { return label.getKind() == TagKind::Pre; };
    BaseLabel* pre = element ? findOutwards(element->getLabel(), isCode) : nullptr;
    if (!pre) return;
    float side = 1.5f * job.pageStyle.getDefaultFontSize();
    float bottom = at.previousLine.bottom;
    InteractiveBlock code;
    // A square at the right edge that ends with the last line; a default font size of 16 makes it
    // 24 wide.
    code.icon = {content.right - side, bottom - side, content.right, bottom};
    code.kind = InteractiveBlock::CodeBlock;
    code.label = pre;
    pages.page(at.page).addInteractiveBlock(code);
    pages.page(at.page).addPageFlags(PageCodeBlock);
}

// Occupies what the lines have used. After an overflow at full width that is the whole area, so
// the flow moves on; otherwise the area is cut at the end of the text, with the bottom edge if the
// block ends.
void PageFlow::closeLines() {
    at.area.bottom += bottomReserve;
    bottomReserve = 0;
    if (!overflow) {
        if (dropCapBottom > 0) at.lineTop = std::max(at.lineTop, dropCapBottom);
        if (!below.hasGap) at.lineGap = 0;
        float margin = at.lineGap;
        if (block.ends) {
            block.ends = false;
            at.lineTop += block.edges.bottom.collapsed;
            margin = block.edges.bottom.collapsedMargin;
            const CSSStyle& style = *block.edges.label->getComputedStyle();
            // In a frame the line's gap counts only as far as the padding does not cover it: a gap
            // of 6 over a padding of 4 adds 2.
            if (exceeds(block.edges.bottom.own, block.edges.bottom.ownMargin)) { // framed
                at.lineTop +=
                    std::max(0.0f, at.lineGap - style.getPadding(SideBottom, boxes.getContentWidth()));
            } else if (margin >= 0) {
                // Without a frame the larger of gap and margin holds: a gap of 6 and a margin of 4
                // add 2, and 6 is passed on; a margin of 10 adds nothing. Negative margins skip
                // this.
                float more = std::max(at.lineGap, margin) - margin;
                at.lineTop += more;
                margin += more;
            }
        } else {
            at.lineTop += at.lineGap;
        }
        if (below.passesMargin) at.pendingMargin = margin;
        at.area.bottom = std::min(at.lineTop, content.bottom);
    } else if (!at.isFullWidth && exceeds(content.bottom, at.area.bottom)) {
        // Takes back what extendBesideFloat() added, but not above the last line, so that the full
        // width below the float is free again.
        at.area.bottom = std::max(at.area.bottom - besideFloat, at.lineTop);
    }
    besideFloat = dropCapBottom = 0;
    boxes.occupy(at.area);
}

// Of a block that has set no lines at its end.
void PageFlow::addBottomEdge(const BaseLabel& label) {
    FreeArea free;
    if (!boxes.testFreeArea(free)) return;
    updateEdges(label);
    takeArea(free);
    // The gap below its last line is there already, when a float came up in that line.
    const float gap = std::max(at.pendingMargin, 0.0f), margin = block.edges.bottom.collapsedMargin;
    // With 5 pending, a margin of 12 and an edge of 15 in all, only 10 more are occupied, and 12
    // is passed on as the margin that is there.
    const float height = block.edges.bottom.collapsed - std::clamp(margin, 0.0f, gap);
    at.area.bottom = std::min(at.area.top + height, content.bottom);
    boxes.occupy(at.area);
    if (below.passesMargin) at.pendingMargin = std::max(gap, margin);
}

void PageFlow::endBelowFloats(const BaseLabel& label) {
    updateEdges(label);
    const EdgeSums& edge = block.edges.bottom;
    const bool endsWithFloat = endsInFloat(label); // which has the block's edge below it already
    // When no floats had to be cleared, the pending margin stays as it was.
    if (!boxes.clearOwnFloats(endsWithFloat ? 0 : edge.collapsed)) return;
    at.pendingMargin = endsWithFloat ? 0 : edge.collapsedMargin;
}

}
