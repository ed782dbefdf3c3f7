#pragma once

#include "engine/layout/BlockPart.h"

#include <vector>

namespace engine {

// Blocks whose style puts them into the line (`display: inline-block`): as many stand beside each other as
// have room, each laid out by itself. One that is alone in its line flows as any block does.
class BoxRowLayout : public BlockPart {
public:
    BoxRowLayout(CBlockLayout& block, BaseLabel& around) : BlockPart(block), around(around) {}
    // Neighbours in the label around them.
    void layout(const std::vector<BaseLabel*>& labels);
    // Without a width of its own such a box is as wide as its text. Alone in its line, it stands where this
    // begins or in its middle.
    static void narrow(CBlockLayout& block, const BaseLabel& box);

    // Few such boxes may lie in each other: to measure one costs as much as all that it holds.
    static bool isTooDeep(const BaseLabel& box);

private:
    struct Box {
        BaseLabel* label = nullptr;
        PageList pages; // of the box alone
        float left = 0; // where it was laid out, with its margins
        float width = 0;
        float height = 0;
        float baseline = 0; // from its top
    };

    Box measure(BaseLabel& label, float left, float right);
    static float findShift(const Box& box, float above, float below);
    void place(std::vector<Box> line);

    BaseLabel& around;
};

}
