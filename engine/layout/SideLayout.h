#pragma once

#include "engine/layout/BlockPart.h"

namespace engine {

// What stands beside the text without a place of its own.
class SideLayout : public BlockPart {
public:
    SideLayout(CBlockLayout& block, BaseLabel& label) : BlockPart(block), label(label) {}
    // A line's number or a mark in the margin, written behind the line: it stays beside it when there is
    // room.
    bool placeBesideLastLine();
    // A printed page's number.
    void placeBeforeDropCap();

private:
    BaseLabel& label;
};

}
