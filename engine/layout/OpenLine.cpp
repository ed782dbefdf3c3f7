// How a PageFlow goes on with a line in which a float has come up.

#include "engine/css/CSSStyle.h"
#include "engine/layout/PageFlow.h"
#include "engine/layout/Tolerance.h"
#include "engine/model/BaseLabel.h"
#include "engine/readers/BaseReader.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

// White space around a block isn't kept, but it parts words.
bool followsSpaceOrBlock(const BaseElement* before, const BaseElement* element) {
    if (!before || !element) return false;
    const bool isBesideBlock = before->getBlock() != element->getBlock();
    return element->followsSpace() || (isBesideBlock && !element->getTagLabel()->isInsideHidden());
}

int countElements(const std::vector<ElementRange>& parts) {
    int count = 0;
    for (const ElementRange& part : parts)
        count += part.last - part.first + 1;
    return count;
}

}

// The float stands beside the line in which it came up, or below it. That line is filled again, with the text
// behind the float added. Answers the first element that is left.
int PageFlow::continueLine(OpenLine open, int first, int last) {
    lastLine = open;
    // Pages hold their elements in order: none behind the float may come before its page.
    if (open.page != at.page || !findPart(open.parts.back())) return first;
    const BaseElement* lastBefore = reader.getElement(open.parts.back().last);
    const bool isSign =
        lastBefore && lastBefore->getType() == ElementType::SVG && lastBefore->getTagLabel()->isSignInText();
    if (!lastBefore || !(lastBefore->isText() || isSign)) return first;

    const int kept = countElements(open.parts);
    LaidLine line = joinParts(open, first, last);
    const bool goesOn = line.next > kept && line.kind == LineKind::Plain &&
                        (same(line.baseline, open.baseline) || lowerLine(open, line));
    if (!goesOn) return first;

    if (PageLine* before = findPart(open.parts.back())) before->setEndReason(LineEnd::Broken);
    shareLine(open, line);
    line.next += first - kept;
    at.area.right = open.request.area.right;
    addLine(first, line);
    open.parts.push_back({first, line.next - 1});
    lastLine = std::move(open);
    at.previousLine = line.rect;
    return line.next;
}

// The text behind the float may be larger, as behind a printed page's number. False when what is below the
// line leaves it no room.
bool PageFlow::lowerLine(OpenLine& open, const LaidLine& line) {
    OpenLine lower = open;
    lower.baseline = line.baseline;
    lower.gap = line.gap;
    Rect more = stripOf(lower);
    more.top = stripOf(open).bottom;
    FreeArea free;
    const bool fits = boxes.testFreeArea(free) && free.page == open.page &&
                      !exceeds(free.rect.top, more.top) && !exceeds(free.rect.left, more.left) &&
                      !exceeds(more.right, free.rect.right) && !exceeds(more.bottom, free.rect.bottom) &&
                      exceeds(more.bottom, more.top);
    if (!fits) return false;
    boxes.occupy(more);
    open = std::move(lower);
    return true;
}

// One line of what stands between floats, and of the elements behind them.
LaidLine PageFlow::joinParts(const OpenLine& open, int first, int last) {
    const ElementList& all = reader.getElements();
    ElementList joined;
    std::vector<int> parted; // by a space that has no element
    int end = first;
    const auto join = [&](const ElementRange& part) {
        if (!joined.empty() && followsSpaceOrBlock(all[end - 1], all[end]))
            parted.push_back(static_cast<int>(joined.size()));
        joined.insert(joined.end(), all.begin() + part.first, all.begin() + part.last + 1);
        end = part.last + 1;
    };
    std::ranges::for_each(open.parts, join);
    if (first <= last) join({first, last});
    return layoutJoinedLine(joined, parted, open.request);
}

// Each part takes its share of the line. What is left is what came behind them.
void PageFlow::shareLine(const OpenLine& open, LaidLine& line) {
    auto place = line.places.begin();
    float seam = line.rect.left;
    for (const ElementRange& part : open.parts) {
        const auto end = place + (part.last - part.first + 1);
        if (PageLine* before = findPart(part)) {
            before->setRect({&part == &open.parts.front() ? seam : place->left, line.rect.top,
                             std::prev(end)->right, line.rect.bottom});
            before->setPlaces({place, end});
        }
        seam = std::prev(end)->right;
        place = end;
    }
    line.places.erase(line.places.begin(), place);
    line.rect.left = seam;
}

// What the line takes of its page.
Rect PageFlow::stripOf(const OpenLine& line) const {
    const LineRequest& request = line.request;
    const float top = request.top + (request.margin == MarginStatus::InsideBlock ? line.gap : 0);
    return {request.area.left, top, request.area.right, std::min(line.baseline + line.gap, content.bottom)};
}

void PageFlow::releaseLine(const OpenLine& line) {
    boxes.release(stripOf(line));
    at.pendingMargin = 0;
}

bool PageFlow::setBesideFloat(OpenLine& line, const FlowPlace& before) {
    Rect strip = stripOf(line);
    FreeArea free;
    if (!boxes.testFreeArea(free) || free.page != line.page || exceeds(free.rect.top, strip.top))
        return false;
    OpenLine narrowed = line;
    Rect& area = narrowed.request.area;
    area.left = strip.left = std::max(area.left, free.rect.left);
    area.right = strip.right = std::min(area.right, free.rect.right);
    narrowed.request.fullWidth = false;
    LaidLine laid = joinParts(narrowed, narrowed.parts.back().last + 1, narrowed.parts.back().last);
    const bool fits =
        laid.laid && laid.next == countElements(line.parts) && same(laid.baseline, line.baseline);
    if (!fits) return false;

    line = std::move(narrowed);
    at = before;
    at.area.left = area.left;
    at.area.right = area.right;
    at.previousLine = laid.rect;
    shareLine(line, laid);
    boxes.occupy(strip);
    return true;
}

PageLine* PageFlow::findPart(const ElementRange& part) {
    const BasePage& page = pages.page(at.page);
    return page.getLine(page.findLineByElementIndex(part.first));
}

}
