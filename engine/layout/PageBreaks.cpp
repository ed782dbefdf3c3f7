#include "engine/layout/PageBreaks.h"

#include "engine/css/CSSStyle.h"

namespace engine {

void PageBreaks::enter(const BaseLabel& label) {
    const CSSStyle* style = label.getComputedStyle();
    if (!style || style->cssFloat != CSSFloat::None) return;
    if (style->pageBreakBefore == PageBreak::Always) {
        flow.breakPage();
        if (holdsText(label)) flow.occupyStrip();
    }
    if (style->pageBreakInside == PageBreak::Avoid) avoidsBreak = true;
}

void PageBreaks::leave(const BaseLabel& label) {
    const CSSStyle* style = label.getComputedStyle();
    if (style && style->cssFloat == CSSFloat::None && style->pageBreakAfter == PageBreak::Always)
        flow.breakPage();
    avoidsBreak = false;
}

bool PageBreaks::moveWhole(const PageFlow::Mark& start) {
    if (flow.beginsPage(start)) return false;
    flow.goBack(start);
    flow.forceBreak();
    return true;
}

}
