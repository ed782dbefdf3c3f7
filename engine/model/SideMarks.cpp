#include "engine/model/SideMarks.h"

#include "engine/css/CSSStyle.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/TextElement.h"
#include "engine/text/Characters.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <array>
#include <string>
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
    if (tag.getEndIndex() - tag.getStartIndex() >= longest) return false;
    std::string digits, letters; // of "[Pg 12]"
    for (int i = tag.getStartIndex(); i <= tag.getEndIndex(); ++i) {
        const BaseElement* element = getElementAt(elements, i);
        if (!element) continue;
        const char32_t character = getCharacter(*element);
        if (!element->isText() || character > 0x7f) return false;
        if (isAsciiDigit(character))
            digits += static_cast<char>(character);
        else if (!isPunctuationOrSpace(character))
            letters += static_cast<char>(character);
    }
    letters = toLowerCase(letters);
    constexpr std::array<std::string_view, 5> words{"", "p", "pg", "page", "s"};
    return digits.empty() ? letters.find_first_not_of("ivxlcdm") == letters.npos
                          : std::ranges::find(words, letters) != words.end();
}

}
