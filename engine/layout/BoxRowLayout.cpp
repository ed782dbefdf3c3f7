/*
 * Sets boxes side by side in rows, in two passes. layout() has measure() lay each box out alone,
 * on pages of its own, and collects boxes until the next one doesn't fit; place() then lines the
 * row up and moves the finished lines onto the flow's page. A row that can't be treated so goes
 * through the ordinary block layout instead. narrow() stands apart from this path: it changes the
 * current box of the stack, so the label's box has to be open when it is called.
 */
#include "engine/layout/BoxRowLayout.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/KeepWithNext.h"
#include "engine/layout/ListLayout.h"
#include "engine/layout/TableMeasure.h"
#include "engine/layout/Tolerance.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

// Between two boxes.
float findSpace(const BaseLabel& around) { return around.getComputedStyle()->fontSize / 4; }

}

// Two such labels around a box still pass, a third is too many.
bool BoxRowLayout::isTooDeep(const BaseLabel& box) {
    return countAround(box, [](const BaseLabel& outer) {
               return outer.getComputedStyle()->display == CSSDisplay::InlineBlock;
           }) > 2;
}

void BoxRowLayout::narrow(CBlockLayout& block, const BaseLabel& box) {
    const CSSStyle& style = *box.getComputedStyle();
    const bool isInLine = style.display == CSSDisplay::InlineBlock;
    if (!isInLine && style.display != CSSDisplay::Table) return;
    PageFlow& flow = block.getFlow();
    const BlockType type = block.getBlockType(box);
    // Read before the box is narrowed, as the shift at the end needs the old room.
    const float room = flow.boxes.getRoom();
    if (!flow.isPaged || &box == &flow.job.root || !holdsText(box) || box.isOutOfFlow() ||
        isTableTag(box.getKind()) ||
        (type != BlockType::Block && type != BlockType::Heading && type != BlockType::List) ||
        style.getWidth(flow.boxes.getContentWidth()) > 0 || isTooDeep(box))
        return;

    const bool isAlone = &box != &flow.root;
    const BaseLabel* next = isAlone && isInLine ? box.getNextShownSibling() : nullptr;
    const bool isOpen = next && block.getBlockType(*next) == BlockType::Inline; // more comes into its line
    const float before = style.isCentred() ? 0.5f : isInLine ? findShareBefore(box.getParent()) : 0;
    // Nothing shows how wide one is that is alone at the line's start; what is centred in it means the page's
    // middle.
    if (isAlone && !box.hasBackgroundOrBorder() && (isOpen || before == 0)) return;
    // One more than the measured line, so that the text has some slack, but never more than the
    // room.
    const float width = std::min(TableMeasure(flow.job, room).measureContents(box).line + 1, room);
    flow.boxes.narrowContent(width);
    // Narrowing left the free room on the right; this moves a share of it to the left. With a room
    // of 400 and a width of 100, a centred box moves by 150.
    flow.boxes.shiftContent(before * (room - width));
}

void BoxRowLayout::layout(const std::vector<BaseLabel*>& labels) {
    // Held back while rows are placed that others follow, and put back for the last row, which
    // alone may end the block.
    const bool ends = flow.currentBlock().ends;
    flow.setBlock(flow.currentBlock().starts, false);
    flow.takeFullWidth();
    const float left = flow.place().area.left, right = flow.place().area.right;
    std::vector<Box> line;
    float used = 0;
    for (BaseLabel* label : labels) {
        Box box = measure(*label, left, right);
        // Makers share a line out to the last point, and forget the space between the boxes.
        const float gap = label->getComputedStyle()->getWidth(right - left) > 0 ? 0 : findSpace(around);
        // With a room of 300 and a gap of 4, two boxes of 140 take 288 and a third begins a new
        // row. If the very first box is too wide, place() gets an empty row and does nothing.
        if (exceeds(used + gap + box.width, right - left)) {
            place(std::exchange(line, {}));
            used = 0;
        }
        used += box.width + gap;
        line.push_back(std::move(box));
    }
    flow.setBlock(flow.currentBlock().starts, ends);
    place(std::move(line));
}

BoxRowLayout::Box BoxRowLayout::measure(BaseLabel& label, float left, float right) {
    Box box{.label = &label};
    const float top = flow.content.top, above = top - flow.content.height(); // it doesn't begin a page
    auto layout = CBlockLayout::ofBoxInLine(
        label, block, BoxStack({left, above, right, flow.content.bottom}, {}, 0), box.pages);
    // Fills the strip above the content's top, so that the box starts at that top with something
    // already above it.
    layout.getFlow().boxes.occupy({left, above, right, top});
    layout.layoutLabel(&label);
    layout.finishLayout();
    const LabelBox& known = (*layout.getFlow().pages.labelBoxes())[&label];
    const CSSStyle& style = *label.getComputedStyle();
    // The label's known box is widened by its margins and its marker's room, so that neighbours
    // keep clear of these as well.
    box.left = known.left - style.getMargin(SideLeft, right - left) - getMarkerRoom(label, right - left);
    box.width = known.right + style.getMargin(SideRight, right - left) - box.left;
    box.height = layout.getFlow().boxes.getUsedBottom() - top;
    // A box without lines keeps a baseline of 0 and so hangs below the row's baseline.
    if (box.pages.empty() || box.pages.front()->getLines().empty()) return box;
    const PageLine& last = *box.pages.front()->getLines().back();
    box.baseline = last.getPlace(last.getEndElementIndex()).bottom - top;
    return box;
}

// From the line's top to that of the box.
float BoxRowLayout::findShift(const Box& box, float above, float below) {
    const int align = box.label->getComputedStyle()->verticalAlign;
    const bool isInLine =
        align != VerticalAlign::Top && align != VerticalAlign::Middle && align != VerticalAlign::Bottom;
    // Boxes in the line get their baselines to one height: if the row has 30 above and the box 20,
    // it goes down by 10. The others share out what the row's height leaves.
    return isInLine ? above - box.baseline : findShareAbove(align) * (above + below - box.height);
}

// What is as wide as the line, or longer than a page, needs no other's room.
void BoxRowLayout::place(std::vector<Box> line) {
    const bool isOverlong = std::ranges::any_of(line, [](const Box& box) { return box.pages.size() > 1; });
    // A lone box counts as wide when it leaves no more than one gap free.
    const bool isWide =
        line.size() == 1 && !exceeds(flow.boxes.getRoom(), line.front().width + findSpace(around));
    if (line.empty() || isWide || isOverlong) {
        for (const Box& box : line) {
            // Laid out a second time, now in the real flow, where it can break across pages; the
            // measured pages are dropped.
            block.layoutLabel(box.label);
            flow.updateEdges(around);
            flow.goOnBehind(*box.label);
            flow.setBlock(true, false);
        }
        return;
    }
    // The row can be higher than its highest box. One of height 40 with its baseline at 30 and one
    // of 50 with it at 10 give 30 above and 40 below, so 70.
    float above = 0, below = 0, width = 0;
    for (const Box& box : line) {
        above = std::max(above, box.baseline);
        below = std::max(below, box.height - box.baseline);
        width += box.width;
    }
    const int first = line.front().label->getStartIndex();
    flow.takeFullWidth();
    if (flow.isAtPageTop()) block.getHeadings().bring(first);
    flow.beginLines();
    // A row at the page's top stays there even if it is too high, since a new page would offer no
    // more. After a break the place has to be asked for again.
    if (exceeds(flow.place().lineTop + above + below, flow.place().area.bottom) && !flow.isAtPageTop()) {
        flow.forceBreak();
        block.getHeadings().bring(first);
        flow.takeFullWidth();
        flow.beginLines();
    }
    const float top = std::max(flow.place().lineTop, flow.place().area.top); // not at the last baseline
    const float free = std::max(flow.place().area.width() - width, 0.0f);
    const auto gaps = static_cast<float>(line.size() - 1);
    // layout() counts no gap for boxes with a width of their own, so there may be less room than
    // the gaps want: 6 free between three boxes gives 3 each. The inner maximum avoids a division
    // by zero for a single box.
    const float gap = std::min(findSpace(around), free / std::max(gaps, 1.0f));
    float left = flow.place().area.left + findShareBefore(&around) * (free - gap * gaps);
    for (Box& box : line) {
        if (!box.pages.empty()) {
            const float down = findShift(box, above, below);
            box.pages.front()->moveSince({}, left - box.left, 0);
            // The box was laid out from the content's top, so that is taken off again.
            pages.attach(flow.place().page, *box.pages.front(), top + down - flow.content.top);
        }
        left += box.width + gap;
    }
    flow.endLinesAt(top + above + below);
    flow.goOnBehind(*line.back().label);
    flow.endBlock();
}

}
