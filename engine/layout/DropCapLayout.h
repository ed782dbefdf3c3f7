#pragma once

#include "engine/layout/BlockPart.h"

namespace engine {

// How wide the label's text is in one line.
float measureLine(const PageFlow& flow, const BaseLabel& label);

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
