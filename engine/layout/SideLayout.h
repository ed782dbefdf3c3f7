#pragma once

#include "engine/layout/BlockPart.h"

namespace engine {

// What stands beside the text without a place of its own.
class SideLayout : public LabelLayout {
public:
    using LabelLayout::LabelLayout;
    // The first letter stands beside the first lines of its paragraph, as high as they are together.
    void placeDropCap();
    // A printed page's number. A line of its own would part it from its text.
    void placeBeforeDropCap();
    // A line's number or a mark in the margin, written behind the line: it stays beside it when there is
    // room.
    bool placeBesideLastLine();

private:
    void beginFloat(float width, bool atRight);
    int setLines(int first);
};

}
