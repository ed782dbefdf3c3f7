#pragma once

#include "engine/base/Geometry.h"

#include <vector>

namespace engine {

// How far down a box is used up, from its left to its right side. Text beside floats makes the outline
// uneven; what lies below it is free.
class FreeSpace {
public:
    FreeSpace() = default;
    explicit FreeSpace(const Rect& box) { reset(box); }

    void reset(const Rect& box);
    bool isUntouched() const { return !touched; }
    // One edge across the whole width: no float stands beside what comes next.
    bool isLevel() const { return steps.size() == 1; }

    // The highest free area that is at least this wide: down to the next float's end or the box's bottom.
    // What is lower than half a unit is passed over. False when the box is full.
    bool find(float minWidth, Rect& area);
    void occupy(const Rect& rect);
    // What was occupied last is free again.
    void release(const Rect& rect);
    // Nothing more comes above.
    void raiseTo(float y);
    void growBottom(float height) { box.bottom += height; }
    float lowestEdge() const;

    // The bounds of what was occupied.
    const Rect& getUsed() const { return used; }
    // As seen from the sides of the box.
    void setUsedSides(float left, float right);
    void widenUsed(float left, float right) { used.left -= left, used.right += right; }

private:
    struct Step {
        float left;
        float right;
        float edge;
    };

    void split(float x);
    void merge();

    Rect box;
    Rect used;
    bool touched = false;
    std::vector<Step> steps;
};

}
