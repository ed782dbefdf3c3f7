#pragma once

#include "engine/layout/BlockPart.h"

namespace engine {

class GalleryLayout : public LabelLayout, public RunLayout {
public:
    using LabelLayout::LabelLayout;
    void layout();

private:
    bool layoutPictures(float indicatorHeight, Rect& rect);
    float fitPictures(BasePage& page);
    void layoutRun(int first, int last) override;
    float measureTextBelow(int picture);

    const BaseLabel* slide = nullptr;
    bool fits = true; // all that was laid out so far, at its place
};

}
