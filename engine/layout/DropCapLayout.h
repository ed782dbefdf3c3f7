#pragma once

#include "engine/layout/BlockPart.h"

#include <memory>
#include <vector>

namespace engine {

class DropCapLayout : public BlockPart {
public:
    DropCapLayout(CBlockLayout& block, BaseLabel& label) : BlockPart(block), label(label) {}
    void layout();

private:
    void takeStyle(const CSSStyle& text);
    float measure();

    BaseLabel& label;
};

}
