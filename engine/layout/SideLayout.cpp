#include "engine/layout/SideLayout.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/Tolerance.h"

#include <algorithm>
#include <utility>

namespace engine {

bool SideLayout::placeBesideLastLine() {
    const CSSStyle* style = label.getComputedStyle();
    bool isMark = style->cssFloat == CSSFloat::Right && !isBlockTag(label.getKind());
    if (!isMark || block.isInFloatOrGallery() || flow.place().previousLine == Rect{}) return false;
    // A blank line needs no room at the foot of a page.
    if (exceeds(flow.openLine().baseline, flow.content.bottom)) return false;
    BoxStack room(
        {flow.place().previousLine.right, flow.content.top, flow.place().area.right, flow.content.bottom}, {},
        0);
    PageList found;
    CBlockLayout layout(std::move(room), block, found);
    layout.layoutLabel(&label);
    if (found.size() != 1 || found[0]->getLineCount() != 1) return false;
    const PageLine& mark = *found[0]->getLine(0);
    bool fits = mark.getRect().left >= flow.place().previousLine.right + style->fontSize / 2;
    const BaseElement* element = reader.getElement(mark.getStartElementIndex());
    if (!fits || !element || mark.getRect().height() > getLineHeight(*style)) return false;
    layout.finishLayout();
    const float baseline = mark.getPlace(mark.getStartElementIndex()).bottom;
    pages.attach(flow.place().page, *found[0], flow.openLine().baseline - baseline);
    return true;
}

// At the end of the first line beside the drop cap: a line of its own would part it from its text.
void SideLayout::placeBeforeDropCap() {
    flow.boxes.makeFloat(flow.widthOfLine(label.getStartIndex(), label.getEndIndex()) + 1, true);
    flow.beginBlock(BlockEdges::of(label, flow.root, 1));
    flow.takeNextArea();
    flow.beginLines();
    const PageFlow::Spacing outerSpacing = flow.spaceBlocks({false, false});
    flow.setLines(label.getStartIndex(), label.getEndIndex());
    flow.spaceBlocks(outerSpacing);
    flow.endBlock();
    flow.boxes.keepTextOff(label.getComputedStyle()->fontSize / 2);
}

}
