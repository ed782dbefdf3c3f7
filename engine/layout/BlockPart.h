#pragma once

#include "engine/layout/CBlockLayout.h"
#include "engine/readers/BaseReader.h"

namespace engine {

// A part of the layout of blocks. It sets lines through the flow, and has the walk lay out what is inside.
class BlockPart {
protected:
    explicit BlockPart(CBlockLayout& block)
        : block(block), flow(block.getFlow()), pages(flow.pages), reader(flow.reader) {}

    CBlockLayout& block;
    PageFlow& flow;
    PageBuilder& pages;
    const BaseReader& reader;
};

// What lays one kind of block out.
class LabelLayout : public BlockPart {
public:
    LabelLayout(CBlockLayout& block, BaseLabel& label) : BlockPart(block), label(label) {}

protected:
    BaseLabel& label;
};

}
