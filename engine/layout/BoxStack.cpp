/*
 * Keeps track of the room left on a page while labels open and close. pushBox() opens a box inside
 * the current one: a float gets a rectangle of its own, a normal box a copy of the outer free
 * space. findFreeArea() and occupy() then work on the innermost box, and popBox() hands the result
 * outwards, either as the new free space or as a rectangle taken from it. Boxes therefore close in
 * reverse order, and a page turned in an inner box reaches the outer one when the inner one
 * closes.
 */
#include "engine/layout/BoxStack.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/ListLayout.h"
#include "engine/layout/Tolerance.h"
#include "engine/layout/WidePages.h"
#include "engine/model/BaseLabel.h"

#include <algorithm>

namespace engine {

namespace {

// Negative margins lead out of no page that flows.
float keepOnPage(float edge, float outerEdge, const CSSStyle& style) {
    // A negative edge can undo no more than the outer box's edge took: with 20 outside, -50
    // becomes -20. Styles that keep pixel units are exempt.
    return style.keepsPixelUnits() ? edge : std::max(edge, std::min(-outerEdge, 0.0f));
}

// Such as a link around blocks. These have all the room that there is, whatever width the link asks for.
bool isInLine(const BaseLabel& label) {
    const int display = styleOf(&label).display;
    return isTextTag(label.getKind()) && label.getBlockType() == BlockType::Block &&
           (display == CSSDisplay::Unset || display == CSSDisplay::Inline);
}

}

float findShareBefore(const BaseLabel* block) {
    const int align = styleOf(block).textAlign;
    return align == TextAlign::Center ? 0.5f : align == TextAlign::Right ? 1 : 0;
}

float findShareAbove(int verticalAlign) {
    return verticalAlign == VerticalAlign::Middle ? 0.5f : verticalAlign == VerticalAlign::Bottom ? 1 : 0;
}

BoxStack::BoxStack(const Rect& page, const Rect& margins, int pageIndex)
    : page(page), pageTop(page.top + margins.top) {
    // The outermost box has no label, and popBox() never removes it.
    Box box;
    box.rect = {page.left + margins.left, pageTop, page.right - margins.right, page.bottom - margins.bottom};
    box.page = pageIndex;
    box.space.reset(box.rect);
    boxes.reserve(32);
    boxes.push_back(std::move(box));
}

void BoxStack::pushBox(BaseLabel* label, bool isRoot, int bleedFlags) {
    const CSSStyle& style = styleOf(label);
    // Not to be used after the push_back() below, which may move the boxes in memory.
    Box& outer = current();
    bool floats = style.cssFloat != CSSFloat::None;
    // Has to come before the new box is made, as that copies the outer box's free space and should
    // start below the cleared floats.
    if (isBlockTag(label->getKind()) || floats) clearFloats(style.clear);
    Box box = floats ? makeFloatBox(label, outer) : makeNormalBox(label, outer, bleedFlags);
    if (isRoot) box.leftEdge = box.rightEdge = 0;
    boxes.push_back(std::move(box));
}

void BoxStack::clearFloats(int sides) {
    Box& box = current();
    // For both sides it goes below whatever was used in the box, not just below its floats.
    if (sides == CSSClear::Both) box.space.raiseTo(box.space.lowestEdge());
    if (sides == CSSClear::Left) box.space.raiseTo(box.leftFloatBottom);
    if (sides == CSSClear::Right) box.space.raiseTo(box.rightFloatBottom);
}

bool BoxStack::clearOwnFloats(float distance) {
    Box& box = current();
    const Box& outer = parent();
    const auto findOwn = [&](float Box::*bottom) {
        // The box began with the outer box's float bottoms, so a float is its own only if it
        // reaches deeper: 320 against 200 counts, 200 against 200 gives 0. After a page turn the
        // outer values belong to an earlier page and don't count.
        return box.page > outer.page || exceeds(box.*bottom, outer.*bottom) ? box.*bottom : 0;
    };
    const float lowest = std::max(findOwn(&Box::leftFloatBottom), findOwn(&Box::rightFloatBottom));
    FreeArea next;
    // Nothing to do without own floats, without room on this page, or when the next line starts
    // low enough. With a float down to 320 and a distance of 10, a line due at 300 goes to 330.
    if (same(lowest, 0) || !testFreeArea(next) || !exceeds(lowest + distance, next.rect.top)) return false;
    box.space.raiseTo(lowest + distance);
    return true;
}

BoxStack::Box BoxStack::makeFloatBox(BaseLabel* label, Box& outer) {
    const CSSStyle& style = styleOf(label);
    float room = outer.contentWidth();
    Box box;
    box.label = label;
    const float edges = takeFloatEdges(box, outer, style.cssFloat == CSSFloat::Right);
    // The edges are taken off first, so that the float with them fits the room: a room of 300 and
    // edges of 20 cut a declared 400 to 280. Zero stands for no width of its own.
    float declared = std::min(style.getWidth(room), room - edges);
    // A picture keeps to its own limit.
    const float most = isBlockTag(label->getKind()) ? style.resolveLength(style.maxWidth, room) : 0;
    float width = declared > 0 ? declared + edges : most > 0 ? std::min(most + edges, room) : room;
    // A declared width has to be free in full. Without one, a strip will do that holds the edges
    // and a little text.
    float minWidth = std::min(room, declared > 0 ? width : edges + leastWidthOfText(style));
    placeFloat(box, outer, width, minWidth);
    return box;
}

// Answers how much they are.
float BoxStack::takeFloatEdges(Box& box, const Box& outer, bool atRight) {
    const CSSStyle& style = styleOf(box.label);
    const float room = outer.contentWidth();
    box.kind = Kind::Float;
    box.isAtRight = atRight;
    box.leftEdge = style.getBoxEdge(SideLeft, room);
    box.rightEdge = style.getBoxEdge(SideRight, room);
    // Just the edge at the float's own side is kept on the page; the one towards the text may stay
    // negative.
    float& outwards = atRight ? box.rightEdge : box.leftEdge;
    outwards = keepOnPage(outwards, atRight ? outer.rightEdge : outer.leftEdge, style);
    return box.leftEdge + box.rightEdge;
}

Rect BoxStack::findRoomForFloat(Box& outer, float minWidth) {
    Rect room;
    // Without room here the outer box itself moves on, so its page and free space may have changed
    // when this returns.
    if (!outer.space.find(minWidth, room)) {
        moveToNextPage(outer);
        outer.space.find(0, room);
    }
    // The outer edge is added where the free room reaches the outer box's side. Beside an earlier
    // float it isn't, as popBox() counted it into what that float took.
    if (same(room.left, outer.rect.left)) room.left += outer.leftEdge;
    if (same(room.right, outer.rect.right)) room.right -= outer.rightEdge;
    return room;
}

void BoxStack::placeFloat(Box& box, Box& outer, float width, float minWidth) {
    Rect room = findRoomForFloat(outer, minWidth);
    // Free space also counts what lies outside the box's own edges.
    if (exceeds(minWidth, room.width()))
        room = findRoomForFloat(outer, minWidth + outer.leftEdge + outer.rightEdge);
    // The height isn't known yet, so the float may reach down to the outer box's end.
    room.bottom = outer.rect.bottom;
    if (box.isAtRight)
        room.left = std::max(room.left, room.right - width);
    else
        room.right = std::min(room.right, room.left + width);
    box.rect = room;
    // Read after the search for room, which may have moved the outer box to another page.
    box.page = outer.page;
    box.space.reset(room);
}

BoxStack::Box BoxStack::makeNormalBox(BaseLabel* label, const Box& outer, int bleedFlags) const {
    Box box;
    box.label = label;
    box.rect = outer.rect;
    box.page = outer.page;
    // A copy: the outer box doesn't change until popBox() moves this space back into it.
    box.space = outer.space;
    box.leftFloatBottom = outer.leftFloatBottom;
    box.rightFloatBottom = outer.rightFloatBottom;
    shareWidth(box, outer);
    applyBleeds(box, bleedFlags);
    if (label->isOutOfFlow()) box.kind = Kind::Positioned;
    return box;
}

void BoxStack::shareWidth(Box& box, const Box& outer) const {
    const CSSStyle& style = styleOf(box.label);
    float room = outer.contentWidth();
    const float markerRoom = getMarkerRoom(*box.label, room);
    float left = keepOnPage(style.getBoxEdge(SideLeft, room) + markerRoom, outer.leftEdge, style);
    float right = keepOnPage(style.getBoxEdge(SideRight, room), outer.rightEdge, style);
    const float most = WidePages::mostEdges(style, room);
    // Edges that take too much shrink in proportion: 120 and 80 with at most 100 allowed become 60
    // and 40. Negative edges are left alone.
    if (left + right > most && exceeds(left + right, 0) && left >= 0 && right >= 0) {
        const float shrink = most / (left + right);
        left *= shrink;
        right *= shrink;
        box.hasNarrowEdges = true;
    }

    // A positioned label's width is that of the rectangle it was given.
    const bool hasOwnWidth = !box.label->isOutOfFlow() && !isInLine(*box.label);
    float width = hasOwnWidth ? style.getWidth(room) : 0;
    // Without a width the maximum one is used. If that is zero too, the box fills the room and the
    // block below is skipped.
    const bool isAuto = same(width, 0) && hasOwnWidth && !box.label->isTableActive();
    if (isAuto) width = std::max(style.resolveLength(style.maxWidth, room), 0.0f);
    // Tables are exempt and may be wider than the room.
    if (!box.label->isTableActive()) width = std::min(width, room - left - right);
    if (width > LayoutTolerance) {
        // What the width leaves goes to the auto margins. In a room of 500 a width of 300 leaves
        // 200: 100 on each side if both are auto, all on the left if only that one is, otherwise
        // all on the right. An inline-block without an auto left margin follows its parent's
        // alignment.
        float rest = room - width - left - right;
        bool autoLeft = style.getMarginUnit(SideLeft) == CSSLength::Auto;
        bool autoRight = style.getMarginUnit(SideRight) == CSSLength::Auto;
        float before = !autoLeft ? 0 : autoRight ? 0.5f : 1;
        if (!autoLeft && style.display == CSSDisplay::InlineBlock)
            before = findShareBefore(box.label->getParent());
        left += before * rest;
        right += (1 - before) * rest;
    }
    // Edges add up from box to box, because a normal box keeps the outer box's rectangle and
    // differs in its edges alone.
    box.leftEdge = outer.leftEdge + left;
    box.rightEdge = outer.rightEdge + right;
}

void BoxStack::applyBleeds(Box& box, int bleedFlags) const {
    const Rect& content = boxes.front().rect;
    // Bleeds only where the box still reaches the side of the page's content, so not from a float
    // further in. The edge turns negative: with the page at 0 and the content at 40 it is -40.
    if ((bleedFlags & BleedsLeft) && same(box.rect.left, content.left)) {
        box.leftEdge = page.left - box.rect.left;
        box.kind = Kind::Bleeding;
    }
    // Resetting the space below would forget what is already placed, so the top bleeds only while
    // nothing is.
    if ((bleedFlags & BleedsTop) && !box.space.isUntouched()) bleedFlags &= ~BleedsTop;
    if (bleedFlags & BleedsTop) {
        box.rect.top = page.top;
        box.space.reset(box.rect);
        box.kind = Kind::Bleeding;
    }
    if ((bleedFlags & BleedsRight) && same(box.rect.right, content.right)) {
        box.rightEdge = box.rect.right - page.right;
        box.kind = Kind::Bleeding;
    }
}

void BoxStack::popBox() {
    if (boxes.size() < 2) return;
    Box box = std::move(boxes.back());
    boxes.pop_back();
    Box& outer = boxes.back();

    // The outer boxes stayed behind when this one turned pages, and have to catch up before they
    // take anything over.
    if (box.page > outer.page) {
        while (outer.page < box.page)
            moveToNextPage(outer);
    }
    if (box.kind == Kind::Normal) {
        outer.space = std::move(box.space);
        outer.leftFloatBottom = box.leftFloatBottom;
        outer.rightFloatBottom = box.rightFloatBottom;
        return;
    }

    // An empty box still takes a sliver of 0.01, so that the outer space no longer counts as
    // untouched.
    Rect taken = box.space.isUntouched()
                     ? Rect{box.rect.left, box.rect.top, box.rect.right, box.rect.top + 0.01f}
                     : box.space.getUsed();
    const bool atRight = box.isAtRight;
    // A float takes everything up to its own side, but towards the text just what it used: a left
    // float in 0 to 200 that used 10 to 150 takes 0 to 150. Bleeding and positioned boxes take
    // their full width.
    if (box.kind != Kind::Float || atRight) taken.right = box.rect.right;
    if (box.kind != Kind::Float || !atRight) taken.left = box.rect.left;
    if (box.kind == Kind::Float) {
        float& lowest = atRight ? outer.rightFloatBottom : outer.leftFloatBottom;
        lowest = std::max(lowest, taken.bottom);
        taken = withEdges(outer, taken); // no text goes into the indent beside it
    }
    outer.space.occupy(taken);
}

// From depth 0 the list would begin with the outermost box's null label.
std::vector<BaseLabel*> BoxStack::getLabels(int depth) const {
    std::vector<BaseLabel*> labels;
    for (size_t i = static_cast<size_t>(depth); i < boxes.size(); ++i)
        labels.push_back(boxes[i].label);
    return labels;
}

// Moves this box alone. The float bottoms are heights on the page that was left, so they start
// again at 0.
void BoxStack::moveToNextPage(Box& box) {
    ++box.page;
    box.rect.top = pageTop;
    box.space.reset(box.rect);
    box.leftFloatBottom = box.rightFloatBottom = 0;
}

// On a new page no other float stands in the way any more.
void BoxStack::moveToSide(Box& box, const Box& outer) {
    float dx = box.isAtRight ? outer.rect.right - outer.rightEdge - box.rect.right
                             : outer.rect.left + outer.leftEdge - box.rect.left;
    box.rect.left += dx;
    box.rect.right += dx;
    box.space.reset(box.rect);
}

// No text stands in a strip beside floats that holds hardly a word.
float BoxStack::leastWidthOfText(const CSSStyle& style) const {
    // With a font size of 16, that is 48 in a content 300 wide, and 40 in one of 200.
    return std::min(3 * style.fontSize, boxes.front().rect.width() / 5);
}

bool BoxStack::findOnPage(Box& box, FreeArea& area) {
    if (!box.space.find(leastWidthOfText(styleOf(box.label)), area.rect)) return false;
    area.page = box.page;
    area.fullWidth = box.space.isLevel();
    // A float that is narrower than the box's own edge pushes nothing.
    const float left = box.rect.left + box.leftEdge, right = box.rect.right - box.rightEdge;
    // Beside a float the text starts at the float or at the box's own edge, whichever is further
    // in. With an edge of 30, a float up to 20 changes nothing and one up to 80 gives 80.
    area.rect.left = same(area.rect.left, box.rect.left) ? left : std::max(area.rect.left, left);
    area.rect.right = same(area.rect.right, box.rect.right) ? right : std::min(area.rect.right, right);
    return true;
}

bool BoxStack::testFreeArea(FreeArea& area) { return findOnPage(current(), area); }

bool BoxStack::findFreeArea(FreeArea& area) {
    Box& box = current();
    if (findOnPage(box, area)) return true;
    // One page turn is tried. If even a fresh page has no room, the whole box is answered with
    // false, so the caller still has an area to use.
    moveToNextPage(box);
    if (box.kind == Kind::Float) moveToSide(box, parent());
    if (findOnPage(box, area)) return true;
    area = {{box.rect.left + box.leftEdge, box.rect.top, box.rect.right - box.rightEdge, box.rect.bottom},
            box.page,
            true};
    return false;
}

void BoxStack::breakPage(FreeArea& area) {
    // A second break in a row does nothing more, so no blank page comes of it.
    if (!current().space.isUntouched()) moveToNextPage(current());
    findFreeArea(area);
}

// What fills the content's width takes the room beside it, too.
Rect BoxStack::withEdges(const Box& box, const Rect& rect) {
    // With edges of 20 in a box from 0 to 400, content from 20 to 380 takes it all, and content
    // from 20 to 150 takes 0 to 150. Otherwise the indent would stay free beside it. occupy() and
    // release() both go through here, so that one undoes the other.
    Rect taken = rect;
    if (same(taken.left, box.rect.left + box.leftEdge) || taken.left < box.rect.left)
        taken.left = box.rect.left;
    if (same(taken.right, box.rect.right - box.rightEdge) || taken.right > box.rect.right)
        taken.right = box.rect.right;
    return taken;
}

void BoxStack::occupy(const Rect& rect) { current().space.occupy(withEdges(current(), rect)); }

void BoxStack::release(const Rect& rect) { current().space.release(withEdges(current(), rect)); }

float BoxStack::getContentWidth() const { return parent().contentWidth(); }

Rect BoxStack::getBorderBoxRect() const {
    const Box& box = boxes.back();
    const CSSStyle& style = styleOf(box.label);
    // Goes outwards from the content by border and padding, so margins stay outside.
    const float base = getContentWidth();
    Rect rect{box.rect.left + box.leftEdge - style.getFrame(SideLeft, base), box.rect.top,
              box.rect.right - box.rightEdge + style.getFrame(SideRight, base), box.rect.bottom};
    if (!box.hasNarrowEdges) return rect;
    const Rect& content = boxes.front().rect;
    // The edges were shrunk but the frame wasn't, so it could reach beyond the page's content and
    // is cut there.
    return {std::max(rect.left, content.left), rect.top, std::min(rect.right, content.right), rect.bottom};
}

void BoxStack::shiftContent(float x) {
    current().leftEdge += x;
    current().rightEdge -= x;
}

void BoxStack::narrowContent(float width) {
    Box& box = current();
    // Can only narrow: a width above the present room leaves the edge as it is.
    box.rightEdge = std::max(box.rightEdge, box.rect.width() - box.leftEdge - width);
}

void BoxStack::widenContent(float width) {
    Box& box = current();
    const CSSStyle& style = styleOf(box.label);
    const float room = getContentWidth();
    const auto findEmpty = [&](Side side, float Box::*edge) {
        // What remains of an edge without the outer box's edge and the label's own frame, so
        // widening never eats into border or padding.
        return std::max(box.*edge - parent().*edge - style.getFrame(side, room), 0.0f);
    };
    const float left = findEmpty(SideLeft, &Box::leftEdge), right = findEmpty(SideRight, &Box::rightEdge);
    const float missing = width - box.contentWidth();
    if (!exceeds(missing, 0) || !exceeds(left + right, 0)) return;
    // Both sides give in proportion: if 30 are missing and 40 and 20 stand empty, they give 20 and
    // 10. If 90 are missing, all 60 go and the content stays narrower than asked.
    const float share = std::min(missing / (left + right), 1.0f);
    box.leftEdge -= share * left;
    box.rightEdge -= share * right;
}

void BoxStack::growBottom(float height) {
    current().rect.bottom += height;
    // The rectangle and its free space have to grow together, or the new room would not be found.
    current().space.growBottom(height);
}

void BoxStack::setRect(const Rect& rect) {
    Box& box = current();
    box.rect = rect;
    box.leftEdge = box.rightEdge = 0;
    // Forgets all that was placed in the box, so this belongs before its first line.
    box.space.reset(rect);
}

void BoxStack::makeFloat(float width, bool atRight) {
    const float edges = takeFloatEdges(current(), parent(), atRight);
    const float whole = std::min(width + edges, parent().contentWidth());
    // Passes the whole width as the least one too, so no narrower strip is accepted. The box's
    // free space starts anew, and the outer box may move to the next page.
    placeFloat(current(), parent(), whole, whole);
}

void BoxStack::keepTextOff(float distance) {
    // Widens on the side towards the text: left of a float at the right, right of one at the left.
    current().space.widenUsed(current().isAtRight ? distance : 0, current().isAtRight ? 0 : distance);
}

}
