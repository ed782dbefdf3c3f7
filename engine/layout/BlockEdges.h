#pragma once

#include "engine/css/CSSStyle.h"
#include "engine/model/BaseLabel.h"

namespace engine {

// One side of a block, top or bottom, together with the open blocks around it whose edges touch it.
// The one place where margins, borders and paddings add up: the layout leaves room for them, and boxes are
// drawn around them.
struct EdgeSums {
    float own = 0; // margin, border and padding
    float ownMargin = 0;
    float all = 0;       // of every open block around it
    float allMargin = 0; // the part of it outside the outermost border
    // The borders and paddings alone: of the boxes that begin (or end) where the block does, and of all that
    // are painted. Of the others nothing shows where a page parts them.
    float allFrames = 0;
    float openFrames = 0; // of those that are painted, for a block that began on the page before
    float collapsed = 0;  // of those that begin (or end) where the block does
    float collapsedMargin = 0;
    bool collapses = false; // every block around it lets the margin through

    // From a block to one around it, both included, against the width of the box that holds them.
    static EdgeSums of(const BaseLabel& block, const BaseLabel& outermost, Side side, float width);
};

// The edges of a block and its surroundings, against the width of the box that holds it.
struct BlockEdges {
    const BaseLabel* label = nullptr;
    EdgeSums top;
    EdgeSums bottom;

    // As far as to the root of the layout.
    static BlockEdges of(const BaseLabel& label, const BaseLabel& root, float width);
    // For what the block holds behind that child: its own top edge lies above them all.
    void goOnBehind(const BaseLabel& child);
};

// The label's bottom edge was laid out together with its last child's.
bool endsWithItsLastChild(const BaseLabel& label);

// Nothing stands behind a float in it.
bool endsInFloat(const BaseLabel& label);

// Of a box whose picture shows behind its text, on pages that flow: as high as its style says. 0 for others.
float getPictureHeight(const BaseLabel& label);

}
