/*
 * Climbs from an element's tag to the nearest mark around it, keeping the last answer for elements
 * that share a label.
 */
#include "engine/model/SideMarks.h"

#include "engine/model/BaseLabel.h"
#include "engine/model/TextElement.h"

#include <utility>

namespace engine {

const BaseLabel* SideMarks::find(const BaseElement& element) {
    if (element.getLabel() == label) return mark;
    label = element.getLabel();
    mark = element.getTagLabel();
    // A block that is no mark itself ends the climb.
    while (mark && !mark->is(LabelRole::Mark))
        mark = mark->isShownAsBlock() ? nullptr : mark->getParent();
    return mark;
}

bool SideMarks::isLeftOut(const BaseElement& element, bool followsSpace) {
    const BaseLabel* const found = find(element);
    // Keeps the previous element's answer for the space behind a number, so elements must come in
    // order.
    const bool wasNumber = std::exchange(isBehindNumber, found && found->is(LabelRole::PageNumber));
    return isBehindNumber || (wasNumber && followsSpace && getCharacter(element) == U' ');
}
}
