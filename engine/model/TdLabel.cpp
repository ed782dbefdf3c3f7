/*
 * Keeps a cell's attributes and grid place, and weighs them against its computed style. For the
 * vertical alignment the attribute wins, for the width the style does.
 */
#include "engine/model/TdLabel.h"

#include "engine/css/CSSStyle.h"

#include <algorithm>

namespace engine {

namespace {

// As browsers do; a book may ask for any number.
constexpr int maximumColspan = 1000;
constexpr int maximumRowspan = 65534;

}

TdLabel* TdLabel::of(BaseLabel* label) {
    // The cast below relies on labels of these two kinds having been made as TdLabel.
    bool isCell = label && (label->getKind() == TagKind::Td || label->getKind() == TagKind::Th);
    return isCell && !label->isHidden() ? static_cast<TdLabel*>(label) : nullptr;
}

void TdLabel::setCellAttributes(int newAlign, int newValign, CSSLength newWidth, int newColspan,
                                int newRowspan) {
    align = newAlign;
    valign = newValign;
    width = newWidth;
    // A colspan of 5000 becomes 1000; 0 or a negative one changes nothing.
    if (newColspan >= 1) colspan = std::min(newColspan, maximumColspan);
    if (newRowspan >= 1) rowspan = std::min(newRowspan, maximumRowspan);
    if (CSSStyle* style = getComputedStyle()) style->setWidthIfUnset(width);
}

int TdLabel::getVerticalAlign() const {
    const CSSStyle* style = getComputedStyle();
    // A valign of 0 counts as not given, and is also the answer when there is no style.
    return valign != 0 || !style ? valign : style->getVerticalAlign();
}

CSSLength TdLabel::getCellWidth(float base) const {
    const CSSStyle* style = getComputedStyle();
    float styled = style ? style->getWidth(base) : 0;
    return styled > 0.001f ? CSSLength{CSSLength::Px, styled} : width;
}

void TdLabel::setPlace(int gridRow, int gridColumn) {
    row = gridRow;
    column = gridColumn;
}

}
