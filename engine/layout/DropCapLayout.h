#pragma once

#include "engine/layout/BlockPart.h"

namespace engine {

class DropCapLayout : public BlockPart {
public:
    DropCapLayout(CBlockLayout& block, BaseLabel& label) : BlockPart(block), label(label) {}
    void layout();

private:
    void begin();
    void raiseLines(BasePage& page, int firstLine);

    BaseLabel& label;
};

}
