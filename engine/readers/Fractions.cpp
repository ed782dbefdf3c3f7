// How a BookReader writes fractions.

#include "engine/css/CSSStyle.h"
#include "engine/readers/BookReader.h"
#include "engine/text/Characters.h"

#include <algorithm>
#include <iterator>

#include <unicode/uchar.h>

namespace engine {

namespace {

bool holds(const BaseLabel& label, const ElementList& elements, bool (*isWanted)(char32_t)) {
    const auto first = elements.begin() + label.getStartIndex(),
               end = elements.begin() + label.getEndIndex() + 1;
    return std::any_of(first, std::max(first, end), [=](const BaseElement* element) {
        return element && isWanted(getCharacter(*element));
    });
}

bool isSeen(char32_t c) { return !isWhiteSpace(c); }
bool isPlusOrMinus(char32_t c) { return std::u32string_view(U"+-−–±").find(c) != std::u32string_view::npos; }

// Such as "12", "a + b" or "dx", but no words, which may stand above each other for other reasons.
bool isTerm(const BaseLabel& label, const ElementList& elements) {
    constexpr int mostLetters = 2;
    int letters = 0;
    for (int i = label.getStartIndex(); i <= label.getEndIndex(); ++i) {
        const BaseElement* element = getElementAt(elements, i);
        if (!element) continue;
        const char32_t character = element->isText() ? getCharacter(*element) : U'\uFFFC';
        letters = u_isalpha(static_cast<UChar32>(character)) ? letters + 1 : 0;
        if (!element->isText() || letters > mostLetters || isCJKIdeograph(character)) return false;
    }
    return true;
}

// Two terms with nothing but a line between them.
bool isFraction(const std::vector<BaseLabel*>& parts, const ElementList& elements) {
    const auto isPart = [&](const BaseLabel* part) {
        return isTextTag(part->getKind()) && part->isShownAsBlock() && isTerm(*part, elements) &&
               std::ranges::none_of(part->getChildren(), &BaseLabel::isBlockContainer);
    };
    if (parts.size() != 2 || !std::ranges::all_of(parts, isPart)) return false;
    const CSSStyle &above = *parts[0]->getComputedStyle(), &below = *parts[1]->getComputedStyle();
    const bool isFramed = above.getBorderWidth(SideTop) > 0 || below.getBorderWidth(SideBottom) > 0;
    return !isFramed && (above.getBorderWidth(SideBottom) > 0 || below.getBorderWidth(SideTop) > 0);
}

}

// Many books make them of two blocks in a box among the words. Here they stand as "3/4", or "(a + b)/2".
void BookReader::finishFraction(BaseLabel& box) {
    constexpr size_t longest = 40; // in characters
    if (!isTextTag(box.getKind()) || box.getComputedStyle()->display != CSSDisplay::InlineBlock ||
        elements.size() > box.getStartIndex() + longest || isPrePaginated())
        return;
    std::vector<BaseLabel*> parts;
    std::ranges::copy_if(box.getChildren(), std::back_inserter(parts), [&](const BaseLabel* child) {
        return !child->isHidden() && holds(*child, elements, isSeen);
    });
    if (!isFraction(parts, elements)) return;
    const auto declare = [](BaseLabel& label, const std::string& style) {
        auto attributes = std::make_shared<TagAttributes>(*label.getAttributes());
        attributes->style += ";" + style;
        const bool isText = label.getKind() == TagKind::LabelText;
        label.changeTag(isText ? TagKind::Span : label.getKind(), std::move(attributes));
    };
    for (BaseLabel* child : box.getChildren()) {
        const bool isPart = std::ranges::find(parts, child) != parts.end();
        const std::string slash = child == parts.back() ? "/" : "";
        const std::string sum = holds(*child, elements, isPlusOrMinus) ? "(;zq-text-after:)" : "";
        declare(*child, isPart ? "display:inline;border:none;margin:0;padding:0;zq-text-before:" + slash + sum
                               : "display:none");
        child->joinLine();
    }
    declare(box, "font-size:1em;vertical-align:baseline");
    styleAgain(box);

    const BaseElement* before = getElement(box.getStartIndex() - 1);
    const bool isMixed = before && isAsciiDigit(getCharacter(*before)); // "1 1/2"
    for (const BaseLabel* part : parts)
        if (BaseElement* first = getElement(part->getStartIndex()))
            first->setFollowsSpace(part == parts.front() && (isMixed || first->followsSpace()));
    // The words around it go on in their line.
    const auto holdsBlock = [](const BaseLabel& label) {
        return std::ranges::any_of(label.getChildren(), &BaseLabel::isBlockContainer);
    };
    for (BaseLabel* around = &box; around && isTextTag(around->getKind()) && !around->isShownAsBlock() &&
                                   restyleWork.trySpend(around->getChildCount()) && !holdsBlock(*around);
         around = around->getParent())
        around->joinLine();
}

}
