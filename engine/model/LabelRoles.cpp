#include "engine/model/LabelRoles.h"

#include "engine/css/CSSStyle.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/TextElement.h"
#include "engine/text/Characters.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <array>
#include <string>
#include <string_view>

namespace engine {

namespace {

constexpr int longestNumber = 12, longestLoneMarks = 24; // in elements

bool isAtSide(const CSSStyle* style) { return style && style->isMovedAside(); }

bool floats(const BaseLabel& label) {
    const CSSStyle* style = label.getComputedStyle();
    return style && style->cssFloat != CSSFloat::None;
}

// Where no text goes on behind it, and in floats, it may be a price or the page of a chapter instead.
bool isPageNumber(const BaseLabel& mark, const ElementList& elements) {
    const BaseElement* first = getElementAt(elements, mark.getStartIndex());
    const BaseElement* next = getElementAt(elements, mark.getEndIndex() + 1);
    if (!isAtSide(mark.getComputedStyle()) || !first || !next || next->getBlock() != first->getBlock())
        return false;
    if (mark.getEndIndex() - mark.getStartIndex() + 1 > longestNumber) return false;
    std::string digits, letters;
    for (int i = mark.getStartIndex(); i <= mark.getEndIndex(); ++i) {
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

bool isAside(const BaseLabel& label) { return floats(label) || isAtSide(label.getComputedStyle()); }

bool holdsLoneMarks(const BaseLabel& label, const ElementList& elements, bool standsAside) {
    const int count = label.getEndIndex() - label.getStartIndex() + 1;
    if (count < 1 || count > longestLoneMarks || label.isHidden()) return false;
    const BaseLabel* next = label.getNextShownSibling();
    const bool isBetweenBlocks = isBlockTag(label.getKind()) && next && isBlockTag(next->getKind());
    if (floats(label) && !isBetweenBlocks) return false;
    if (label.getKind() == TagKind::LabelText && !standsAside) return false;
    for (int i = label.getStartIndex(); i <= label.getEndIndex(); ++i) {
        const BaseElement* element = getElementAt(elements, i);
        const BaseLabel* tag = element && element->isText() ? element->getTagLabel() : nullptr;
        while (tag && tag != &label && !isAside(*tag))
            tag = tag->getParent();
        if (!tag || !isAside(*tag)) return false;
    }
    return true;
}

}

bool isStyleOfMark(const CSSStyle* style) {
    return isAtSide(style) || (style && style->cssFloat == CSSFloat::Right);
}

namespace {

void findRoles(BaseLabel& label, const ElementList& elements, bool isAroundAside) {
    const CSSStyle* style = label.getComputedStyle();
    if (isAtSide(style)) label.addRole(LabelRole::AtSide);
    if (isStyleOfMark(style) && !label.isShownAsBlock()) {
        label.addRole(LabelRole::Mark);
        if (isPageNumber(label, elements)) label.addRole(LabelRole::PageNumber);
    }
    const bool standsAside = isAroundAside || isAside(label);
    if (holdsLoneMarks(label, elements, standsAside)) label.addRole(LabelRole::LoneMarks);
    for (BaseLabel* child : label.getChildren())
        findRoles(*child, elements, standsAside);
}

}

void findRoles(BaseLabel& root, const ElementList& elements) { findRoles(root, elements, false); }

}
