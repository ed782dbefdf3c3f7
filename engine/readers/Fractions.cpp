// How a BookReader writes fractions.

#include "engine/css/CSSStyle.h"
#include "engine/readers/BookReader.h"
#include "engine/text/Characters.h"

#include <algorithm>
#include <iterator>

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
bool isNoDigit(char32_t c) { return isSeen(c) && !isAsciiDigit(c); }

// In which a fraction would read as something else.
bool isRaised(const BaseLabel& label) {
    const BaseLabel* around = label.getParent();
    while (around && isTextTag(around->getKind()) &&
           around->getComputedStyle()->verticalAlign == VerticalAlign::Baseline)
        around = around->getParent();
    return around && isTextTag(around->getKind());
}

// Two numbers with nothing but a line between them. Words may stand above each other for other reasons, and
// longer terms would need brackets.
bool isFraction(const std::vector<BaseLabel*>& parts, const ElementList& elements) {
    const auto isPart = [&](const BaseLabel* part) {
        return isTextTag(part->getKind()) && part->isShownAsBlock() && !holds(*part, elements, isNoDigit) &&
               std::ranges::none_of(part->getChildren(), &BaseLabel::isBlockContainer);
    };
    if (parts.size() != 2 || !std::ranges::all_of(parts, isPart)) return false;
    const CSSStyle &above = *parts[0]->getComputedStyle(), &below = *parts[1]->getComputedStyle();
    const bool isFramed = above.getBorderWidth(SideTop) > 0 || below.getBorderWidth(SideBottom) > 0;
    return !isFramed && (above.getBorderWidth(SideBottom) > 0 || below.getBorderWidth(SideTop) > 0);
}

}

// Many books make them of two blocks in a box among the words. Here they stand as "3/4".
void BookReader::finishFraction(BaseLabel& box) {
    constexpr size_t longest = 40; // in characters
    if (!isTextTag(box.getKind()) || box.getComputedStyle()->display != CSSDisplay::InlineBlock ||
        elements.size() > box.getStartIndex() + longest || isPrePaginated() || isRaised(box))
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
        declare(*child, isPart ? "display:inline;border:none;margin:0;padding:0;zq-text-before:" + slash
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
