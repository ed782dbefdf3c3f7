/*
 * Measures what inline boxes add around their text: frames, margins, the edges of boxes nested in
 * them and the blanks beside words narrower than their box. Percentages count from zero except in
 * findBlanks(), which is given the block's width.
 */
#include "engine/layout/InlineBox.h"

#include "engine/model/BaseLabel.h"

#include <algorithm>

namespace engine::InlineBox {

float frameOf(const BaseLabel& label, Side side) {
    const CSSStyle& box = *label.getComputedStyle();
    const bool isOfPicture = label.getStartIndex() == label.getEndIndex() &&
                             std::ranges::any_of(label.getChildren(), [](auto* child) {
                                 return child->getKind() == TagKind::Img;
                             });
    // A box of 40 around a line of 24 has 16 to spare, 8 for each side. A box that holds just a
    // picture gets none.
    const float missing = isOfPicture ? 0 : std::max(box.getHeight(0) - getLineHeight(box), 0.0f);
    return box.getFrame(side, 0) + missing / 2;
}

float edgeOf(const BaseLabel& label, Side side) {
    if (!label.isInlineBox()) return 0;
    return frameOf(label, side) + std::max(label.getComputedStyle()->getMargin(side, 0), 0.0f);
}

float findEdgeInside(const BaseLabel& label, Side side) {
    float most = 0;
    for (const BaseLabel* child : label.getChildren())
        most = std::max(most, edgeOf(*child, side) + findEdgeInside(*child, side));
    return most;
}

float findFramesInside(const BaseLabel& label, Side side) {
    float sum = 0;
    const auto childAt = [&](const BaseLabel& outer) {
        const BaseLabel* child = outer.getChildren().empty() ? nullptr
                                 : side == SideLeft          ? outer.getChildren().front()
                                                             : outer.getChildren().back();
        return child && isTextTag(child->getKind()) ? child : nullptr;
    };
    // Follows only the outermost child on that side and stops at the first that isn't a text tag.
    for (const BaseLabel* child = childAt(label); child; child = childAt(*child))
        sum += std::max(child->getComputedStyle()->getBoxEdge(side, 0), 0.0f);
    return sum;
}

Blanks findBlanks(const CSSStyle& box, float words, float blockWidth) {
    // For a box of 100 and words of 60, centring gives 20 and 20, right alignment 40 before,
    // anything else 40 after. Words wider than the box leave no blanks.
    const float missing = std::max(box.getWidth(blockWidth) - words, 0.0f);
    if (box.textAlign == TextAlign::Center || box.justifyContent == TextAlign::Center)
        return {missing / 2, missing / 2};
    return box.textAlign == TextAlign::Right ? Blanks{missing, 0} : Blanks{0, missing};
}

}
