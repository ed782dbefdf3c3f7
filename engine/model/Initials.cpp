/*
 * Tells by a label's style and the characters at its end whether it is a large letter from which
 * the following text goes on. isInitial takes a declared drop cap at once and otherwise asks
 * beginsWord, which compares a float's last element with the one behind it. isNumberBeforeInitial
 * builds on isInitial, while tables have a test of their own.
 */
#include "engine/model/Initials.h"

#include "engine/css/CSSStyle.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/ImageElement.h"
#include "engine/model/TextElement.h"
#include "engine/text/Characters.h"

namespace engine {

namespace {

// Old books draw their initials. Their other pictures are followed by whole words.
bool isDrawnLetter(const BaseElement& element, char32_t next) {
    if (element.getType() != ElementType::Image) return false;
    // One byte of alternative text, such as "T", is taken for the letter itself, so "HE" may
    // follow. Behind a picture called "Map" only a small letter counts.
    const bool isAlone = static_cast<const ImageElement&>(element).getAltText().size() == 1;
    return isAlone ? isAsciiLetter(next) : next >= U'a' && next <= U'z';
}

}

bool isInitial(const ElementList& elements, const BaseLabel& label) {
    return label.isDropCap() || beginsWord(elements, label);
}

bool beginsWord(const ElementList& elements, const BaseLabel& label) {
    const CSSStyle* style = label.getComputedStyle();
    if (style->cssFloat == CSSFloat::None || isBlockTag(label.getKind())) return false;
    const BaseElement* last = getElementAt(elements, label.getEndIndex());
    const BaseElement* next = getElementAt(elements, label.getEndIndex() + 1);
    const bool areText =
        last && next && next->isText() && (last->isText() || isDrawnLetter(*last, getCharacter(*next)));
    if (!holdsText(label) || !areText) return false;
    const bool isNumber = hasCharacterClass(getCharacter(*last), PunctuationOrSpaceClass | AsciiDigitClass);
    // The rest of the word has to follow without a space, in a label that has the same parent as
    // the float.
    return !isNumber && !next->followsSpace() && next->getLabel()->getParent() == label.getParent() &&
           !isSpaceChar(getCharacter(*next));
}

bool isInitialInTable(const ElementList& elements, const BaseLabel& label) {
    constexpr int mostCharacters = 3; // with a quotation mark
    const CSSStyle* style = label.getComputedStyle();
    // Both ends belong to the range: a quotation mark at 10 and a "T" at 11 make 2. An empty table
    // makes none, so the count has to be above 0.
    const int last = label.getEndIndex(), count = last - label.getStartIndex() + 1;
    if (label.getKind() != TagKind::Table || style->cssFloat == CSSFloat::None) return false;
    const BaseElement *letter = getElementAt(elements, last), *next = getElementAt(elements, last + 1);
    const auto isBetween = [](const BaseElement* element, char32_t first, char32_t end) {
        return element && element->isText() && getCharacter(*element) >= first &&
               getCharacter(*element) <= end;
    };
    return count > 0 && count <= mostCharacters && isBetween(letter, U'A', U'Z') &&
           isBetween(next, U'a', U'z');
}

bool isNumberBeforeInitial(const ElementList& elements, const BaseLabel& label) {
    const BaseLabel* next = label.getNextSibling();
    return label.is(LabelRole::AtSide) && next && isInitial(elements, *next);
}
}
