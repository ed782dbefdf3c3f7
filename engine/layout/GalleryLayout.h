#pragma once

#include "engine/layout/BlockPart.h"

namespace engine {

class GalleryLayout : public BlockPart, public RunLayout {
public:
    GalleryLayout(CBlockLayout& block, BaseLabel& label) : BlockPart(block), label(label) {}
    void layout();

private:
    bool layoutPictures(float indicatorHeight, Rect& rect);
    float fitPictures(BasePage& page);
    void layoutRun(int first, int last) override;
    float measureTextBelow(int picture);

    BaseLabel& label;
    const BaseLabel* slide = nullptr;
    bool fits = true; // all that was laid out so far, at its place
};

}
