/*
 * Keeps the outline of what is used up in a box as steps from left to right, each with the edge
 * down to which its stretch is taken. occupy() and release() split the steps at a rectangle's
 * sides, change the edges between them and merge equal neighbours, so the steps leave no gaps.
 * find() changes the outline too, and needs the step that reset() lays down.
 */
#include "engine/layout/FreeSpace.h"

#include "engine/layout/Tolerance.h"

#include <algorithm>

namespace engine {

namespace {
constexpr float LowestArea = 0.5f;
}

void FreeSpace::reset(const Rect& newBox) {
    box = newBox;
    used = {};
    touched = false;
    steps.assign(1, {box.left, box.right, box.top});
}

void FreeSpace::split(float x) {
    for (size_t k = 0; k < steps.size(); ++k) {
        Step& step = steps[k];
        // An x outside the box or within tolerance of a step's side splits nothing, which avoids
        // slivers.
        if (!exceeds(x, step.left) || !exceeds(step.right, x)) continue;
        Step rest{x, step.right, step.edge};
        step.right = x;
        steps.insert(steps.begin() + static_cast<long>(k) + 1, rest);
        return;
    }
}

void FreeSpace::merge() {
    size_t kept = 0;
    for (size_t k = 1; k < steps.size(); ++k) {
        if (same(steps[kept].edge, steps[k].edge))
            steps[kept].right = steps[k].right;
        else
            steps[++kept] = steps[k];
    }
    steps.resize(kept + 1);
}

bool FreeSpace::find(float minWidth, Rect& area) {
    while (true) {
        auto highest = std::min_element(steps.begin(), steps.end(),
                                        [](const Step& a, const Step& b) { return a.edge < b.edge; });
        area = {highest->left, highest->edge, highest->right, box.bottom};
        for (const Step& step : steps)
            if (exceeds(step.edge, area.top)) area.bottom = std::min(area.bottom, step.edge);

        bool isLast = steps.size() == 1;
        // A single step spans the box and can't get wider, so minWidth no longer counts.
        if (isLast) return area.height() >= LowestArea;
        if (area.height() >= LowestArea && !exceeds(minWidth, area.width())) return true;
        if (!(area.bottom > highest->edge)) return false; // all of it is used down to the bottom
        // Gives up the gap for good. With 0 to 30 used down to 10, 30 to 100 down to 50 and
        // minWidth 60, the first step sinks to 50 and merges into one that is 100 wide.
        highest->edge = area.bottom;
        merge();
    }
}

void FreeSpace::occupy(const Rect& rect) {
    used = touched ? united(used, rect) : rect;
    touched = true;
    split(rect.left);
    split(rect.right);
    bool changed = false;
    for (Step& step : steps) {
        bool inside = !exceeds(rect.left, step.left) && !exceeds(step.right, rect.right);
        if (!inside || step.edge >= rect.bottom) continue;
        step.edge = rect.bottom;
        changed = true;
    }
    if (!changed) return merge();

    // A float that ends beside the rectangle leaves a gap above its bottom, too small for text.
    for (Step& step : steps) {
        bool touches = !exceeds(rect.left, step.right) && !exceeds(step.left, rect.right);
        if (touches && exceeds(step.edge, rect.top) && step.edge < rect.bottom) step.edge = rect.bottom;
    }
    merge();
}

void FreeSpace::release(const Rect& rect) {
    split(rect.left);
    split(rect.right);
    for (Step& step : steps) {
        const bool inside = !exceeds(rect.left, step.left) && !exceeds(step.right, rect.right);
        // What was used further down since then stays; the others go back to the rectangle's top,
        // not to an earlier edge.
        if (inside && same(step.edge, rect.bottom)) step.edge = rect.top;
    }
    merge();
}

void FreeSpace::raiseTo(float y) {
    for (Step& step : steps)
        step.edge = std::max(step.edge, y);
    merge();
}

float FreeSpace::lowestEdge() const {
    float lowest = box.top;
    for (const Step& step : steps)
        lowest = std::max(lowest, step.edge);
    return lowest;
}

void FreeSpace::setUsedSides(float left, float right) {
    // Both count to the right: a box from 100 to 500 with 20 and -30 gives 120 to 470.
    used.left = box.left + left;
    used.right = box.right + right;
}

}
