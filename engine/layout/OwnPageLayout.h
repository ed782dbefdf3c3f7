#pragma once

#include "engine/layout/BlockPart.h"

namespace engine {

// Titles, and blocks that have a page to themselves.
class OwnPageLayout : public LabelLayout {
public:
    using LabelLayout::LabelLayout;
    void layoutHeading();
    void layoutSinglePara();
    void layoutScreenBlock();
    void layoutSubscreenBlock();
    // Moves the block's lines on its last page to that page's top, middle or bottom, if its style says so.
    void alignInPage(int firstPage);

private:
    bool beginsPage() const;
    bool followsItsPicture() const;
    void layoutWhole();
};

}
