#include "engine/model/BaseElement.h"

#include "engine/css/CSSStyle.h"
#include "engine/model/BaseLabel.h"
#include "engine/text/Characters.h"

#include <cmath>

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

void BaseElement::offset(float dx, float dy) {
    x += dx;
    endX += dx;
    y += dy;
    if (!isText()) setEndY(getEndY() + dy);
}

BaseLabel* BaseElement::getTagLabel() const {
    return label && label->getKind() == TagKind::LabelText ? label->getParent() : label;
}

const BaseLabel* BaseElement::getBlock() const {
    const BaseLabel* block = label;
    while (block && !isBlockTag(block->getKind()))
        block = block->getParent();
    return block;
}

bool BaseElement::isWestern() const {
    if (!isText()) return false;
    const BaseLabel* tag = getTagLabel();
    return hasCharacterClass(character, tag ? tag->getWesternClasses() : WesternClass);
}

bool BaseElement::isInRubyText() const {
    for (const BaseLabel* tag = label; tag; tag = tag->getParent()) {
        if (tag->getKind() == TagKind::Rt) return true;
    }
    return false;
}

bool BaseElement::applyRelativePosition(const Rect& container, bool horizontal, bool vertical) {
    for (const BaseLabel* tag = getTagLabel(); tag; tag = tag->getParent()) {
        const CSSStyle* style = tag->getComputedStyle();
        if (!style || style->position != CSSPosition::Relative) continue;
        moveBy(*style, container, horizontal, vertical);
        return true;
    }
    return false;
}

void BaseElement::moveBy(const CSSStyle& style, const Rect& container, bool horizontal, bool vertical) {
    if (horizontal) {
        float width = std::abs(container.width());
        float dx = style.leftSet ? style.getPositionOffset(SideLeft, width)
                                 : -style.getPositionOffset(SideRight, width);
        x += dx;
        endX += dx;
    }
    if (vertical) {
        float height = std::abs(container.height());
        y += style.topSet ? style.getPositionOffset(SideTop, height)
                          : -style.getPositionOffset(SideBottom, height);
    }
}

int BaseElement::getWeight(float) { return 1; }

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
    return answer && answer->getEndIndex() < limit ? box : nullptr;
}

bool BoxElement::applyStyledPosition(const Rect& container, bool horizontal, bool vertical) {
    const BaseLabel* tag = getTagLabel();
    const CSSStyle* style = tag ? tag->getComputedStyle() : nullptr;
    if (!style || style->position == CSSPosition::Unset) return false;
    float top = getY();
    moveBy(*style, container, horizontal, vertical);
    endY += getY() - top;
    return true;
}

}
