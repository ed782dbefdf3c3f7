#pragma once

#include "engine/layout/BlockPart.h"

namespace engine {

// Boxes that take no room in the flow.
class SideLayout : public BlockPart {
public:
    SideLayout(CBlockLayout& block, BaseLabel& label) : BlockPart(block), label(label) {}
    void layoutPositioned();
    // A line's number or a mark in the margin, written behind the line: it stays beside it when there is
    // room.
    bool placeBesideLastLine();

private:
    BaseLabel& label;
};

}
