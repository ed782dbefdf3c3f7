/*
 * Adds up the margins, borders and paddings above and below a block, together with those of the
 * open blocks around it. EdgeSums::of starts with the block's own edge and walks outward parent by
 * parent, while touchesParent tells whether anything that takes room parts the block from the
 * parent's edge. Once something does, the edges farther out no longer enter the collapsed sums.
 * BlockEdges::of does this for both sides, and goOnBehind replaces the top sums once a child has
 * used them up. What takes room also decides how a label ends, in text or in a float.
 */
#include "engine/layout/BlockEdges.h"

#include "engine/css/CSSStyle.h"
#include "engine/model/TableLabel.h"

#include <algorithm>
#include <cstdlib>

namespace engine {

namespace {

bool isCell(const BaseLabel& label) { return isCellTag(label.getKind()) && standsInGrid(label); }

// Without text only what is painted does, and the parts of tables.
bool takesRoom(const BaseLabel& label) {
    const CSSStyle* style = label.getComputedStyle();
    const bool isAside = label.isOutOfFlow() || style->cssFloat != CSSFloat::None;
    // Comes before the other tests, because a hidden, floating or positioned label takes no room
    // in the flow even when it holds text.
    if (label.isHidden() || isAside) return false;
    if (isTableTag(label.getKind()) || holdsText(label)) return true;
    if ((label.isSpecialBlock() && label.hasBackgroundOrBorder()) || label.is(LabelRole::Gap)) return true;
    const auto& children = label.getChildren();
    return std::any_of(children.begin(), children.end(),
                       [](const BaseLabel* child) { return takesRoom(*child); });
}

// Only floats, positioned boxes and empty anchors stand between the label and its parent's edge.
bool touchesParent(const BaseLabel& label, Side side) {
    constexpr int farthest = 1000; // a book may hold nothing but floats
    const int step = side == SideTop ? -1 : 1;
    const std::vector<BaseLabel*>& siblings = label.getParent()->getChildren();
    const int own = label.getChildIndex(), count = static_cast<int>(siblings.size());
    // Looks back from the label for the top and ahead for the bottom. When a thousand siblings
    // have shown nothing, the label counts as touching. It must have a parent.
    for (int i = own + step; i >= 0 && i < count && std::abs(i - own) <= farthest; i += step)
        if (takesRoom(*siblings[static_cast<size_t>(i)])) return false;
    return true;
}

}

EdgeSums EdgeSums::of(const BaseLabel& label, const BaseLabel& outermost, Side side, float width) {
    EdgeSums sums;
    // In the body every sum stays 0 and collapses stays false; a cell has the same zeros but
    // collapses.
    if (label.getKind() == TagKind::Body) return sums;
    sums.collapses = true;
    if (isCell(label)) return sums; // the table gives a cell its room inside border and padding
    sums.own = label.getComputedStyle()->getBoxEdge(side, width);
    sums.ownMargin = label.getComputedStyle()->getMargin(side, width);
    sums.all = sums.collapsed = sums.own;
    // What remains without the margin is border and padding: margin 10, border 1 and padding 4
    // give own 15 and allFrames 5. openFrames is 5 too if the block is painted, otherwise 0.
    sums.allFrames = sums.own - sums.ownMargin;
    sums.openFrames = label.hasBackgroundOrBorder() ? sums.allFrames : 0;
    sums.allMargin = sums.collapsedMargin = sums.ownMargin;

    bool touches = true;
    const BaseLabel* child = &label;
    for (const BaseLabel* parent = label.getParent();
         child != &outermost && !child->isOutOfFlow() && parent && parent->getKind() != TagKind::Body &&
         !isCell(*parent);
         parent = parent->getParent()) {
        // Once false it stays false: what parts the block from one parent also parts it from those
        // farther out.
        touches = touches && touchesParent(*child, side);
        child = parent;
        bool mayCollapse =
            touches && !(side == SideTop && parent->getBlockType() == BlockType::SubscreenBlock);
        bool merged = parent->collapseMargin(side, sums.all, sums.allMargin, mayCollapse, width);
        const float frame = parent->getComputedStyle()->getFrame(side, width);
        const bool isPainted = parent->hasBackgroundOrBorder();
        // A painted parent counts even when its edge lies farther away, because its frame shows
        // again where a page parts it.
        if (touches || isPainted) sums.allFrames += frame;
        if (isPainted) sums.openFrames += frame;
        sums.collapses = sums.collapses && merged;
        if (!touches) continue;
        // The block's own edge takes in the parents' only as long as each level so far has merged.
        // The first that doesn't keeps all farther ones out.
        if (sums.collapses) {
            sums.own = sums.all;
            sums.ownMargin = sums.allMargin;
        }
        sums.collapsed = sums.all;
        sums.collapsedMargin = sums.allMargin;
    }
    return sums;
}

BlockEdges BlockEdges::of(const BaseLabel& label, const BaseLabel& root, float width) {
    return {&label, EdgeSums::of(label, root, SideTop, width), EdgeSums::of(label, root, SideBottom, width)};
}

void BlockEdges::goOnBehind(const BaseLabel& child) {
    // Such a child leaves the next one still at the top edge, so the sums stay valid.
    if (!takesRoom(child) && touchesParent(child, SideTop)) return;
    const float frames = top.openFrames; // on a new page
    // The margins and unpainted frames are used up and fall to 0. With margin 10 and a painted
    // frame of 5, all goes from 15 to 5.
    top = {.all = frames, .allFrames = frames, .openFrames = frames};
}

bool endsWithItsLastChild(const BaseLabel& label) {
    const std::vector<BaseLabel*>& children = label.getChildren();
    for (size_t i = children.size(); i-- > 0;)
        if (takesRoom(*children[i])) return holdsText(*children[i]);
    return false;
}

bool endsInFloat(const BaseLabel& label) {
    const std::vector<BaseLabel*>& children = label.getChildren();
    for (size_t i = children.size(); i-- > 0;) {
        const bool floats = children[i]->getComputedStyle()->cssFloat != CSSFloat::None;
        // The float is asked for first, since takesRoom denies every float and would pass over it.
        // A child that isn't one is searched in turn for a float at its own end.
        if (floats || takesRoom(*children[i])) return floats || endsInFloat(*children[i]);
    }
    return false;
}

float getPictureHeight(const BaseLabel& label) {
    const CSSStyle* style = label.isSpecialBlock() ? label.getComputedStyle() : nullptr;
    const bool hasPicture = style && !style->backgroundImage.empty() && !style->keepsPixelUnits();
    // A percentage has no height here to be measured against, so it counts as none.
    return hasPicture && style->height.unit != CSSLength::Percent ? style->getHeight(0) : 0;
}

}
