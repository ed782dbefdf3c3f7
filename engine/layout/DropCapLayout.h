/*
 * Sets the opening letters of a paragraph as a float beside its text.
 */
#pragma once

#include "engine/layout/BlockPart.h"

namespace engine {

class DropCapLayout : public LabelLayout {
public:
    using LabelLayout::LabelLayout;
    void layout();

private:
    void begin();
    void raiseLines(BasePage& page, int firstLine);
};

}
