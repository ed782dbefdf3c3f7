// Where the block layout ends a page before it is full.

#include "engine/css/CSSStyle.h"
#include "engine/layout/CBlockLayout.h"
#include "engine/layout/Tolerance.h"
#include "engine/model/PageStyle.h"

#include <algorithm>

namespace engine {

namespace {

constexpr float LowestHeadingStart = 0.75f; // of the page's height
constexpr float HighestFreshStart = 0.2f;

bool isAlone(BlockType type) { return type == BlockType::SinglePara || type == BlockType::Gallery; }

}

// Applies a label's break rules before it is laid out, and pairs a label that must not part from
// its successor with its next sibling. While a pair is active, another label with the same rule
// doesn't replace it.
void CBlockLayout::startBreakRules(BaseLabel& label) {
    const CSSStyle* style = label.getComputedStyle();
    if (style && !isFloating) {
        if (style->pageBreakBefore == PageBreak::Always) {
            breakToNewPage();
            if (holdsText(label)) occupyStrip();
        }
        if (style->pageBreakInside == PageBreak::Avoid) avoidsBreak = true;
        if (style->pageBreakAfter == PageBreak::Avoid) {
            if (keep == Keep::Idle)
                keep = Keep::Armed;
            else if (keep == Keep::Off)
                keep = Keep::Idle;
        }
    }
    // Armed lasts only within this call: with a next sibling the pair becomes active, without one
    // keeping is off. From Off, the next label that asks to be kept only leads back to Idle, and
    // the one after it can arm again.
    if (keep == Keep::Armed) {
        keptPartner = label.getNextSibling();
        keptLabel = keptPartner ? &label : nullptr;
        keep = keptPartner ? Keep::Active : Keep::Off;
    }
    // A list or table ends any keeping, even when it is itself the partner of the pair.
    BlockType type = getBlockType(label);
    if (type != BlockType::List && type != BlockType::Table) return;
    keep = Keep::Off;
    keptLabel = keptPartner = nullptr;
}

void CBlockLayout::endBreakRules(BaseLabel& label) {
    const CSSStyle* style = label.getComputedStyle();
    if (style && !isFloating && style->pageBreakAfter == PageBreak::Always) breakToNewPage();
    if (&label == keptPartner) {
        keep = Keep::Idle;
        keptLabel = keptPartner = nullptr;
    }
    avoidsBreak = false;
}

// Both labels of the pair must be set, as they are used unchecked. A heading may be kept with a
// heading or a paragraph, but a paragraph isn't kept with a heading, which may begin a page of its
// own.
bool CBlockLayout::mayKeep() const {
    const CSSStyle* next = keptPartner->getComputedStyle();
    BlockType type = getBlockType(*keptLabel);
    BlockType nextType = getBlockType(*keptPartner);
    if (next && next->pageBreakBefore == PageBreak::Always) return false;
    if (isAlone(type) || isAlone(nextType)) return false;
    return nextType != BlockType::Heading || type == BlockType::Heading;
}

// The label that must not part from this one stands at the foot of the page before: it moves over.
void CBlockLayout::keepWithNext() {
    int keptPage = -1;
    int keptLine = -1;
    if (!mayKeep() || !findLine(keptLabel->getStartIndex(), keptPage, keptLine)) return;
    if (keptLine == 0 || keptPage != pageIndex - 1) return;

    removeLinesFrom(keptPage, keptLine);
    BaseLabel* kept = keptLabel;
    // Laying out the kept label uses the same members as the layout it interrupts, so the
    // partner's state is saved here and put back at the end.
    const bool keepsTogether = avoidsBreak;
    const ElementRange waiting = run;
    const bool ends = endsBlock;
    std::vector<BaseLabel*> open;
    // Closes the open boxes from the innermost out to the partner, so that the kept label doesn't
    // land inside them. For a paragraph in a partner div the list is paragraph, div; taken from
    // its back, the div opens again first.
    do {
        open.push_back(boxes.getCurrentLabel());
        boxes.popBox();
    } while (open.back() != keptPartner && boxes.getDepth() > 1);
    // Done is neither Idle nor Off, so startBreakRules can't arm the same label again while it is
    // laid out a second time.
    keep = Keep::Done;
    keptLabel = keptPartner = nullptr;
    pendingMargin = 0;
    layoutLabel(kept);
    for (; !open.empty(); open.pop_back()) {
        BaseLabel& label = *open.back();
        boxes.pushBox(&label, false, label.getKind() == TagKind::Div ? label.getBleedFlags() : 0, 0);
        updateEdges(label);
        writeLabelBox(label);
    }
    takeNextArea();
    run = waiting;
    avoidsBreak = keepsTogether;
    startsBlock = true;
    endsBlock = ends;
}

// Answers the next element after the range was laid out again on the next page, or the given one.
int CBlockLayout::avoidBreakInside(int first, int last, int next, bool indent) {
    // A range that began at the top of a page in full width already had all the room there is, so
    // moving it would gain nothing.
    bool startedPage = isFullWidth && same(area.top, content.top);
    int leftPage = pageIndex;
    if (startedPage || leftPage >= static_cast<int>(pages.size())) return next;
    BasePage& left = *pages[static_cast<size_t>(leftPage)];
    PageLine* line = nullptr;
    int lineIndex = -1;
    if (left.findLineByElementIndex(first, line, lineIndex) && lineIndex == 0) return next;

    FreeArea free;
    boxes.findFreeArea(free);
    // Moving pays only if the free area is on another page and starts at its top; otherwise the
    // lines stay as they are.
    if (free.page == leftPage || !same(free.rect.top, content.top)) return next;
    if (line) left.removeLinesFrom(lineIndex);
    takeArea(free);
    startsBlock = true;
    endsBlock = true;
    beginBlockLine();
    indentNext = indent;
    // The range moves once. With the flag off, one that is longer than a page may break in the
    // second pass.
    avoidsBreak = false;
    return layoutLines(first, last);
}

// Moves the block's lines on its last page to that page's top, middle or bottom.
void CBlockLayout::alignInPage(BaseLabel& label, int firstPage) {
    // The current page may not exist yet when nothing has been placed on it; then the last one
    // made is used. The label must have a style, which both callers check. Since every line of the
    // page is moved, the block has to be alone there, and the callers break the page before and
    // after it.
    int lastPage = std::min(pageIndex, static_cast<int>(pages.size()) - 1);
    if (lastPage < firstPage || lastPage < 0) return;
    BasePage& target = *pages[static_cast<size_t>(lastPage)];
    if (target.getLines().empty()) return;
    float top = target.getLine(0)->getRect().top;
    float bottom = top;
    for (const auto& line : target.getLines()) {
        top = std::min(top, line->getRect().top);
        bottom = std::max(bottom, line->getRect().bottom);
    }
    BlockEdges outer = BlockEdges::of(label, boxes.getContentWidth());
    // The block's upper edge, without its margin, counts only on the page where the block begins.
    if (lastPage == firstPage) top -= outer.top.own - outer.top.ownMargin;
    bottom += outer.bottom.own - outer.bottom.ownMargin;

    const PageStyle& pageStyle = reader.getPageStyle();
    float marginTop = pageStyle.getMarginTop();
    float height = static_cast<float>(pageStyle.getContentHeight());
    float dy = 0;
    switch (label.getComputedStyle()->verticalAlignInPage) {
    case AlignInPage::Top:
        dy = marginTop - top;
        break;
    case AlignInPage::Middle:
        // With a top margin of 50, a height of 800 and a block from 100 to 300, this is 300 - 50 =
        // 250: the block then stands from 350 to 550, with 300 free on either side.
        dy = (height - (bottom - top)) / 2 - (top - marginTop);
        break;
    case AlignInPage::Bottom:
        dy = marginTop + height - bottom;
        break;
    default:
        return;
    }
    for (const auto& line : target.getLines())
        line->offset(reader.getElements(), 0, dy);
}

void CBlockLayout::layoutWholeRange(BaseLabel& label) {
    startsBlock = endsBlock = true;
    indentNext = true;
    updateEdges(label);
    layoutInlineRange(label.getStartIndex(), label.getEndIndex());
    // Cleared again so that the indent doesn't pass to whatever is laid out next.
    indentNext = false;
}

// A chapter's title begins a page, and no title stands at the foot of one.
bool CBlockLayout::headingBreaksPage(const BaseLabel& label) const {
    // With the content from 50 and 800 high, an area at 690 gives 0.8 and any heading breaks. At
    // 450 it is 0.5, and only an H1 does.
    float start = (area.top - content.top) / content.height();
    if (label.getKind() != TagKind::H1 && start <= LowestHeadingStart) return false;
    if (start > HighestFreshStart) return true;
    // Only an H1 in the top fifth gets here. It stays unless the page already shows something
    // other than spaces, so no blank page comes before a title.
    bool isPageBegun = pageIndex == static_cast<int>(pages.size()) - 1;
    return isPageBegun && !pages.back()->isBlank(reader);
}

void CBlockLayout::layoutHeading(BaseLabel& label) {
    if (!holdsText(label)) return;
    const BaseLabel* previous = label.getPreviousSibling();
    // A heading right behind another skips the page rules below, so that a title and its subtitle
    // aren't parted by them.
    if (previous && getBlockType(*previous) == BlockType::Heading) return layoutChildren(label, true);

    const CSSStyle* style = label.getComputedStyle();
    bool alignsInPage = style && style->verticalAlignInPage;
    if (alignsInPage) breakToNewPage();
    // Has to come before headingBreaksPage, which judges by where the current area starts.
    takeNextArea();
    if (headingBreaksPage(label)) {
        breakToNewPage();
        occupyStrip();
    }
    int firstPage = pageIndex;
    layoutWholeRange(label);
    if (!alignsInPage) return;
    alignInPage(label, firstPage);
    breakToNewPage();
}

// Gives the paragraph pages of its own by breaking before and after it. The first page is noted
// only after the break, so that alignInPage can tell whether the block also begins on the page it
// moves.
void CBlockLayout::layoutSinglePara(BaseLabel& label) {
    if (!holdsText(label)) return;
    breakToNewPage();
    occupyStrip();
    int firstPage = pageIndex;
    layoutWholeRange(label);
    const CSSStyle* style = label.getComputedStyle();
    if (style && style->verticalAlignInPage) alignInPage(label, firstPage);
    breakToNewPage();
}

}
