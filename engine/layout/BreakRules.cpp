/*
 * Carries out the page break properties of styles as labels are entered and left. A label that
 * avoids a break after it arms the keep state, and its next sibling becomes the partner from which
 * it must not part. Once that partner begins a page, keepWithNext() takes the kept label off the
 * page before and lays it out again above the partner.
 */
#include "engine/layout/BreakRules.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/Tolerance.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

bool isAlone(BlockType type) { return type == BlockType::SinglePara || type == BlockType::Gallery; }

}

void BreakRules::enter(BaseLabel& label) {
    const CSSStyle* style = label.getComputedStyle();
    if (style && !flow.isFloating) {
        if (style->pageBreakBefore == PageBreak::Always) {
            flow.breakPage();
            if (holdsText(label)) flow.occupyStrip();
        }
        if (style->pageBreakInside == PageBreak::Avoid) avoidsBreak = true;
        if (style->pageBreakAfter == PageBreak::Avoid) {
            // From Off such a label only brings the state back to Idle, so it takes another one to
            // arm it. Active and Done stay, so such a label inside a pair doesn't replace the
            // pair.
            if (keep == Keep::Idle)
                keep = Keep::Armed;
            else if (keep == Keep::Off)
                keep = Keep::Idle;
        }
    }
    if (keep == Keep::Armed) {
        keptPartner = label.getNextSibling();
        keptLabel = keptPartner ? &label : nullptr;
        keep = keptPartner ? Keep::Active : Keep::Off;
    }
    // A list or a table ends the keeping, even of a pair that this very label has just begun.
    BlockType type = block.getBlockType(label);
    if (type != BlockType::List && type != BlockType::Table) return;
    keep = Keep::Off;
    keptLabel = keptPartner = nullptr;
}

void BreakRules::leave(BaseLabel& label) {
    const CSSStyle* style = label.getComputedStyle();
    if (style && !flow.isFloating && style->pageBreakAfter == PageBreak::Always) flow.breakPage();
    if (&label == keptPartner) {
        keep = Keep::Idle;
        keptLabel = keptPartner = nullptr;
    }
    avoidsBreak = false;
}

bool BreakRules::mayKeep() const {
    const CSSStyle* next = keptPartner->getComputedStyle();
    BlockType type = block.getBlockType(*keptLabel);
    BlockType nextType = block.getBlockType(*keptPartner);
    if (next && next->pageBreakBefore == PageBreak::Always) return false;
    if (isAlone(type) || isAlone(nextType)) return false;
    // A heading as partner is accepted only behind another heading.
    return nextType != BlockType::Heading || type == BlockType::Heading;
}

// The label that must not part from this one stands at the foot of the page before: it moves over.
void BreakRules::keepWithNext() {
    PageBuilder::LinePlace title;
    if (!mayKeep() || !pages.findLine(keptLabel->getStartIndex(), title)) return;
    if (title.line == 0 || title.page != flow.place().page - 1) return;

    pages.removeFrom(title);
    BaseLabel* kept = keptLabel;
    const bool keepsTogether = avoidsBreak;
    // Laying out the kept label empties the block's run, and leave() clears avoidsBreak, so both
    // are saved here and put back below.
    const ElementRange waiting = block.run;
    const bool ends = flow.blockEnds();
    std::vector<BaseLabel*> open;
    // Popping ends with the partner's box at the latest, so the kept label goes into the parent
    // both share. Then the boxes are opened again from the outermost inwards.
    do {
        open.push_back(flow.boxes.getCurrentLabel());
        flow.boxes.popBox();
    } while (open.back() != keptPartner && flow.boxes.getDepth() > 1);
    // Done comes before the layout: from Idle, the kept label's own style would arm the state once
    // more.
    keep = Keep::Done;
    keptLabel = keptPartner = nullptr;
    flow.setPendingMargin(0);
    block.layoutLabel(kept);
    for (; !open.empty(); open.pop_back()) {
        BaseLabel& label = *open.back();
        flow.boxes.pushBox(&label, false, label.getKind() == TagKind::Div ? label.getBleedFlags() : 0, 0);
        flow.updateEdges(label);
        block.writeLabelBox(label);
    }
    flow.takeNextArea();
    block.run = waiting;
    avoidsBreak = keepsTogether;
    flow.beginBlock(ends);
}

// Answers the next element after the range was laid out again on the next page, or the given one.
int BreakRules::avoidBreakInside(int first, int last, int next, bool indent) {
    bool startedPage = flow.place().isFullWidth && flow.isAtPageTop();
    int leftPage = flow.place().page;
    if (startedPage || leftPage >= pages.count()) return next;
    BasePage& left = *pages.list()[static_cast<size_t>(leftPage)];
    PageLine* line = nullptr;
    int lineIndex = -1;
    if (left.findLineByElementIndex(first, line, lineIndex) && lineIndex == 0) return next;

    FreeArea free;
    flow.boxes.findFreeArea(free);
    // The range moves only to the top of the content on another page.
    if (free.page == leftPage || !same(free.rect.top, flow.content.top)) return next;
    if (line) left.removeLinesFrom(lineIndex);
    flow.takeArea(free);
    flow.beginBlock();
    flow.beginLines();
    flow.indent(indent);
    avoidsBreak = false;
    return flow.setLines(first, last);
}

}
