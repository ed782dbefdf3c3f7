/*
 * Walks the tree of labels from the root and gives each one its roles, judged by its style, its
 * range of elements and its neighbours. Children get theirs before their parent, and a flag tells
 * them whether something around them floats or stands at a side. On the way down the walk also
 * changes elements: it flags those beside which a style writes words, and has a word follow a
 * space where only the layout parts it from the one before. Ranges include both ends, so an empty
 * label ends before it starts.
 */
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
    // Text has to go on behind the mark in the same block; a number that ends its block is none of
    // a page.
    if (!isAtSide(mark.getComputedStyle()) || !first || !next || next->getBlock() != first->getBlock())
        return false;
    if (mark.getEndIndex() - mark.getStartIndex() + 1 > longestNumber) return false;
    // "[Pg 12]" leaves "12" and "pg", which is among the words; "12b" leaves "b" and fails. "xiv"
    // has no digits and passes because its letters are all Roman numerals; their order isn't
    // looked at.
    std::string digits, letters;
    for (int i = mark.getStartIndex(); i <= mark.getEndIndex(); ++i) {
        const BaseElement* element = getElementAt(elements, i);
        if (!element) continue;
        const char32_t character = getCharacter(*element);
        // One picture or one character beyond ASCII rules the whole mark out.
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

// standsAside tells that the label, or one around it, floats or is at a side.
bool holdsLoneMarks(const BaseLabel& label, const ElementList& elements, bool standsAside) {
    const int count = label.getEndIndex() - label.getStartIndex() + 1;
    if (count < 1 || count > longestLoneMarks || label.isHidden()) return false;
    const BaseLabel* next = label.getNextShownSibling();
    const bool isBetweenBlocks = isBlockTag(label.getKind()) && next && isBlockTag(next->getKind());
    // A float counts only when it is a block and the next shown sibling is one, too.
    if (floats(label) && !isBetweenBlocks) return false;
    if (label.getKind() == TagKind::LabelText && !standsAside) return false;
    for (int i = label.getStartIndex(); i <= label.getEndIndex(); ++i) {
        const BaseElement* element = getElementAt(elements, i);
        const BaseLabel* tag = element && element->isText() ? element->getTagLabel() : nullptr;
        // Climbs from the element's tag to the nearest label that stands aside, but no higher than
        // this label. A single element without one is enough to refuse the role.
        while (tag && tag != &label && !isAside(*tag))
            tag = tag->getParent();
        if (!tag || !isAside(*tag)) return false;
    }
    return true;
}

bool showsText(const BaseLabel& label) {
    return label.getEndIndex() >= label.getStartIndex() && !label.isHidden();
}

// Known for the children.
bool holdsOnlyTitles(const BaseLabel& label) {
    return isBoxTag(label.getKind()) && !floats(label) &&
           std::ranges::all_of(label.getChildren(), [](const BaseLabel* child) {
               // Lone marks stay with the next block as well, so they are ruled out first: a box
               // with a page number in it isn't one of titles. Children that show nothing don't
               // matter.
               return !showsText(*child) || (!child->is(LabelRole::LoneMarks) && staysWithNext(*child));
           });
}

// A picture or a table, with nothing beside it.
bool isFigure(const BaseLabel& label, const ElementList& elements) {
    const int start = label.getShownStartIndex();
    const BaseElement* first = getElementAt(elements, start);
    if (!first || start > label.getEndIndex()) return false;
    // Looks from the first element's tag up to the label itself, so a box that begins with a table
    // is a figure whatever else it holds.
    for (const BaseLabel* tag = first->getTagLabel(); tag && tag != label.getParent(); tag = tag->getParent())
        if (tag->getKind() == TagKind::Table) return true;
    // Null when the picture is the label's last element, so that what follows the label isn't
    // taken for something beside the picture.
    const BaseElement* second = start < label.getEndIndex() ? getElementAt(elements, start + 1) : nullptr;
    const ElementType type = first->getType();
    return (type == ElementType::Image || type == ElementType::Video || type == ElementType::SVG) &&
           (!second || second->getType() == ElementType::Br || second->getBlock() != first->getBlock());
}

// "Figure 3. …", "Fig. 3", "Table 3", "Abb. 3", "图 3-1", "表一".
bool beginsWithFigureNumber(const BaseLabel& label, const ElementList& elements) {
    constexpr size_t longestWord = 14;
    constexpr std::array<std::u32string_view, 4> words{U"图", U"圖", U"表", U"插图"};
    constexpr std::array<std::u32string_view, 3> beginnings{U"fig", U"tab", U"abb"};
    constexpr std::u32string_view chineseDigits = U"一二三四五六七八九十";
    std::u32string word;
    // Gathers letters up to the first digit: "Fig. 3" gives "fig", "Table 3" gives "table", "图
    // 3-1" gives "图". Latin words need only begin like a known one, Chinese ones have to be equal.
    // After 14 letters without a digit it gives up.
    for (int i = label.getShownStartIndex(); i <= label.getEndIndex() && word.size() < longestWord; ++i) {
        const BaseElement* element = getElementAt(elements, i);
        const char32_t character = element ? getCharacter(*element) : 0;
        if (isAsciiDigit(character) || chineseDigits.find(character) != chineseDigits.npos)
            return std::ranges::find(words, word) != words.end() ||
                   std::ranges::any_of(beginnings, [&](auto known) { return word.starts_with(known); });
        if (!character) return false;
        // Setting the bit 0x20 makes an ASCII capital small, as the known beginnings are.
        if (!isPunctuationOrSpace(character)) word += isAsciiLetter(character) ? character | 0x20 : character;
    }
    return false;
}

bool isCaption(const BaseLabel& label, const ElementList& elements) {
    constexpr int longest = 120; // below more lines a picture would have to shrink much
    // Both ends are included, so a difference below 120 allows 120 elements.
    return label.isSpecialBlock() && label.getEndIndex() - label.getStartIndex() < longest &&
           (containsIgnoreCase(label.getClass(), "caption") || beginsWithFigureNumber(label, elements)) &&
           !isFigure(label, elements); // which has its own inside
}

const BaseLabel* findPrevious(const BaseLabel& label) {
    const BaseLabel* previous = label.getPreviousSibling();
    while (previous && !showsText(*previous))
        previous = previous->getPreviousSibling();
    return previous;
}

// Of several pictures with captions, the first tells whether these stand above or below.
bool isCaptionAbove(const BaseLabel& label, const ElementList& elements) {
    const BaseLabel* parent = label.getParent();
    // A figcaption is above when its parent starts with it, at the same index.
    if (label.getKind() == TagKind::Figcaption)
        return parent && parent->getStartIndex() == label.getStartIndex();
    const BaseLabel* next = isCaption(label, elements) ? label.getNextShownSibling() : nullptr;
    if (!next || !isFigure(*next, elements)) return false;
    constexpr int farthest = 100;
    bool isAbove = true;
    const BaseLabel* before = findPrevious(label);
    // Goes back through pictures and captions to the first other block; the farthest one reached
    // decides. In picture, caption, picture, caption, the first caption finds a picture before it
    // and isn't above. In caption, picture, caption, picture, the second one gets back to a
    // caption and is. The limit of 100 bounds the work in long runs.
    for (int i = 0; before && i < farthest; ++i, before = findPrevious(*before)) {
        const bool isPicture = isFigure(*before, elements);
        if (!isPicture && !isCaption(*before, elements)) break;
        isAbove = !isPicture;
    }
    return isAbove;
}

bool isTitleOfPart(const BaseLabel& label) {
    if (label.getKind() != TagKind::H1) return false;
    const auto findSection = [](const BaseLabel* inner) {
        const BaseLabel* box = inner->getParent();
        while (box && box->getKind() != TagKind::Section)
            box = box->getParent();
        return box;
    };
    const BaseLabel* section = findSection(&label);
    const BaseLabel* around = section ? findSection(section) : nullptr;
    // An outer section that starts at 0 and an inner one at 40 make a title of a part. When both
    // start at 0, nothing comes before the inner one, and its h1 may be the chapter's own.
    return around && around->getStartIndex() < section->getStartIndex();
}

bool isGap(const BaseLabel& label) {
    // At index 0 there is nothing before the block from which it could part the rest.
    const bool isEmptyBlock = label.getStartIndex() > 0 && label.getEndIndex() < label.getStartIndex() &&
                              (label.getKind() == TagKind::P || isBoxTag(label.getKind()));
    const CSSStyle& style = *label.getComputedStyle();
    return isEmptyBlock && style.height.unit != CSSLength::Percent && style.getHeight(0) > 0;
}

bool isNumberOfPage(const BaseLabel& label, const ElementList& elements) {
    constexpr int longest = 6;
    const BaseLabel *section = label.getParent(), *next = label.getNextSibling();
    const int start = label.getStartIndex(), end = label.getEndIndex();
    // The label has to begin its section and hold 1 to 6 elements, and its next sibling has to
    // begin a page without floating.
    if (!section || section->getStartIndex() != start || end < start || end - start >= longest || !next ||
        floats(*next) || next->getComputedStyle()->pageBreakBefore != PageBreak::Always)
        return false;
    return std::all_of(elements.begin() + start, elements.begin() + end + 1, [](const BaseElement* element) {
        const char32_t character = element && element->isText() ? getCharacter(*element) : 0;
        return isAsciiDigit(character) || character == U' ';
    });
}

}

bool isStyleOfMark(const CSSStyle* style) {
    return isAtSide(style) || (style && style->cssFloat == CSSFloat::Right);
}

// Relies on roles, so its answer is complete only once findRoles has been through the label. A
// float's wish to avoid a break is passed over, but its roles still count.
bool staysWithNext(const BaseLabel& label) {
    const bool isAbove = label.is(LabelRole::AboveNext) || label.is(LabelRole::LoneMarks);
    const bool avoidsBreak = label.getComputedStyle()->pageBreakAfter == PageBreak::Avoid && !floats(label);
    return showsText(label) && (isAbove || avoidsBreak);
}

namespace {

// The elements beside which a style sheet writes some words.
void markWritten(const BaseLabel& label, const CSSStyle& style, const ElementList& elements) {
    for (const bool isEnd : {false, true}) {
        // Words written before a list item may serve as its marker. Then they aren't flagged as
        // words before its text, while those after it still can be.
        const bool isMarker = label.getKind() == TagKind::Li && style.writtenMarker > ListStyleType::None;
        const bool isOrnament = isEnd ? style.hasBoxAfter : style.hasBoxBefore || isMarker;
        if ((isEnd ? style.textAfter : style.textBefore).empty() || isOrnament || label.isHidden()) continue;
        const int place = isEnd ? label.getEndIndex() : label.getShownStartIndex();
        BaseElement* element = place <= label.getEndIndex() ? getElementAt(elements, place) : nullptr;
        if (element && element->isText()) element->getQuotes().markWritten(isEnd);
    }
}

// Words that only their style keeps apart: by an empty label among them that has a width, as tabs and the
// middles of verses are made, or in a row of boxes.
void partWords(const BaseLabel& label, const CSSStyle& style, const ElementList& elements) {
    constexpr float least = 0.15f; // in em
    const int start = label.getStartIndex();
    const bool isEmpty = label.getEndIndex() < start;
    const BaseLabel* previous = label.getPreviousSibling();
    const bool isInRow = previous && !previous->isInlineBox() && !label.isInlineBox() && // these have margins
                         label.getParent()->getComputedStyle()->display == CSSDisplay::Flex;
    // Only an empty label is measured. Its width counts just for an inline block, since CSS gives
    // a plain inline box none.
    const float width = !isEmpty ? 0
                                 : style.getBoxEdge(SideLeft, 0) + style.getBoxEdge(SideRight, 0) +
                                       (style.display == CSSDisplay::InlineBlock ? style.getWidth(0) : 0);
    // With a font size of 16 the gap has to be wider than 2.4. At index 0 there is no element
    // before to part from.
    if (start == 0 || !(isInRow || width > least * style.fontSize)) return;
    const BaseElement* before = getElementAt(elements, start - 1);
    BaseElement* next = getElementAt(elements, start);
    const auto isLetter = [](const BaseElement* element) {
        return element && element->isText() && !isSpaceChar(getCharacter(*element));
    };
    // Without this, "one" and "two" in neighbouring boxes would read as "onetwo". Words in
    // different blocks are apart already.
    if (isLetter(before) && isLetter(next) && before->getBlock() == next->getBlock())
        next->setFollowsSpace(true);
}

void findRoles(BaseLabel& label, const ElementList& elements, bool isAroundAside) {
    const CSSStyle* style = label.getComputedStyle();
    const bool isTag = style && label.getKind() != TagKind::LabelText;
    if (isTag && !(style->textBefore.empty() && style->textAfter.empty()))
        markWritten(label, *style, elements);
    if (isTag && isTextTag(label.getKind())) partWords(label, *style, elements);
    const bool standsAside = isAroundAside || isAside(label);
    // Has to come before the label's own roles: holdsOnlyTitles asks the children for theirs.
    for (BaseLabel* child : label.getChildren())
        findRoles(*child, elements, standsAside);
    if (isAtSide(style)) label.addRole(LabelRole::AtSide);
    if (isStyleOfMark(style) && !label.isShownAsBlock()) {
        label.addRole(LabelRole::Mark);
        // Asked only of marks, so a label with the role PageNumber has the role Mark, too.
        if (isPageNumber(label, elements)) label.addRole(LabelRole::PageNumber);
    }
    if (holdsLoneMarks(label, elements, standsAside)) label.addRole(LabelRole::LoneMarks);
    // The roles below depend on a tag's kind, which bare text doesn't have.
    if (label.getKind() == TagKind::LabelText) return;
    if (showsText(label) && (holdsOnlyTitles(label) || isCaptionAbove(label, elements)))
        label.addRole(LabelRole::AboveNext);
    if (isNumberOfPage(label, elements)) label.addRole(LabelRole::NumberOfPage);
    if (isTitleOfPart(label)) label.addRole(LabelRole::TitleOfPart);
    if (isGap(label)) label.addRole(LabelRole::Gap);
}

}

// Nothing stands around the root, so the walk starts with the flag off.
void findRoles(BaseLabel& root, const ElementList& elements) { findRoles(root, elements, false); }

}
