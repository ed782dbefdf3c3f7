#include "engine/layout/PageBreaks.h"

#include "engine/css/CSSStyle.h"
#include "engine/model/TextElement.h"

namespace engine {

void PageBreaks::enter(const BaseLabel& label) {
    const CSSStyle* style = label.getComputedStyle();
    if (!style || style->cssFloat != CSSFloat::None) return;
    if (style->pageBreakBefore == PageBreak::Always && !followsLoneNumber(label)) {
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

// A printed page's number, or a chapter's, at the start of a file would have a page to itself.
bool PageBreaks::followsLoneNumber(const BaseLabel& label) const {
    constexpr int longest = 6;
    const int end = label.getStartIndex();
    if (end == 0 || end > longest) return false;
    for (int i = 0; i < end; ++i) {
        const BaseElement* element = reader.getElement(i);
        const char32_t character = element && element->isText() ? getCharacter(*element) : 0;
        if ((character < U'0' || character > U'9') && character != U' ') return false;
    }
    return true;
}

bool PageBreaks::moveWhole(const PageFlow::Mark& start) {
    if (flow.beginsPage(start)) return false;
    flow.goBack(start);
    flow.forceBreak();
    return true;
}

}
