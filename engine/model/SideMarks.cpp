#include "engine/model/SideMarks.h"

#include "engine/css/CSSStyle.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/TextElement.h"
#include "engine/text/Characters.h"

#include <string_view>
#include <utility>

namespace engine {

namespace {

bool isMark(const BaseLabel& label) {
    const CSSStyle* style = label.getComputedStyle();
    return style && !label.isShownAsBlock() && (style->isMovedAside() || style->cssFloat == CSSFloat::Right);
}

}

const BaseLabel* SideMarks::find(const BaseElement& element) {
    if (element.getLabel() == label) return mark;
    label = element.getLabel();
    mark = element.getTagLabel();
    while (mark && !isMark(*mark))
        mark = mark->isShownAsBlock() ? nullptr : mark->getParent();
    isNumber = mark && holdsNumber(*mark);
    return mark;
}

bool SideMarks::isLeftOut(const BaseElement& element, bool followsSpace) {
    const bool wasNumber = std::exchange(isBehindNumber, find(element) && isNumber);
    return isBehindNumber || (wasNumber && followsSpace && getCharacter(element) == U' ');
}

// Where no text goes on behind it, and in floats, it may be a price or the page of a chapter instead.
bool SideMarks::holdsNumber(const BaseLabel& tag) const {
    const BaseElement* first = getElementAt(elements, tag.getStartIndex());
    const BaseElement* next = getElementAt(elements, tag.getEndIndex() + 1);
    if (!tag.getComputedStyle()->isMovedAside() || !first || !next || next->getBlock() != first->getBlock())
        return false;
    constexpr int longest = 12;
    constexpr std::u32string_view romanDigits = U"ivxlcdmIVXLCDM";
    if (tag.getEndIndex() - tag.getStartIndex() >= longest) return false;
    bool hasDigit = false, hasLetter = false;
    for (int i = tag.getStartIndex(); i <= tag.getEndIndex(); ++i) {
        const BaseElement* element = getElementAt(elements, i);
        const char32_t character = element ? getCharacter(*element) : 0;
        if (element && !element->isText()) return false;
        hasDigit |= isAsciiDigit(character);
        hasLetter |= !isPunctuationOrSpace(character) && romanDigits.find(character) == romanDigits.npos;
    }
    return hasDigit || !hasLetter;
}

}
