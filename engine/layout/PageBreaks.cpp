#include "engine/layout/PageBreaks.h"

#include "engine/css/CSSStyle.h"

namespace engine {

void PageBreaks::enter(const BaseLabel& label) {
    const CSSStyle* style = label.getComputedStyle();
    if (style->cssFloat != CSSFloat::None) return;
    const BaseLabel* previous = label.getPreviousSibling();
    const bool followsItsNumber = previous && previous->is(LabelRole::NumberOfPage);
    const bool isNumber = label.is(LabelRole::NumberOfPage) && label.getStartIndex() > 0;
    if (isNumber || (style->pageBreakBefore == PageBreak::Always && !followsItsNumber)) {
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

bool PageBreaks::moveWhole(const PageFlow::Snapshot& start) {
    if (flow.beginsPage(start)) return false;
    flow.goBack(start);
    flow.forceBreak();
    return true;
}
}
