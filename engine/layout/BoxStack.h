#pragma once

#include "engine/layout/FreeSpace.h"

#include <vector>

namespace engine {

class BaseLabel;
class CSSStyle;

struct FreeArea {
    Rect rect;
    int page = 0;
    bool fullWidth = true; // no float stands beside it
};

// The share of what a line leaves free that lies before the boxes in it.
float findShareBefore(const BaseLabel* block);
// Of what a box leaves free, the share that lies above it.
float findShareAbove(int verticalAlign);

// The free room of the page, as one box for each open block label; the outermost is the page's content area.
// It answers where the next line or block goes, and moves on to the next page when a box is full.
class BoxStack {
public:
    enum class Kind { Normal, Float, Bleeding, Positioned };

    BoxStack(const Rect& page, const Rect& margins, int pageIndex);

    // Opens a box for a label; the root label adds no edges.
    void pushBox(BaseLabel* label, bool isRoot, int bleedFlags);
    // Closes the current box; what it took is taken from the box around it.
    void popBox();
    // Of the boxes from the given depth on, the innermost last.
    std::vector<BaseLabel*> getLabels(int depth) const;
    int getDepth() const { return static_cast<int>(boxes.size()); }

    // Moves to the next page while the box is full. False when the box has no room on any page; the area is
    // then the whole box.
    bool findFreeArea(FreeArea& area);
    // The same on this page only.
    bool testFreeArea(FreeArea& area);
    // To the next page, unless nothing was placed yet on this one.
    void breakPage(FreeArea& area);
    void forcePageBreak() { moveToNextPage(current()); }
    // What follows stands below the floats of these sides.
    void clearFloats(int sides);
    // What follows stands so far below the floats that came up in the current box. False when it does
    // already.
    bool clearOwnFloats(float distance);
    void occupy(const Rect& rect);
    // What was occupied last is free again, for a float beside a line.
    void release(const Rect& rect);

    const Rect& getCurrentRect() const { return boxes.back().rect; }
    // What the current box has between its edges. Whatever stands in it asks here.
    float getRoom() const { return boxes.back().contentWidth(); }
    // Of the box that holds the current one: shares of a width count from it.
    float getContentWidth() const;
    // How far down the current box was taken.
    float getUsedBottom() const { return boxes.back().space.lowestEdge(); }
    // The current label's box with border and padding.
    Rect getBorderBoxRect() const;

    void shiftContent(float x);
    void growBottom(float height);
    void narrowContent(float width);
    // By what stands empty at its sides.
    void widenContent(float width);
    void setRect(const Rect& rect);
    // Narrows what a closing float is going to take.
    void setUsedSides(float left, float right) { current().space.setUsedSides(left, right); }
    // What stands beside the current box, a float, keeps that distance.
    void keepTextOff(float distance);
    // Turns the current box into a float whose content is at most this wide.
    void makeFloat(float width, bool atRight);

    float getPageTop() const { return pageTop; }
    void setPageTop(float top) { pageTop = top; }

private:
    struct Box {
        BaseLabel* label = nullptr;
        Rect rect;
        float leftEdge = 0; // what borders, paddings and indents take from the content's room
        float rightEdge = 0;
        bool hasNarrowEdges = false; // narrower than the style asks, as the text needs the room
        int page = 0;
        Kind kind = Kind::Normal;
        bool isAtRight = false; // a float
        FreeSpace space;
        float leftFloatBottom = 0;
        float rightFloatBottom = 0;

        float contentWidth() const { return rect.width() - leftEdge - rightEdge; }
    };

    Box& current() { return boxes.back(); }
    Box& parent() { return boxes[boxes.size() > 1 ? boxes.size() - 2 : 0]; }
    const Box& parent() const { return boxes[boxes.size() > 1 ? boxes.size() - 2 : 0]; }

    static Rect withEdges(const Box& box, const Rect& rect);
    Box makeFloatBox(BaseLabel* label, Box& outer);
    Box makeNormalBox(BaseLabel* label, const Box& outer, int bleedFlags) const;
    void shareWidth(Box& box, const Box& outer) const;
    void applyBleeds(Box& box, int bleedFlags) const;
    Rect findRoomForFloat(Box& outer, float minWidth);
    static float takeFloatEdges(Box& box, const Box& outer, bool atRight);
    void placeFloat(Box& box, Box& outer, float width, float minWidth);
    void moveToNextPage(Box& box);
    static void moveToSide(Box& box, const Box& outer);
    float leastWidthOfText(const CSSStyle& style) const;
    bool findOnPage(Box& box, FreeArea& area);

    Rect page;
    float pageTop;
    std::vector<Box> boxes;
};

}
