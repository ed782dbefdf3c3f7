#include "engine/layout/PageBreaks.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/KeepWithNext.h"

namespace engine {

void PageBreaks::enter(const BaseLabel& label) {
    const CSSStyle* style = label.getComputedStyle();
    if (style->cssFloat != CSSFloat::None) return;
    const BaseLabel* previous = label.getPreviousSibling();
    const bool followsItsNumber = previous && previous->is(LabelRole::NumberOfPage);
    const bool isNumber = label.is(LabelRole::NumberOfPage) && label.getStartIndex() > 0;
    const bool breaks = isNumber || (style->pageBreakBefore == PageBreak::Always && !followsItsNumber);
    if (breaks && !flow.isBehindBreak()) {
        flow.breakPage();
        if (holdsText(label)) flow.occupyStrip();
    }
    if (style->pageBreakInside == PageBreak::Avoid) avoidsBreak = true;
}

void PageBreaks::leave(const BaseLabel& label) {
    const CSSStyle* style = label.getComputedStyle();
    if (style->cssFloat == CSSFloat::None && style->pageBreakAfter == PageBreak::Always) flow.breakPage();
    avoidsBreak = false;
}

void PageBreaks::layoutWhole(int firstElement, const std::function<void()>& layOut) {
    flow.takeNextArea();
    if (flow.isAtPageTop()) block.getHeadings().bring(firstElement); // nothing goes back behind them then
    PageFlow::Trial trial(flow);
    const int firstLine = pages.lineCount(flow.place().page);
    layOut();
    if (partsWhatHasRoom(trial.start, firstLine)) {
        trial.takeBack();
        flow.forceBreak();
        layOut();
    }
    avoidsBreak = true; // so does what follows in the same block
}

// What began a page has as much room as there is, also below a heading that came along. What ends further
// down than it began is longer than a page.
bool PageBreaks::partsWhatHasRoom(const PageFlow::Snapshot& start, int firstLine) const {
    const int page = start.at.page;
    const bool beganThere = pages.lineCount(page) > firstLine && !flow.beginsPage(start);
    if (!beganThere || flow.place().page != page + 1) return false;
    const auto& lines = pages.page(page + 1).getLines();
    return lines.empty() || lines.back()->getRect().bottom <= pages.line({page, firstLine}).getRect().top;
}

bool PageBreaks::moveWhole(const PageFlow::Snapshot& start) {
    if (flow.beginsPage(start)) return false;
    flow.goBack(start);
    flow.forceBreak();
    return true;
}
}
