/*
 * Sets a drop cap, a page number or a mark in the margin beside the text. The first two are floats
 * in the flow itself: beginFloat makes the room, setLines fills it, endBlock closes it, and then a
 * distance to the text may be kept. A mark is first laid out on a page list of its own and joins
 * the real page only if it fits there as a single line.
 */
#include "engine/layout/SideLayout.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/KeepWithNext.h"
#include "engine/layout/Tolerance.h"
#include "engine/text/Characters.h"

#include <utility>

namespace engine {

void SideLayout::beginFloat(float width, bool atRight) {
    flow.boxes.makeFloat(width, atRight);
    flow.beginBlock(BlockEdges::of(label, flow.root, 1));
    flow.takeNextArea();
}

// They leave no room below them.
int SideLayout::setLines(int first) {
    flow.beginLines();
    const PageFlow::Spacing outerSpacing = flow.spaceBlocks({false, false});
    const int next = flow.setLines(first, label.getEndIndex());
    flow.spaceBlocks(outerSpacing);
    return next;
}

void SideLayout::placeDropCap() {
    if (!holdsText(label)) return;
    int next = label.getStartIndex();
    const float width = flow.widthOfLine(next, label.getEndIndex());
    const bool atRight = label.getComputedStyle()->cssFloat == CSSFloat::Right;
    beginFloat(width, atRight);
    while (true) {
        const bool beginsPage = next == label.getStartIndex() && flow.isAtPageTop();
        // When bring returns true, the room for the float is made a second time before any line is
        // set.
        if (beginsPage && block.getHeadings().bring(next)) beginFloat(width, atRight);
        // Counted before the lines are set, so that only the new ones are lifted, a line of 40 by
        // 4.
        const int page = flow.place().page, firstLine = pages.lineCount(page);
        next = setLines(next);
        // The letter stands a little higher, so that it meets the tops of the text beside it.
        BasePage& target = pages.target(page);
        for (int i = firstLine; i < target.getLineCount(); ++i)
            target.getLine(i)->offset(0, -0.1f * target.getLine(i)->getRect().height());
        if (!flow.hasMore() || block.isCanceled()) break;
        flow.takeNextArea();
    }
    flow.keepTextBeside(flow.place().area.bottom);
    flow.endBlock();
    const BaseElement* after = reader.getElement(label.getEndIndex() + 1);
    // With no space between them, letter and text are one word and no gap is kept; nor is there
    // one when no element follows.
    const bool isPartOfWord = !after || !(after->followsSpace() || isSpaceChar(getCharacter(*after)));
    if (!isPartOfWord) flow.boxes.keepTextOff(label.getParent()->getComputedStyle()->fontSize / 4);
    flow.noteDropCap();
}

// At the end of the first line beside the drop cap.
void SideLayout::placeBeforeDropCap() {
    beginFloat(flow.widthOfLine(label.getStartIndex(), label.getEndIndex()) + 1, true);
    setLines(label.getStartIndex());
    flow.endBlock();
    flow.boxes.keepTextOff(label.getComputedStyle()->fontSize / 2);
}

bool SideLayout::placeBesideLastLine() {
    const CSSStyle* style = label.getComputedStyle();
    bool isMark = style->cssFloat == CSSFloat::Right && !isBlockTag(label.getKind());
    if (!isMark || block.isInFloatOrGallery() || flow.place().previousLine == Rect{}) return false;
    // A blank line needs no room at the foot of a page.
    if (exceeds(flow.openLine().baseline, flow.content.bottom)) return false;
    // The mark gets the strip from the end of the last line to the right of the area. If it fails
    // a test below, its trial pages are dropped.
    BoxStack room(
        {flow.place().previousLine.right, flow.content.top, flow.place().area.right, flow.content.bottom}, {},
        0);
    PageList found;
    auto layout = CBlockLayout::inside(block, std::move(room), found);
    layout.layoutLabel(&label);
    if (found.size() != 1 || found[0]->getLineCount() != 1) return false;
    const PageLine& mark = *found[0]->getLine(0);
    bool fits = mark.getRect().left >= flow.place().previousLine.right + style->fontSize / 2;
    const BaseElement* element = reader.getElement(mark.getStartElementIndex());
    if (!fits || !element || mark.getRect().height() > getLineHeight(*style)) return false;
    layout.finishLayout();
    const float baseline = mark.getPlace(mark.getStartElementIndex()).bottom;
    // Both baselines meet: with the open line's at 500 and the mark's at 20 in its own list, the
    // mark goes down by 480.
    pages.attach(flow.place().page, *found[0], flow.openLine().baseline - baseline);
    return true;
}

}
