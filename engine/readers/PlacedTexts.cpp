#include "engine/readers/PlacedTexts.h"

#include "engine/css/CSSStyle.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/TextElement.h"
#include "engine/text/Characters.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

namespace {

// In em.
float widthOf(const BaseElement* element) {
    if (!element || !element->isText()) return 0;
    return element->isWestern() ? 0.5f : 1;
}

const BaseLabel* findParagraph(const BaseLabel* label) {
    while (label && label->getKind() != TagKind::P)
        label = label->getParent();
    return label;
}

}

PlacedTexts::PlacedTexts(const BaseReader& reader)
    : reader(reader),
      page{static_cast<float>(reader.getPageStyle().getScreenWidth()),
           static_cast<float>(reader.getPageStyle().getScreenHeight())} {}

// Looks at the innermost boxes, from the corner of the one around them.
bool PlacedTexts::isUnreadable(const BaseLabel& label, Point origin, bool isPlaced) {
    if (label.isHidden()) return false;
    if (label.getChildren().empty()) {
        if (!isPlaced && holdsWords(label, true)) places.clear();
        return false;
    }
    const CSSStyle* style = label.getKind() == TagKind::LabelText ? nullptr : label.getComputedStyle();
    const bool isBox = style && style->hasHeightOnPage();
    const Rect place = isBox ? findPlace(label, origin) : Rect{origin.x, origin.y, 0, 0};
    const size_t before = places.size();
    for (const BaseLabel* child : label.getChildren())
        if (isUnreadable(*child, {place.left, place.top}, isPlaced || isBox)) return true;
    if (!isBox || places.size() > before || !holdsWords(label)) return false;
    if (lacksRoom(place, style->fontSize)) return true;
    places.push_back(place);
    return false;
}

bool PlacedTexts::holdsWords(const BaseLabel& run, bool orPictures) const {
    for (int i = run.getStartIndex(); i <= run.getEndIndex(); ++i) {
        const BaseElement* element = reader.getElement(i);
        if (!element) continue;
        const ElementType type = element->getType();
        const bool isPicture = type == ElementType::Image || type == ElementType::SVG;
        if (element->isText() ? !isWhiteSpace(getCharacter(*element)) : orPictures && isPicture) return true;
    }
    return false;
}

// About where its letters will be. Without a width of its own a box is as wide as its text, if there is room.
Rect PlacedTexts::findPlace(const BaseLabel& box, Point origin) const {
    const CSSStyle& style = *box.getComputedStyle();
    const float start = origin.x + (style.leftSet ? style.getPositionOffset(SideLeft, page.width) : 0) +
                        style.getBoxEdge(SideLeft, page.width);
    const float end = page.width - (style.rightSet ? style.getPositionOffset(SideRight, page.width) : 0) -
                      style.getBoxEdge(SideRight, page.width);
    const float room = std::max(end - start, style.fontSize), text = measure(box);
    const float own = style.leftSet && style.rightSet ? room : style.getWidth(page.width);
    const float width = std::min(own > 0 ? own : text, room);
    const float left = style.rightSet && !style.leftSet ? end - width : start;

    const float lines = std::max(countLines(box, std::max(width, 1.0f)), 1.0f);
    const float height = (lines - 1) * getLineHeight(style) + style.fontSize;
    const float top = style.topSet ? origin.y + style.getPositionOffset(SideTop, page.height) +
                                         style.getBoxEdge(SideTop, page.width)
                                   : page.height - style.getPositionOffset(SideBottom, page.height) -
                                         style.getBoxEdge(SideBottom, page.width) - height;
    return {left, top, left + width, top + height};
}

float PlacedTexts::measure(const BaseLabel& box) const {
    float letters = 0;
    for (int i = box.getStartIndex(); i <= box.getEndIndex(); ++i)
        letters += widthOf(reader.getElement(i));
    return letters * box.getComputedStyle()->fontSize;
}

// Each paragraph begins on a line of its own.
float PlacedTexts::countLines(const BaseLabel& box, float width) const {
    const float letter = box.getComputedStyle()->fontSize;
    float lines = 0, letters = 0;
    const BaseLabel *label = nullptr, *block = nullptr;
    for (int i = box.getStartIndex(); i <= box.getEndIndex(); ++i) {
        const BaseElement* element = reader.getElement(i);
        if (element && element->getLabel() != label) {
            label = element->getLabel();
            const BaseLabel* around = findParagraph(label);
            if (std::exchange(block, around) != around)
                lines += std::ceil(std::exchange(letters, 0.0f) * letter / width);
        }
        letters += widthOf(element);
    }
    return lines + std::ceil(letters * letter / width);
}

bool PlacedTexts::lacksRoom(const Rect& place, float letter) const {
    constexpr size_t mostOnPage = 200;
    const float air = letter / 4; // letters are not as high as their type size
    const auto covers = [&](const Rect& other) {
        return std::min(place.right, other.right) - std::max(place.left, other.left) > air &&
               std::min(place.bottom, other.bottom) - std::max(place.top, other.top) > air;
    };
    return place.top < -letter || place.bottom > page.height + air || places.size() >= mostOnPage ||
           std::ranges::any_of(places, covers);
}

}
