// A page's tree of labels, and the covers over the answers of its quizzes.

#include "engine/css/CSSStyle.h"
#include "engine/layout/BasePage.h"
#include "engine/model/BaseElement.h"
#include "engine/model/BaseLabel.h"
#include "engine/readers/BaseReader.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

namespace {

// What isn't positioned counts as layer 0, so it stands between negative layers and positive ones
// when siblings are sorted.
int layerOf(const PageNode& node) {
    const CSSStyle& style = *node.label->getComputedStyle();
    return node.label->getKind() != TagKind::LabelText && style.isPositioned() ? style.layer : 0;
}

// A box hides what overflows it only at those sides where it has a size of its own. On pages that flow none
// but positioned boxes have one: the others grow with what they hold, in the reader's type size.
std::optional<Rect> findClip(const PageNode& node, const BaseReader& reader) {
    const BaseLabel& label = *node.label;
    const CSSStyle* style = label.getComputedStyle();
    if (style->overflow != CSSOverflow::Hidden || !label.isSpecialBlock()) return std::nullopt;
    const bool isPlaced = style->position == CSSPosition::Absolute || style->position == CSSPosition::Fixed;
    if (label.getKind() == TagKind::Body || node.box == Rect() || !(reader.isPrePaginated() || isPlaced))
        return std::nullopt;

    // Letters may be a little larger here than those for which the book's maker measured the box.
    const float size = style->fontSize;
    // The first element of the first line decides for the whole box whether it is treated as text.
    const BaseElement* first =
        node.lines.empty() ? nullptr : reader.getElement(node.lines.front()->getStartElementIndex());
    const bool hasText = first && first->isText() && node.box.width() >= size && node.box.height() >= size;
    // At a type size of 16 a text box gets 4 more on each side. One that is only 10 high gets
    // none, as no letter of that size fits in it.
    const float air = hasText ? size / 4 : 0;
    Rect clip{node.box.left - air, node.box.top - air, node.box.right + air, node.box.bottom + air};
    constexpr float open = 1e6f;
    // A placed box has a width of its own when one is given or when left and right are both set;
    // the height needs the same of top and bottom. A box in the flow passes for the width in any
    // case, but needs a given height.
    const bool hasWidth = !isPlaced || style->width.value > 0 || (style->leftSet && style->rightSet);
    const bool hasHeight = style->height.value > 0 || (isPlaced && style->topSet && style->bottomSet);
    // A side without a size of its own is moved so far out that it cuts nothing, while the other
    // direction still clips.
    if (!hasWidth) clip = {-open, clip.top, open, clip.bottom};
    if (!hasHeight) clip = {clip.left, -open, clip.right, open};
    return hasWidth || hasHeight ? std::optional(clip) : std::nullopt;
}
}

const Rect* BasePage::getClipRect(const BaseLabel* label) const {
    const auto found = nodes.find(label);
    // The pointer leads into the node, so it holds only as long as the node and its clip stay as
    // they are. Null means that nothing is cut off.
    return found != nodes.end() && found->second.clip ? &*found->second.clip : nullptr;
}

// Makes the nodes of the labels around it too, as far as to the root.
PageNode& BasePage::nodeFor(BaseLabel* label, const BaseLabel& root) {
    // Nodes point to each other, and the reference to the new one is used after the recursion has
    // added its parents. The map must therefore leave its entries where they are when others are
    // added.
    const auto [entry, isNew] = nodes.try_emplace(label);
    PageNode& made = entry->second;
    if (!isNew) return made;
    made.label = label;
    if (label == &root || !label->getParent()) {
        rootNode = &made;
        return made;
    }
    PageNode& parent = nodeFor(label->getParent(), root);
    // With siblings of child index 0, 2 and 3, a label without text and with index 1 goes before
    // 2. One that holds text is appended, as the lines come in reading order.
    auto place = parent.children.end();
    // What holds no text comes up last, but is painted below what follows it in the document.
    if (!holdsText(*label))
        place = std::ranges::find_if(parent.children, [&](const PageNode* sibling) {
            return sibling->label->getChildIndex() > label->getChildIndex();
        });
    parent.children.insert(place, &made);
    made.parent = &parent;
    return made;
}

void BasePage::buildLabelTree(const BaseReader& reader, const BaseLabel& root) {
    // Lines come first, then boxes, because clips are worked out from both. The last loop also
    // reaches the nodes that were made only for a box.
    for (const auto& line : lines)
        addElementsToTree(reader, root, *line);
    for (const BoxRecord& record : boxRecords) {
        if (!record.label) continue;
        PageNode& node = nodeFor(record.label, root);
        if (!record.wholeBox) {
            node.boxRecords.push_back(record);
            continue;
        }
        const bool isFirst = node.box == Rect(); // a table's head has one for each row, from above
        constexpr int top = 1 << SideTop;
        // The top side is taken from the first record and the others from the latest. If the first
        // shares top and bottom and the next shares none, only the top stays shared.
        node.sharedSides =
            isFirst ? record.sharedSides : (record.sharedSides & ~top) | (node.sharedSides & top);
        node.box = isFirst ? record.rect : united(node.box, record.rect);
    }
    for (auto& [label, node] : nodes) {
        if (label->getComputedStyle()->isAnimated()) lineFlags |= PageAnimatedBox;
        node.clip = findClip(node, reader);
        std::ranges::sort(node.boxRecords, {}, [](const BoxRecord& piece) {
            return std::pair(piece.rect.top, piece.rect.left); // as the text is read
        });
        if (!reader.isPrePaginated()) continue;
        node.isUnderText = layerOf(node) < 0;
        // The sort is stable, so siblings of the same layer keep their order: layers 0, -1, 0, 2
        // become -1, 0, 0, 2 with both zeros as they were.
        std::ranges::stable_sort(node.children, {}, [](const PageNode* child) { return layerOf(*child); });
    }
}

void BasePage::addElementsToTree(const BaseReader& reader, const BaseLabel& root, PageLine& line) {
    BaseLabel* label = nullptr;
    PageNode* node = nullptr;
    for (int i = line.getStartElementIndex(); i <= line.getEndElementIndex(); ++i) {
        const BaseElement* element = reader.getElement(i);
        if (!element || !element->getLabel()) {
            // Forgetting the label makes the next element begin a new part, even if it has the
            // same label as the one before the gap. The node is kept, for the line's block is
            // found from the last label seen.
            label = nullptr;
            continue;
        }
        if (element->getLabel() != label) {
            label = element->getLabel();
            node = &nodeFor(label, root);
            node->parts.push_back({{i, i}, &line});
        }
        if (!element->isText()) noteElement(*element, i, line);
        // All elements of a run of text have its label.
        if (label->getKind() == TagKind::LabelText)
            i = std::max(i, std::min(label->getEndIndex(), line.getEndElementIndex()));
        node->parts.back().last = i;
    }
    // A line without any labelled element belongs to no block, and its block node isn't set.
    if (!node) return;
    BaseLabel* block = node->label;
    // Climbs from the last element's label to the nearest special block, and stops at the root at
    // the latest.
    while (block != &root && block->getParent() && !block->isSpecialBlock())
        block = block->getParent();
    PageNode& blockNode = nodeFor(block, root);
    blockNode.lines.push_back(&line);
    line.setBlockNode(&blockNode);
}

namespace {

const BaseLabel* findAnswer(const BaseLabel& box) {
    // Looks only at direct children and takes the first match; the class may hold more than the
    // searched text.
    for (const BaseLabel* child : box.getChildren())
        if (child->getKind() == TagKind::Span && child->getClass().find("AnsTag") != std::string::npos)
            return child;
    return nullptr;
}

// The answer is covered in the colour of its own text.
uint32_t coverColour(const PageColours& page, const BaseLabel& box) {
    const BaseLabel* answer = findAnswer(box);
    if (!answer) return 0;
    // An answer that keeps its colour isn't inverted with the page, so its cover isn't either.
    bool keepsColour = answer->hasClass(LabelClass::FixedColor) || answer->standsOnPicture();
    return static_cast<uint32_t>(
        answer->getComputedStyle()->getTextColor(page.text, page.isInverted && !keepsColour));
}

}

void BasePage::addAnswerCovers(const BaseReader& reader, const PageLine& line) {
    const int first = line.getStartElementIndex(), last = line.getEndElementIndex();
    const BaseElement* firstElement = reader.getElement(first);
    BaseLabel* box = firstElement ? firstElement->findTagBoxLabel() : nullptr;
    if (!box) return;
    const BaseLabel* answer = findAnswer(*box);
    // The cover begins behind this position: behind the answer label, or, without one, at the
    // start of the first element's label. In a line from 40 to 60 with an answer label that ends
    // at 44, it starts at the left of 45. If the position is the line's last element or later,
    // nothing here needs covering.
    int position = answer ? answer->getEndIndex() : firstElement->getLabel()->getStartIndex() - 1;
    if (position >= last) return;

    Rect cover = line.getRect();
    // When the position lies before this line, the whole line is covered. The checks also keep
    // position + 1 within the line, as getPlace demands, and the line must still have its places.
    bool startsHere = position >= first && position >= box->getStartIndex() && position <= box->getEndIndex();
    const float start = startsHere ? line.getPlace(position + 1).left : cover.left;
    if (start > cover.left && start < cover.right) cover.left = start;

    auto entry = std::find_if(answerCovers.begin(), answerCovers.end(),
                              [&](const AnswerCover& candidate) { return candidate.label == box; });
    // Each box has one entry, to which its further lines add their rectangles. New ones go to the
    // end, because open answers are remembered by index and would otherwise shift.
    if (entry == answerCovers.end()) entry = answerCovers.insert(entry, AnswerCover{box, {}});
    entry->rects.push_back(cover);
}

std::vector<AnswerCover> BasePage::getAnswerCovers(const PageColours& colours) const {
    // Colour and visibility are filled into a copy, as they depend on the colours asked for and on
    // which answers are open now.
    std::vector<AnswerCover> covers = answerCovers;
    for (size_t i = 0; i < covers.size(); ++i) {
        covers[i].shown = !view.isAnswerOpen(static_cast<int>(i));
        covers[i].colour = coverColour(colours, *covers[i].label);
    }
    return covers;
}

bool PageView::isAnswerOpen(int index) const {
    std::lock_guard lock(mutex);
    return openAnswers.contains(index);
}

void PageView::toggleAnswer(int index) {
    std::lock_guard lock(mutex);
    // An index that is already there can't be inserted again, and is then taken out. One lock
    // spans both steps, so two calls at once can't mix.
    if (!openAnswers.insert(index).second) openAnswers.erase(index);
}

std::optional<TransformMatrix> findTransform(const PageNode& node, int animationTime) {
    if (node.box == Rect()) return std::nullopt; // there is nothing to turn about
    return node.label->getComputedStyle()->findTransform(node.box, animationTime);
}

TransformMatrix findTransform(const PageLine& line, int animationTime) {
    TransformMatrix all;
    // Goes from the line's block up to the root and skips nodes that have no box. The order of the
    // factors matters, since turning and moving can't be swapped, and the result is also an
    // operand of each step.
    for (const PageNode* node = line.getBlockNode(); node; node = node->parent)
        if (const auto own = findTransform(*node, animationTime)) TransformMatrix::concat(all, *own, all);
    return all;
}

}
