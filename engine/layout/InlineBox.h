#pragma once

#include "engine/css/CSSStyle.h"

namespace engine {

class BaseLabel;

// What a label takes that stands in its line like one large letter (BaseLabel::isInlineBox).
namespace InlineBox {

// Above or below the line of its words: border, padding, and its share of the height that the style asks for.
// A picture alone in its box shrinks with the page, and the box with it.
float frameOf(const BaseLabel& label, Side side);
// The same with the margin. Nothing for other labels.
float edgeOf(const BaseLabel& label, Side side);
// Above or below: the most that the boxes inside take.
float findEdgeInside(const BaseLabel& label, Side side);

// Before or behind the words: what the frames take that begin or end inside with the label.
float findFramesInside(const BaseLabel& label, Side side);

// What its words leave of the width that the style asks for, which may be a share of the block's.
struct Blanks {
    float before = 0;
    float after = 0;
};
Blanks findBlanks(const CSSStyle& box, float words, float blockWidth);

}

}
