/*
 * Moves headings to the next page when what follows them begins there. enter notes a heading
 * before it is laid out, with a snapshot of the flow, and the block that it belongs to; leave
 * drops the note when that block or the one around it ends. bring looks for a note that fits the
 * element, and moveOver goes back to the snapshot, breaks the page, lays the headings out again
 * and resumes the interrupted block. The notes are a stack, with inner ones behind outer ones.
 */
#include "engine/layout/KeepWithNext.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/PageBreaks.h"
#include "engine/text/Characters.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

// Such blocks are not kept with a neighbour, and headings don't move while one of them is open
// around the element.
bool hasPageToItself(BlockType type) {
    return type == BlockType::SinglePara || type == BlockType::Gallery || type == BlockType::ScreenBlock ||
           type == BlockType::SubscreenBlock;
}

// As those that only make room.
bool isBlank(const BaseReader& reader, const BaseLabel& label) {
    for (int i = label.getStartIndex(); i <= label.getEndIndex(); ++i) {
        const BaseElement* element = reader.getElement(i);
        const bool isSpace = element && element->isText() && isSpaceChar(getCharacter(*element));
        if (element && !isSpace && element->getType() != ElementType::Br) return false;
    }
    return true;
}

// What comes before its first shown element is hidden.
bool beginsWith(const BaseLabel& label, int element) {
    // With a start at 40 and the first shown element at 43, anything from 40 to 43 counts as the
    // beginning.
    return label.getStartIndex() <= element && element <= label.getShownStartIndex();
}

// As in tables of contents, which can be one list of terms.
bool isTermAboveTerm(const BaseLabel& label, const BaseLabel& next) {
    return label.getKind() == TagKind::Dt && next.getKind() == TagKind::Dt;
}

}

void KeepWithNext::enter(BaseLabel& label) {
    if (block.isInFloatOrGallery()) return;
    const bool followsHeading = !kept.empty() && kept.back().next == &label;
    const bool belongsToNext = staysWithNext(label) || (followsHeading && isBlank(reader, label));
    const BaseLabel* next = belongsToNext ? findNext(label) : nullptr;
    if (!next || isTermAboveTerm(label, *next) || !mayKeep(label, *next)) return;
    // One snapshot for a whole chain, from before its first heading. With two headings above a
    // paragraph, the second joins the first one's entry, and next moves on from it to the
    // paragraph.
    if (!followsHeading) kept.push_back({flow.snapshot(), {}, nullptr});
    kept.back().headings.push_back(&label);
    kept.back().next = next;
}

// What comes behind the label, also where boxes end with it.
const BaseLabel* KeepWithNext::findNext(const BaseLabel& label) const {
    const BaseLabel* next = label.getNextShownSibling();
    // The last label in its box goes with what follows the box, but not out of one that shows a
    // background or border or that ends its page.
    for (const BaseLabel* box = label.getParent(); !next && box; box = box->getParent()) {
        const bool isPlain = isBoxTag(box->getKind()) && block.getBlockType(*box) == BlockType::Block &&
                             !box->hasBackgroundOrBorder();
        if (!isPlain || box->getComputedStyle()->pageBreakAfter == PageBreak::Always) return nullptr;
        next = box->getNextShownSibling();
    }
    return next;
}

void KeepWithNext::leave(const BaseLabel& label) {
    std::erase_if(kept,
                  [&](const Kept& one) { return one.next == &label || one.next->getParent() == &label; });
}

bool KeepWithNext::mayKeep(const BaseLabel& label, const BaseLabel& next) const {
    const CSSStyle* style = next.getComputedStyle();
    if (style->pageBreakBefore == PageBreak::Always) return false;
    return !hasPageToItself(block.getBlockType(label)) && !hasPageToItself(block.getBlockType(next));
}

bool KeepWithNext::bring(int firstElement) {
    if (block.isInFloatOrGallery()) return false; // a float brings them as a whole
    // From the innermost entry outwards; the first that can move ends the search.
    for (size_t place = kept.size(); place-- > 0;)
        if (moveOver(place, firstElement)) return true;
    return false;
}

const BaseLabel* KeepWithNext::findHeadingOf(int firstElement) const {
    const auto belongs = [&](const Kept& one) { return beginsWith(*one.next, firstElement); };
    const auto found = std::find_if(kept.rbegin(), kept.rend(), belongs);
    return found == kept.rend() ? nullptr : found->headings.back();
}

// The headings above the element, which may be the last heading's own first one.
bool KeepWithNext::moveOver(size_t place, int firstElement) {
    const std::vector<BaseLabel*>& headings = kept[place].headings;
    const auto begins = [&](const BaseLabel* label) { return beginsWith(*label, firstElement); };
    const auto end = std::ranges::find_if(headings, begins);
    const bool belongs = end != headings.end() || begins(kept[place].next);
    // If the element begins the second heading, only the first one moves. If it begins the first,
    // nothing stands above it.
    if (!belongs || end == headings.begin()) return false;
    const PageBuilder::LinePlace first = pages.findLine(headings.front()->getStartIndex());
    if (first.line <= 0 || first.page != flow.place().page - 1) return false;

    // What ends between the headings and the element ends there again, and what is open is opened again.
    std::vector<BaseLabel*> ended;
    const BaseLabel* next = end == headings.end() ? kept[place].next : *end;
    // Ends at next's parent, since findNext goes only to siblings of the label or of the boxes
    // around it.
    for (BaseLabel* box = headings.front()->getParent(); box != next->getParent(); box = box->getParent())
        ended.push_back(box);
    const std::vector<BaseLabel*> open =
        flow.boxes.getLabels(kept[place].start.boxes.getDepth() - static_cast<int>(ended.size()));
    const auto isPlacedByItself = [&](const BaseLabel* label) {
        return hasPageToItself(block.getBlockType(*label));
    };
    // The last reason to refuse. Nothing has been changed up to here.
    if (std::ranges::any_of(open, isPlacedByItself)) return false;

    const Kept moving = std::move(kept[place]);
    // Laying out the headings may add entries of its own, so the deeper ones wait here meanwhile.
    std::vector<Kept> inner(std::make_move_iterator(kept.begin() + static_cast<long>(place) + 1),
                            std::make_move_iterator(kept.end()));
    kept.erase(kept.begin() + static_cast<long>(place), kept.end());
    const PageFlow::Block interrupted = flow.currentBlock();
    flow.goBack(moving.start);
    flow.forceBreak();
    kept.push_back({flow.snapshot(), moving.headings, moving.next});
    auto box = ended.begin();
    // Each call goes on where the last one stopped, so a box is closed once, the inner ones first.
    const auto endBoxesBefore = [&](const BaseLabel& label) {
        for (; box != ended.end() && *box != label.getParent(); ++box) {
            block.closeBlock(**box);
            block.getBreaks().leave(**box);
            flow.boxes.popBox();
        }
    };
    for (auto heading = moving.headings.begin(); heading != moving.headings.end() && !begins(*heading);
         ++heading) {
        endBoxesBefore(**heading);
        block.layoutLabel(*heading);
    }
    endBoxesBefore(*next);
    kept.erase(kept.begin() + static_cast<long>(place) + 1, kept.end());
    for (BaseLabel* label : open) {
        // Its old snapshot lies before the move. The new one must be taken before the box opens,
        // as enter does it.
        for (Kept& deeper : inner)
            if (deeper.headings.front() == label) deeper.start = flow.snapshot();
        block.openBox(*label);
    }
    std::ranges::move(inner, std::back_inserter(kept));
    flow.goOn(interrupted);
    flow.takeNextArea();
    return true;
}

}
