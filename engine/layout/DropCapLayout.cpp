/*
 * Lays out a label's opening letters as a float that the following text runs round. begin() opens
 * the box at the width of the letters, then layout() sets lines area by area until nothing is
 * left, raising each batch as soon as it is set. The distance to the text is settled after the
 * block has ended.
 */
#include "engine/layout/DropCapLayout.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/KeepWithNext.h"
#include "engine/layout/Tolerance.h"
#include "engine/text/Characters.h"

#include <algorithm>
#include <utility>

namespace engine {

// The first letter stands beside the first lines of its paragraph, as high as they are together.
void DropCapLayout::layout() {
    if (label.getEndIndex() < label.getStartIndex()) return;
    begin();
    int first = label.getStartIndex();
    do {
        flow.takeNextArea();
        const bool beginsPage = first == label.getStartIndex() && flow.isAtPageTop();
        // When headings come along, the place has changed and the box must begin anew.
        if (beginsPage && block.getHeadings().bring(first)) {
            begin();
            flow.takeNextArea();
        }
        flow.beginLines();
        const int page = flow.place().page;
        const int firstLine = pages.lineCount(page);
        const PageFlow::Spacing outerSpacing = flow.spaceBlocks({false, false});
        first = flow.setLines(first, label.getEndIndex());
        flow.spaceBlocks(outerSpacing);
        raiseLines(pages.target(page), firstLine);
    } while (flow.hasMore() && !block.isCanceled());
    flow.keepTextBeside(flow.place().area.bottom);
    flow.endBlock();
    const BaseElement* next = reader.getElement(label.getEndIndex() + 1);
    const bool isPartOfWord = !next || !(next->followsSpace() || isSpaceChar(getCharacter(*next)));
    // Only letters that stand as a word of their own keep this distance: 4 at a font size of 16.
    const float spaceWidth = label.getParent()->getComputedStyle()->fontSize / 4;
    if (!isPartOfWord) flow.boxes.keepTextOff(spaceWidth);
    flow.noteDropCap();
}

void DropCapLayout::begin() {
    const float width =
        std::min(flow.widthOfLine(label.getStartIndex(), label.getEndIndex()), flow.content.width());
    flow.boxes.makeFloat(width, label.getComputedStyle()->cssFloat == CSSFloat::Right);
    flow.beginBlock(BlockEdges::of(label, flow.root, 1));
}

// The letter stands a little higher, so that it meets the tops of the text beside it.
void DropCapLayout::raiseLines(BasePage& page, int firstLine) {
    // Starts at the lines just set, so none is raised twice; one 50 high goes up 5.
    for (int i = firstLine; i < page.getLineCount(); ++i)
        page.getLine(i)->offset(0, -0.1f * page.getLine(i)->getRect().height());
}
}
