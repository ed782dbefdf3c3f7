/*
 * Follows tags, dropped white space and elements in document order, and keeps what stood last: a
 * space, a word, or a word with white space dropped behind it. noteElement passes that on to the
 * next element and starts over from it.
 */
#include "engine/readers/DroppedSpace.h"

#include "engine/model/TextElement.h"

#include <utility>

namespace engine {

void DroppedSpace::startTag(std::string_view name, TagKind kind) {
    before = after;
    if (isBlockTag(kind) && kind != TagKind::Svg) after = After::Space;
    mayBreak |= name == "wbr";
    // Inside a formula or ruby other tags count too, so that their end tags balance.
    if (tightDepth > 0 || kind == TagKind::Ruby || name == "math" || name.ends_with(":math")) ++tightDepth;
}

void DroppedSpace::endTag(TagKind kind) {
    if (isBlockTag(kind)) after = After::Space;
    if (tightDepth > 0) --tightDepth;
}

void DroppedSpace::noteDropped() {
    if (after == After::Word && tightDepth == 0) after = After::WordAndDroppedSpace;
}

void DroppedSpace::noteElement(BaseElement& element) {
    const ElementType type = element.getType();
    const bool parts = getCharacter(element) == U' ' || type == ElementType::Br || type == ElementType::Hr ||
                       type == ElementType::SVG;
    // A drawing can follow a space, yet parts what comes behind it.
    const bool maySpace = !parts || type == ElementType::SVG;
    if (after == After::WordAndDroppedSpace && maySpace) element.setFollowsSpace(true);
    if (std::exchange(mayBreak, false)) element.allowBreakBefore();
    after = parts ? After::Space : After::Word;
}

}
