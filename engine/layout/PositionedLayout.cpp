/*
 * Lays out boxes whose style takes them out of the flow, and blocks inside it that have a height
 * or are relative. For the first, layout finds the surroundings, cuts the label's box out of them,
 * lays out the contents and moves them once their size is known. For the second, the constructor
 * runs before the contents and end after them, to fill up what they leave of the height. Both
 * enter places in the pages' table of label boxes, where positioned labels further in look for
 * their surroundings.
 */
#include "engine/layout/PositionedLayout.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/OrnamentLayout.h"
#include "engine/layout/TableMeasure.h"
#include "engine/layout/Tolerance.h"

#include <algorithm>

namespace engine {

namespace {

// Of the room between start and end.
void takeLength(float& start, float& end, float length, bool isCentred, bool atEnd) {
    // Between 100 and 500 a length of 100 leaves 300 free: it begins at 250 when centred, at 400
    // at the end, else at 100. A length greater than the room makes free negative, and the box
    // then reaches out of it.
    const float free = end - start - length;
    start += isCentred ? free / 2 : atEnd ? free : 0;
    end = start + length;
}

Rect withoutMargins(const Rect& box, const CSSStyle& style, float base) {
    return {box.left + style.getMargin(SideLeft, base), box.top + style.getMargin(SideTop, base),
            box.right - style.getMargin(SideRight, base), box.bottom - style.getMargin(SideBottom, base)};
}

}

void PositionedLayout::layout() {
    const Rect around = findSurroundings();
    const float base = around.width();
    Rect box = findBox(around);
    // The place is entered before the contents are laid out, because findSurroundings looks for it
    // here when a label inside is positioned too.
    LabelBox& known = (*pages.labelBoxes())[&label];
    known.place = withoutMargins(box, style, base);
    known.isPainted = true;
    BasePage& page = pages.target(flow.place().page);
    // What the page holds so far is noted, so that only what this label adds is measured and
    // moved.
    const BasePage::Extent before = page.getExtent();
    auto layout = CBlockLayout::onPageOf(block, BoxStack(box, {}, flow.place().page));
    layout.layoutLabel(&label);

    // Begins as an empty rectangle in the corner, so a label that adds no lines isn't moved
    // sideways.
    Rect text{box.left, box.top, box.left, box.top};
    if (page.getLineCount() > before.lines) text = united(text, page.getBounds(before.lines));
    float bottom = text.bottom;
    // What hangs at the right or at the bottom alone has its place once its size is known.
    const bool isAsWideAsText = style.getWidth(base) <= 0 && style.rightSet && !style.leftSet;
    const bool isAsHighAsText = style.getHeight(around.height()) <= 0 && !(style.topSet && style.bottomSet);
    bottom += style.getFrame(SideBottom, base) + style.getMargin(SideBottom, base);
    if (isAsHighAsText) bottom = std::max(bottom, layout.getFlow().boxes.getUsedBottom());
    const float dx = isAsWideAsText && text.right > box.left
                         ? box.right - style.getBoxEdge(SideRight, base) - text.right
                         : 0;
    // With box.bottom at 800 and the contents ending at 300, all goes down by 500, and the box
    // then spans only the contents and still ends at 800.
    const float dy = isAsHighAsText && style.bottomSet ? box.bottom - bottom : 0;
    page.moveSince(before, dx, dy);

    if (isAsHighAsText) box = {box.left, box.top + dy, box.right, bottom + dy};
    // The maker's letters may be smaller than ours: no line of the text is cut off.
    const BaseElement* first = reader.getElement(label.getStartIndex());
    if (style.overflow == CSSOverflow::Hidden && first && first->isText())
        box.bottom = std::max(box.bottom, bottom + dy);
    const bool isPageOfItsOwn = reader.isPrePaginated() || isOnlyOrnament(flow.job);
    if (holdsText(label) || (isPageOfItsOwn && label.hasBackgroundOrBorder()))
        page.addBoxRecord(withoutMargins(box, style, base), &label, true, false);
}

// The nearest box that is positioned itself, or the page.
Rect PositionedLayout::findSurroundings() const {
    for (const BaseLabel* outer = label.getParent(); outer; outer = outer->getParent()) {
        const CSSStyle* around = outer->getComputedStyle();
        const auto known =
            around->isPositioned() ? pages.labelBoxes()->find(outer) : pages.labelBoxes()->end();
        if (known == pages.labelBoxes()->end() || !known->second.place) continue;
        const Rect& box = *known->second.place;
        // Offsets count from the inner side of the border, so the padding belongs to the
        // surroundings.
        return {box.left + around->getBorderWidth(SideLeft), box.top + around->getBorderWidth(SideTop),
                box.right - around->getBorderWidth(SideRight),
                box.bottom - around->getBorderWidth(SideBottom)};
    }
    return reader.isPrePaginated() ? reader.getContentBox() : Rect{0, 0, flow.page.width, flow.page.height};
}

// With its margins. One that says nothing of its height has all the room there is.
Rect PositionedLayout::findBox(const Rect& around) const {
    Rect box = around;
    FreeArea free;
    if (!style.topSet && !style.bottomSet && flow.boxes.testFreeArea(free)) { // where it was written
        const bool startsPage = same(free.rect.top, flow.content.top);
        box.top = free.rect.top + (startsPage ? flow.currentBlock().edges.top.all : 0);
        if (!style.leftSet && !style.rightSet) box.left = free.rect.left;
    }
    const float base = around.width();
    // Each side that is set moves inwards: left 20 and right 30 leave 350 of 400.
    if (style.leftSet) box.left += style.getPositionOffset(SideLeft, base);
    if (style.rightSet) box.right -= style.getPositionOffset(SideRight, base);
    if (style.topSet) box.top += style.getPositionOffset(SideTop, around.height());
    if (style.bottomSet) box.bottom -= style.getPositionOffset(SideBottom, around.height());

    const bool fillsWidth = style.leftSet && style.rightSet, fillsHeight = style.topSet && style.bottomSet;
    const float sides = style.getBoxEdge(SideLeft, base) + style.getBoxEdge(SideRight, base);
    float width = style.getWidth(base);
    // Without a width the box is as wide as its unbroken text, at most the room less its edges. A
    // text width of 0 leaves the box as wide as it is.
    if (width <= 0 && !fillsWidth) width = std::min(findTextWidth(base), box.width() - sides);
    if (width > 0)
        takeLength(box.left, box.right, width + sides, fillsWidth && style.isCentred(), style.rightSet);
    const float height = style.getHeight(around.height());
    if (height > 0)
        takeLength(box.top, box.bottom,
                   height + style.getBoxEdge(SideTop, base) + style.getBoxEdge(SideBottom, base),
                   fillsHeight && style.isCentred(SideTop, SideBottom), style.bottomSet);
    return box;
}

// Were its lines not broken. 0 for what can't be told before it is laid out.
float PositionedLayout::findTextWidth(float room) const {
    for (int i = label.getStartIndex(); i <= label.getEndIndex(); ++i) {
        const BaseElement* element = reader.getElement(i);
        const ElementType type = element ? element->getType() : ElementType::Text;
        if (type != ElementType::Text && type != ElementType::Br && type != ElementType::Image) return 0;
    }
    return holdsText(label) ? TableMeasure(flow.job, room).measureContents(label).line : 0;
}

bool PlacedBlock::isOne(const BaseLabel& label) {
    const TagKind kind = label.getKind();
    const CSSStyle* style = label.getComputedStyle();
    const bool isPlain =
        isBlockTag(kind) && kind != TagKind::Body && kind != TagKind::Hr && kind != TagKind::Table;
    return isPlain && !style->isOutOfFlow() &&
           (style->height.value > 0 || style->position == CSSPosition::Relative);
}

PlacedBlock::PlacedBlock(CBlockLayout& block, BaseLabel& label)
    : LabelLayout(block, label), style(*label.getComputedStyle()) {
    LabelBox& known = (*pages.labelBoxes())[&label];
    const float base = known.contentWidth;
    const BaseLabel* outer = label.getParent();
    const bool hasWholePage = outer && (outer->getKind() == TagKind::Body || outer->isOutOfFlow());
    // A percentage counts only right inside the body or a label out of the flow. Elsewhere the
    // height becomes 0, which here means that none is given.
    const bool isShare = style.height.unit == CSSLength::Percent;
    height = isShare && !hasWholePage ? 0 : style.getHeight(flow.content.height());
    // The contents begin here, so the box starts higher by its upper frame.
    const float top = flow.findNextTop();
    box = {known.left, top - style.getFrame(SideTop, base), known.right,
           height > 0 ? top + height + style.getFrame(SideBottom, base) : flow.content.bottom};
    // Only the place for painting and for labels inside is shifted; the flow keeps the room where
    // the block would have stood.
    if (style.position == CSSPosition::Relative)
        known.place = box.moved(0, style.getRelativeOffset(0, flow.content.height()).y);
    known.isPainted = height > 0;
}

void PlacedBlock::end() {
    if (height <= 0) return;
    const float margin = style.getMargin(SideBottom, 0), used = flow.boxes.getUsedBottom();
    // Contents that end at 250 in a box down to 400 with a margin of 10 leave a strip from 250 to
    // 410 to be occupied. Taller contents need none.
    if (used < box.bottom + margin) {
        const Rect& whole = flow.boxes.getCurrentRect();
        flow.occupy({whole.left, std::max(used, whole.top), whole.right, box.bottom + margin});
        flow.setPendingMargin(margin);
    }
    const std::optional<Rect>& place = (*pages.labelBoxes())[&label].place;
    if (label.hasBackgroundOrBorder() || style.overflow == CSSOverflow::Hidden)
        pages.target(flow.place().page).addBoxRecord(place ? *place : box, &label, true, false);
}

}
