/*
 * Answers questions about an element from the labels around it: its tag, its block, its quiz box
 * and the marks that are shown beside it. The base class has no virtual functions, so type decides
 * when an element may be cast to ObjectElement. The marks are put together from style sheet text,
 * quotation marks and formula signs, which stand nearest to the element.
 */
#include "engine/model/BaseElement.h"

#include "engine/model/BaseLabel.h"
#include "engine/model/FormulaElement.h"
#include "engine/text/Characters.h"
#include "engine/text/Unicode.h"

namespace engine {

namespace {

// The answer of a quiz: a span of class "AnsTag" directly in the box.
const BaseLabel* findAnswer(const BaseLabel& box) {
    for (const BaseLabel* child : box.getChildren()) {
        if (child->getKind() == TagKind::Span && child->getClass().find("AnsTag") != std::string::npos)
            return child;
    }
    return nullptr;
}

}

BaseLabel* BaseElement::getTagLabel() const {
    return label && label->getKind() == TagKind::LabelText ? label->getParent() : label;
}

const BaseLabel* BaseElement::getBlock() const {
    const BaseLabel* block = label;
    while (block && !block->isShownAsBlock())
        block = block->getParent();
    return block;
}

bool BaseElement::isWestern() const {
    if (!isText()) return false;
    const BaseLabel* tag = getTagLabel();
    // Which characters count as western depends on the tag; without one the plain class applies.
    return hasCharacterClass(character, tag ? tag->getWesternClasses() : WesternClass);
}

bool BaseElement::isInRubyText() const {
    for (const BaseLabel* tag = label; tag; tag = tag->getParent()) {
        if (tag->getKind() == TagKind::Rt || tag->getKind() == TagKind::Rp) return true;
    }
    return false;
}

bool BaseElement::isSame(const BaseElement& other) const {
    if (type != other.type) return false;
    if (isText()) return character == other.character;
    // Both have the same type and aren't text, so both casts hold.
    return static_cast<const ObjectElement*>(this)->isSameObject(static_cast<const ObjectElement&>(other));
}

int BaseElement::getWeight(float imageFactor) const {
    return isText() ? 1 : static_cast<const ObjectElement*>(this)->weigh(imageFactor);
}

BaseLabel* BaseElement::findTagBoxLabel() const {
    for (BaseLabel* tag = getTagLabel(); tag; tag = tag->getParent()) {
        if (tag->getClass().find("TagBoxP") != std::string::npos) return tag;
    }
    return nullptr;
}

bool BaseElement::isInAnswerBox() const {
    const BaseLabel* box = findTagBoxLabel();
    return box && findAnswer(*box);
}

BaseLabel* BaseElement::findAnswerBox(int limit) const {
    BaseLabel* box = findTagBoxLabel();
    const BaseLabel* answer = box ? findAnswer(*box) : nullptr;
    // An answer that ends at 41 gives the box for a limit of 42, but null for 41.
    return answer && answer->getEndIndex() < limit ? box : nullptr;
}

bool BaseElement::Mark::isWestern() const {
    // A temporary element applies the same rule to the mark as to the text of its label.
    TextElement element(character);
    element.setLabel(label);
    return element.isWestern();
}

std::vector<BaseElement::Mark> BaseElement::getMarksBefore() const {
    // From the outside in: the style sheet's text, the quotation marks, then the signs. Where
    // there are only signs, the first two are left out.
    std::u32string text = quotes.hasOnlySigns() ? std::u32string() : findWritten(false) + quotes.getBefore();
    if (quotes.hasSigns()) text += static_cast<const FormulaElement*>(this)->before;
    std::vector<Mark> marks;
    for (const char32_t character : text)
        marks.push_back({character, label});
    return marks;
}

std::vector<BaseElement::Mark> BaseElement::getMarksAfter() const {
    std::vector<Mark> marks;
    // The reverse order of getMarksBefore, as the signs stand next to the element here too.
    if (quotes.hasSigns()) marks = static_cast<const FormulaElement*>(this)->after;
    if (quotes.hasOnlySigns()) return marks;
    for (const char32_t character : quotes.getAfter() + findWritten(true))
        marks.push_back({character, label});
    return marks;
}

// The nearest label that has any begins, or ends, with the element.
std::u32string BaseElement::findWritten(bool isEnd) const {
    std::string text;
    // Climbs outwards until a label yields text; that of labels further out is then not added.
    for (const BaseLabel* tag = quotes.isWritten(isEnd) ? getTagLabel() : nullptr; tag && text.empty();
         tag = tag->getParent())
        text = tag->getWrittenText(isEnd);
    std::u32string characters;
    for (size_t at = 0; at < text.size();)
        characters += decodeUtf8Char(text, at);
    return characters;
}

}
