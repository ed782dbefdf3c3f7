#include "engine/layout/KeepWithNext.h"

#include "engine/css/CSSStyle.h"
#include "engine/text/Characters.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <array>
#include <string_view>
#include <utility>

namespace engine {

namespace {

bool hasPageToItself(BlockType type) {
    return type == BlockType::SinglePara || type == BlockType::Gallery || type == BlockType::ScreenBlock ||
           type == BlockType::SubscreenBlock;
}

// A box that holds nothing but titles does, too.
bool avoidsBreakAfter(const BaseLabel& label, int deepest = 4) {
    const CSSStyle* style = label.getComputedStyle();
    if (style->cssFloat != CSSFloat::None || !holdsText(label) || label.isHidden()) return false;
    if (style->pageBreakAfter == PageBreak::Avoid) return true;
    constexpr int mostParts = 4;
    const TagKind kind = label.getKind();
    const bool isBox = kind == TagKind::Div || (kind >= TagKind::Section && kind <= TagKind::Main);
    return deepest > 0 && isBox && label.getChildCount() <= mostParts &&
           std::ranges::all_of(label.getChildren(), [=](const BaseLabel* child) {
               return !holdsText(*child) || avoidsBreakAfter(*child, deepest - 1);
           });
}

// As in tables of contents, which can be one list of terms.
bool isTermAboveTerm(const BaseLabel& label, const BaseLabel& next) {
    return label.getKind() == TagKind::Dt && next.getKind() == TagKind::Dt;
}

bool isFigcaptionAbove(const BaseLabel& label) {
    const BaseLabel* figure = label.getParent();
    return label.getKind() == TagKind::Figcaption && figure &&
           figure->getStartIndex() == label.getStartIndex();
}

// A picture or a table, with nothing beside it.
bool isFigure(const BaseReader& reader, const BaseLabel& label) {
    const int start = label.getShownStartIndex();
    const BaseElement* first = reader.getElement(start);
    if (!first || start > label.getEndIndex()) return false;
    for (const BaseLabel* tag = first->getTagLabel(); tag && tag != label.getParent(); tag = tag->getParent())
        if (tag->getKind() == TagKind::Table) return true;
    const BaseElement* second = start < label.getEndIndex() ? reader.getElement(start + 1) : nullptr;
    const ElementType type = first->getType();
    return (type == ElementType::Image || type == ElementType::Video || type == ElementType::SVG) &&
           (!second || second->getType() == ElementType::Br || second->getBlock() != first->getBlock());
}

// "Figure 3. …", "Fig. 3", "Table 3", "Abb. 3", "图 3-1", "表一".
bool beginsWithFigureNumber(const BaseReader& reader, const BaseLabel& label) {
    constexpr size_t longestWord = 14;
    constexpr std::array<std::u32string_view, 4> words{U"图", U"圖", U"表", U"插图"};
    constexpr std::array<std::u32string_view, 3> beginnings{U"fig", U"tab", U"abb"};
    constexpr std::u32string_view chineseDigits = U"一二三四五六七八九十";
    std::u32string word;
    for (int i = label.getShownStartIndex(); i <= label.getEndIndex() && word.size() < longestWord; ++i) {
        const BaseElement* element = reader.getElement(i);
        const char32_t character = element ? getCharacter(*element) : 0;
        if (isAsciiDigit(character) || chineseDigits.find(character) != chineseDigits.npos)
            return std::ranges::find(words, word) != words.end() ||
                   std::ranges::any_of(beginnings, [&](auto known) { return word.starts_with(known); });
        if (!character) return false;
        if (!isPunctuationOrSpace(character)) word += isAsciiLetter(character) ? character | 0x20 : character;
    }
    return false;
}

bool isCaption(const BaseReader& reader, const BaseLabel& label) {
    constexpr int longest = 120; // below more lines a picture would have to shrink much
    return label.isSpecialBlock() && label.getEndIndex() - label.getStartIndex() < longest &&
           (containsIgnoreCase(label.getClass(), "caption") || beginsWithFigureNumber(reader, label));
}

const BaseLabel* findPrevious(const BaseLabel& label) {
    const BaseLabel* previous = label.getPreviousSibling();
    while (previous && (previous->isHidden() || !holdsText(*previous)))
        previous = previous->getPreviousSibling();
    return previous;
}

// Of several pictures with captions, the first tells whether these stand above or below.
bool isCaptionAbove(const BaseReader& reader, const BaseLabel& label) {
    const BaseLabel* next = label.getNextShownSibling();
    if (!next || !isCaption(reader, label) || !isFigure(reader, *next)) return false;
    constexpr int farthest = 100;
    bool isAbove = true;
    const BaseLabel* before = findPrevious(label);
    for (int i = 0; before && i < farthest; ++i, before = findPrevious(*before)) {
        const bool isPicture = isFigure(reader, *before);
        if (!isPicture && !isCaption(reader, *before)) break;
        isAbove = !isPicture;
    }
    return isAbove;
}

}

void KeepWithNext::enter(BaseLabel& label) {
    if (block.isInFloatOrGallery()) return;
    const bool belongsToNext =
        holdsText(label) && (isFigcaptionAbove(label) || avoidsBreakAfter(label) ||
                             isCaptionAbove(reader, label) || label.is(LabelRole::LoneMarks));
    const BaseLabel* next = belongsToNext ? label.getNextShownSibling() : nullptr;
    if (!next || isTermAboveTerm(label, *next) || !mayKeep(label, *next)) return;
    const bool followsHeading = !kept.empty() && kept.back().next == &label;
    if (!followsHeading) kept.push_back({flow.snapshot(), {}, nullptr});
    kept.back().headings.push_back(&label);
    kept.back().next = next;
}

void KeepWithNext::leave(const BaseLabel& label) {
    while (!kept.empty() &&
           (kept.back().next == &label || kept.back().headings.front()->getParent() == &label))
        kept.pop_back();
}

bool KeepWithNext::mayKeep(const BaseLabel& label, const BaseLabel& next) const {
    const CSSStyle* style = next.getComputedStyle();
    if (style->pageBreakBefore == PageBreak::Always) return false;
    const BlockType type = block.getBlockType(label);
    const BlockType nextType = block.getBlockType(next);
    if (hasPageToItself(type) || hasPageToItself(nextType)) return false;
    return nextType != BlockType::Heading || type == BlockType::Heading || label.is(LabelRole::LoneMarks);
}

bool KeepWithNext::bringHeadings(int firstElement) {
    for (size_t place = kept.size(); place-- > 0;)
        if (moveOver(place, firstElement)) return true;
    return false;
}

bool KeepWithNext::isAwaiting(int firstElement) const {
    return std::ranges::any_of(kept,
                               [&](const Kept& one) { return one.next->getStartIndex() == firstElement; });
}

// The headings above the element, which may be the last heading's own first one.
bool KeepWithNext::moveOver(size_t place, int firstElement) {
    const std::vector<BaseLabel*>& headings = kept[place].headings;
    const auto begins = [&](const BaseLabel* label) { return label->getStartIndex() == firstElement; };
    const auto end = std::ranges::find_if(headings, begins);
    const bool belongs = end != headings.end() || begins(kept[place].next);
    PageBuilder::LinePlace first;
    if (!belongs || end == headings.begin() || !pages.findLine(headings.front()->getStartIndex(), first))
        return false;
    if (first.line == 0 || first.page != flow.place().page - 1) return false;

    // What is open between the headings and the element is opened again below them.
    const std::vector<BaseLabel*> open = flow.boxes.getLabels(kept[place].start.boxes.getDepth());
    const auto isPlacedByItself = [&](const BaseLabel* label) {
        return hasPageToItself(block.getBlockType(*label));
    };
    if (std::ranges::any_of(open, isPlacedByItself)) return false;

    const Kept moving = std::move(kept[place]);
    std::vector<Kept> inner(std::make_move_iterator(kept.begin() + static_cast<long>(place) + 1),
                            std::make_move_iterator(kept.end()));
    kept.erase(kept.begin() + static_cast<long>(place), kept.end());
    const PageFlow::Block interrupted = flow.currentBlock();
    flow.goBack(moving.start);
    flow.forceBreak();
    kept.push_back({flow.snapshot(), moving.headings, moving.next});
    for (auto heading = moving.headings.begin(); heading != moving.headings.end() && !begins(*heading);
         ++heading)
        block.layoutLabel(*heading);
    kept.erase(kept.begin() + static_cast<long>(place) + 1, kept.end());
    for (BaseLabel* label : open) {
        for (Kept& deeper : inner)
            if (deeper.headings.front() == label) deeper.start = flow.snapshot();
        block.openBox(*label);
    }
    std::ranges::move(inner, std::back_inserter(kept));
    flow.goOn(interrupted);
    flow.takeNextArea();
    return true;
}

}
