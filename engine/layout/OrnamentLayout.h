#pragma once

#include "engine/layout/BlockPart.h"

namespace engine {

// Any of its words or pictures, not counting what only its style sheet draws.
bool showsContent(const BaseLabel& label);
// Nothing else is laid out.
bool isOnlyOrnament(LayoutJob& job);

// A box without text: a line or a picture above, between or below scenes that only the style sheet draws, or
// the picture of a page that holds nothing else.
class OrnamentLayout : public LabelLayout {
public:
    using LabelLayout::LabelLayout;

    bool isOne() const;
    bool showsBesideText(); // for a float: its picture is there, and has room below what stands on the page
    void layout();

private:
    float findHeight() const;
    bool takeRoom(float height, FreeArea& free);
};

}
