// A page's tree of labels, and the covers over the answers of its quizzes.

#include "engine/css/CSSStyle.h"
#include "engine/layout/BasePage.h"
#include "engine/model/BaseElement.h"
#include "engine/model/BaseLabel.h"
#include "engine/readers/BaseReader.h"

#include <algorithm>

namespace engine {

PageNode* BasePage::findNode(const BaseLabel* label) const {
    auto found = nodeOf.find(label);
    return found == nodeOf.end() ? nullptr : found->second;
}

const Rect* BasePage::getClipRect(const BaseLabel* label) const {
    auto found = clipRects.find(label);
    return found == clipRects.end() ? nullptr : &found->second;
}

// Makes the nodes of the label's ancestors too.
PageNode& BasePage::nodeFor(BaseLabel* label) {
    PageNode*& node = nodeOf[label];
    if (node) return *node;
    PageNode& made = nodes.emplace_back();
    node = &made;
    made.label = label;
    if (label->getParent()) nodeFor(label->getParent()).children.push_back(&made);
    if (label->getKind() == TagKind::Body || !rootNode) rootNode = &made;
    return made;
}

void BasePage::buildLabelTree(const BaseReader& reader) {
    int first = -1;
    int last = -1;
    getElementRange(first, last);
    for (const auto& line : lines)
        addElementsToTree(reader, *line);
    for (const BoxRecord& record : boxRecords) {
        if (!record.label) continue;
        PageNode& node = nodeFor(record.label);
        if (record.wholeBox)
            node.box = record.rect;
        else
            node.boxRecords.push_back(record);
        const CSSStyle* style = record.label->getComputedStyle();
        if (record.wholeBox && style && style->overflow == CSSOverflow::Hidden)
            clipRects[record.label] = record.rect;
    }
    while (rootNode && rootNode->label->getParent())
        rootNode = &nodeFor(rootNode->label->getParent());
}

void BasePage::addElementsToTree(const BaseReader& reader, PageLine& line) {
    std::vector<BaseLabel*> labels;
    BaseLabel* label = nullptr;
    PageNode* node = nullptr;
    for (int i = line.getStartElementIndex(); i <= line.getEndElementIndex(); ++i) {
        const BaseElement* element = reader.getElement(i);
        if (!element || !element->getLabel()) {
            label = nullptr;
            continue;
        }
        if (element->getLabel() != label) {
            label = element->getLabel();
            node = &nodeFor(label);
            node->parts.push_back({{i, i}, &line});
            labels.push_back(label);
        }
        if (!element->isText()) noteElement(*element, i, line);
        // All elements of a run of text have its label.
        if (label->getKind() == TagKind::LabelText)
            i = std::max(i, std::min(label->getEndIndex(), line.getEndElementIndex()));
        node->parts.back().last = i;
    }
    if (!node) return;
    BaseLabel* block = labels.back();
    while (block->getParent() && !block->isSpecialBlock())
        block = block->getParent();
    PageNode& blockNode = nodeFor(block);
    blockNode.lines.push_back(&line);
    line.setBlockNode(&blockNode);
    line.setLabelList(std::move(labels));
}

namespace {

const BaseLabel* findAnswer(const BaseLabel& box) {
    for (const BaseLabel* child : box.getChildren())
        if (child->getKind() == TagKind::Span && child->getClass().find("AnsTag") != std::string::npos)
            return child;
    return nullptr;
}

// The answer is covered in the colour of its own text.
uint32_t coverColour(const BaseReader& reader, const BaseLabel& box) {
    const BaseLabel* answer = findAnswer(box);
    const CSSStyle* style = answer ? answer->getComputedStyle() : nullptr;
    if (!style) return 0;
    bool keepsColour = answer->hasClass(LabelClass::FixedColor) || answer->standsOnPicture();
    return static_cast<uint32_t>(
        style->getTextColor(reader.getTextColor(), reader.isInverted() && !keepsColour));
}

}

void BasePage::addAnswerCovers(const BaseReader& reader, const PageLine& line) {
    const int first = line.getStartElementIndex(), last = line.getEndElementIndex();
    const BaseElement* firstElement = reader.getElement(first);
    BaseLabel* box = firstElement ? firstElement->findTagBoxLabel() : nullptr;
    if (!box) return;
    const BaseLabel* answer = findAnswer(*box);
    int position = answer ? answer->getEndIndex() : firstElement->getLabel()->getStartIndex() - 1;
    if (position >= last) return;

    Rect cover = line.getRect();
    bool startsHere = position >= first && position >= box->getStartIndex() && position <= box->getEndIndex();
    const float start = startsHere ? line.getPlace(position + 1).left : cover.left;
    if (start > cover.left && start < cover.right) cover.left = start;

    auto entry = std::find_if(answerCovers.begin(), answerCovers.end(),
                              [&](const AnswerCover& candidate) { return candidate.label == box; });
    if (entry == answerCovers.end()) entry = answerCovers.insert(entry, AnswerCover{box, {}, true, 0});
    entry->rects.push_back(cover);
    entry->colour = coverColour(reader, *box);
}

void BasePage::toggleAnswerCover(int index) {
    if (index < 0 || index >= static_cast<int>(answerCovers.size())) return;
    bool& shown = answerCovers[static_cast<size_t>(index)].shown;
    shown = !shown;
}

void BasePage::updateAnswerCoverColours(const BaseReader& reader) {
    for (AnswerCover& cover : answerCovers)
        cover.colour = coverColour(reader, *cover.label);
}

}
