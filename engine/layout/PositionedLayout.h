#pragma once

#include "engine/layout/BlockPart.h"

namespace engine {

// Boxes that take no room in the flow: their style says where they stand, on the page or in another box.
class PositionedLayout : public LabelLayout {
public:
    PositionedLayout(CBlockLayout& block, BaseLabel& label)
        : LabelLayout(block, label), style(*label.getComputedStyle()) {}
    void layout();

private:
    Rect findSurroundings() const;
    Rect findBox(const Rect& around) const;
    float findTextWidth(float room) const;

    const CSSStyle& style;
};

// A block in the flow of a fixed page that says how high it is, or that others are positioned in.
class PlacedBlock : public LabelLayout {
public:
    static bool isOne(const BaseLabel& label);
    // Before and behind its contents.
    PlacedBlock(CBlockLayout& block, BaseLabel& label);
    void end();

private:
    const CSSStyle& style;
    float height;
    Rect box; // without its margins
};

}
