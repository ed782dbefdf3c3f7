// A part of one document as a document of its own.
#include "engine/model/ImageElement.h"
#include "engine/model/TableLabel.h"
#include "engine/readers/BaseReader.h"

#include <algorithm>

namespace engine {

bool BaseReader::copyLabelSubtree(const BaseLabel& label, const ElementList& sourceElements) {
    int start = label.getStartIndex();
    int end = label.getEndIndex();
    if (start < 0 || end < 0) return false;

    const BaseLabel* body = &label;
    while (body && body->getKind() != TagKind::Body)
        body = body->getParent();
    BaseLabel* root = addLabel(std::make_unique<BaseLabel>(TagKind::Body, 0, end - start));
    if (body) root->setStyle(body->getComputedStyle());
    if (body) root->setAlternateStyle(body->getComputedStyle());
    labels.push_back(root);

    std::unordered_map<const BaseLabel*, BaseLabel*> copies;
    root->addChild(copyLabel(label, start, copies));

    int last = std::min(end, static_cast<int>(sourceElements.size()) - 1);
    for (int i = start; i <= last; ++i) {
        const BaseElement* element = sourceElements[i];
        auto copy = copies.find(element ? element->getLabel() : nullptr);
        appendCopy(element, copy == copies.end() ? nullptr : copy->second);
    }
    for (auto [original, copy] : copies) {
        if (copy->getKind() == TagKind::Table)
            static_cast<TableLabel*>(copy)->buildGrid(elements, getPageStyle().getFontSize());
    }
    return true;
}

BaseLabel* BaseReader::copyLabel(const BaseLabel& label, int offset,
                                 std::unordered_map<const BaseLabel*, BaseLabel*>& copies) {
    BaseLabel* copy = addLabel(label.clone());
    copies[&label] = copy;
    copy->setStartIndex(label.getStartIndex() - offset);
    copy->setEndIndex(label.getEndIndex() - offset);
    for (const BaseLabel* child : label.getChildren())
        copy->addChild(copyLabel(*child, offset, copies));
    return copy;
}

// Text, pictures, rules and breaks; anything else leaves an empty place, so that the indexes stay.
void BaseReader::appendCopy(const BaseElement* element, BaseLabel* label) {
    switch (element ? element->getType() : ElementType::None) {
    case ElementType::Text: {
        TextElement* copy = addText(getCharacter(*element), label);
        copy->setFollowsSpace(element->followsSpace());
        break;
    }
    case ElementType::Image:
        addElement(std::make_unique<ImageElement>(static_cast<const ImageElement&>(*element)), label);
        break;
    case ElementType::Hr:
        addElement(std::make_unique<HrElement>(static_cast<const HrElement&>(*element)), label);
        break;
    case ElementType::Br:
        addElement(std::make_unique<BrElement>(static_cast<const BrElement&>(*element)), label);
        break;
    default:
        elements.push_back(nullptr);
    }
}

}
