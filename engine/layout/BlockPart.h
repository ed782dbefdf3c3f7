#pragma once

#include "engine/layout/CBlockLayout.h"
#include "engine/readers/BaseReader.h"

namespace engine {

// What lays one kind of block out. It sets lines through the flow, and has the walk lay out what is inside.
class BlockPart {
protected:
    explicit BlockPart(CBlockLayout& block)
        : block(block), flow(block.getFlow()), pages(flow.pages), reader(flow.reader) {}

    CBlockLayout& block;
    PageFlow& flow;
    PageBuilder& pages;
    const BaseReader& reader;
};

}
