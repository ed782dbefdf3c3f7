#pragma once

#include "engine/layout/BlockPart.h"

namespace engine {

// What stands beside the text without a place of its own.
class SideLayout : public LabelLayout {
public:
    using LabelLayout::LabelLayout;
    // A line's number or a mark in the margin, written behind the line: it stays beside it when there is
    // room.
    bool placeBesideLastLine();
    // A printed page's number.
    void placeBeforeDropCap();
};

}
