#include "engine/layout/SideLayout.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/Tolerance.h"

#include <algorithm>
#include <utility>

namespace engine {

void SideLayout::layoutPositioned() {
    const CSSStyle& style = *label.getComputedStyle();
    Rect outer{0, 0, flow.page.width, flow.page.height};
    if (reader.isPrePaginated()) outer = reader.getContentBox();
    if (block.isPositionedBox()) outer = flow.content;
    float width = style.getWidth(outer.width());
    float height = style.getHeight(outer.height());
    if (width > 0)
        width += style.getBoxEdge(SideLeft, outer.width()) + style.getBoxEdge(SideRight, outer.width());

    Rect rect = outer;
    if (style.leftSet) {
        rect.left = outer.left + style.getPositionOffset(SideLeft, outer.width());
        if (width > 0) rect.right = rect.left + width;
    }
    if (style.rightSet) {
        rect.right = outer.right - style.getPositionOffset(SideRight, outer.width());
        if (width > 0) rect.left = rect.right - width;
    }
    if (style.topSet) {
        rect.top = outer.top + style.getPositionOffset(SideTop, outer.height());
        if (height > 0) rect.bottom = rect.top + height;
    }
    if (style.bottomSet) {
        rect.bottom = outer.bottom - style.getPositionOffset(SideBottom, outer.height());
        if (height > 0) rect.top = rect.bottom - height;
    }

    // Fixed pages are made of such boxes, also of pictures and areas without any text.
    if (reader.isPrePaginated() && !holdsText(label) && label.hasBackgroundOrBorder())
        pages.target(flow.place().page).addBoxRecord(rect, &label, true, false);

    int firstLine = pages.lineCount(flow.place().page);
    BoxStack boxStack(rect, {}, flow.place().page);
    CBlockLayout layout(boxStack, block);
    layout.layoutLabel(&label);

    float right = rect.left;
    float bottom = rect.top;
    for (int i = firstLine; i < pages.lineCount(flow.place().page); ++i) {
        const Rect& line = pages.list()[static_cast<size_t>(flow.place().page)]->getLine(i)->getRect();
        right = std::max(right, line.right);
        bottom = std::max(bottom, line.bottom);
    }
    const bool isCentred = style.leftSet && style.textAlign == TextAlign::Center; // between both sides
    float dx = style.rightSet && !isCentred ? rect.right - right : 0;
    float dy = style.bottomSet ? rect.bottom - bottom : 0;
    for (int i = firstLine; i < pages.lineCount(flow.place().page); ++i)
        pages.list()[static_cast<size_t>(flow.place().page)]->getLine(i)->offset(dx, dy);
}

// A line's number or a mark in the margin, written behind the line: it stays beside it when there is room.
bool SideLayout::placeBesideLastLine() {
    const CSSStyle* style = label.getComputedStyle();
    bool isMark = style && style->cssFloat == CSSFloat::Right && !isBlockTag(label.getKind());
    if (!isMark || block.isInFloatOrGallery() || flow.place().previousLine == Rect{}) return false;
    // A blank line needs no room at the foot of a page.
    if (exceeds(flow.place().previousBaseline, flow.content.bottom)) return false;
    BoxStack room(
        {flow.place().previousLine.right, flow.content.top, flow.place().area.right, flow.content.bottom}, {},
        0);
    PageList found;
    CBlockLayout layout(room, block, found);
    layout.layoutLabel(&label);
    if (found.size() != 1 || found[0]->getLineCount() != 1) return false;
    const PageLine& mark = *found[0]->getLine(0);
    bool fits = mark.getRect().left >= flow.place().previousLine.right + style->fontSize / 2;
    const BaseElement* element = reader.getElement(mark.getStartElementIndex());
    if (!fits || !element || mark.getRect().height() > getLineHeight(*style)) return false;
    layout.finishLayout();
    const float baseline = mark.getPlace(mark.getStartElementIndex()).bottom;
    pages.attach(flow.place().page, *found[0], flow.place().previousBaseline - baseline);
    return true;
}

}
