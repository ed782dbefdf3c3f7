#include "engine/layout/PageBreaks.h"

#include "engine/css/CSSStyle.h"
#include "engine/model/TextElement.h"

namespace engine {

namespace {

bool beginsPage(const BaseLabel& label) {
    const CSSStyle* style = label.getComputedStyle();
    return style->cssFloat == CSSFloat::None && style->pageBreakBefore == PageBreak::Always;
}

}

void PageBreaks::enter(const BaseLabel& label) {
    const CSSStyle* style = label.getComputedStyle();
    if (style->cssFloat != CSSFloat::None) return;
    if (beginsPage(label) ? !followsLoneNumber(label) : isNumberOfNext(label)) {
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

// A printed page's number, or a chapter's, at the start of a file would have a page to itself.
bool PageBreaks::followsLoneNumber(const BaseLabel& label) const {
    if (label.getStartIndex() > 0 && isNumber(0, label.getStartIndex())) return true;
    const BaseLabel* before = label.getPreviousSibling();
    return before && isNumberOfNext(*before);
}

// One that begins a section would stay on the page before the title, and the section's place with it.
bool PageBreaks::isNumberOfNext(const BaseLabel& label) const {
    const BaseLabel *section = label.getParent(), *title = label.getNextSibling();
    const int start = label.getStartIndex();
    return section && start > 0 && section->getStartIndex() == start && title && beginsPage(*title) &&
           isNumber(start, label.getEndIndex() + 1);
}

bool PageBreaks::isNumber(int start, int end) const {
    constexpr int longest = 6;
    if (end <= start || end - start > longest) return false;
    for (int i = start; i < end; ++i) {
        const BaseElement* element = reader.getElement(i);
        const char32_t character = element && element->isText() ? getCharacter(*element) : 0;
        if ((character < U'0' || character > U'9') && character != U' ') return false;
    }
    return true;
}

bool PageBreaks::moveWhole(const PageFlow::Snapshot& start) {
    if (flow.beginsPage(start)) return false;
    flow.goBack(start);
    flow.forceBreak();
    return true;
}
}
