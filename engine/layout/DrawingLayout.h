#pragma once

#include "engine/layout/BlockPart.h"

#include <vector>

namespace engine {

class DrawingLayout : public BlockPart {
public:
    DrawingLayout(CBlockLayout& block, BaseLabel& label) : BlockPart(block), label(label) {}
    void layout();

private:
    void layoutPage(const CSVGLabel& drawing);
    void placeWordsIn(const CSVGLabel& drawing);
    void placeWords(const BaseLabel& label, Point origin);
    void placeRun(const BaseLabel& words);

    BaseLabel& label;
    struct Pen {
        Point place;
        std::vector<float> lefts; // that the drawing names for the next characters; the first one last
    };
    Pen pen;
    // From the drawing's pixels to the page.
    Point corner;
    float scale = 1;
};

}
