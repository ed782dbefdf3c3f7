#pragma once

#include "engine/model/BaseElement.h"

namespace engine {

// Finds what a style moves from among the words to the side of the page: mostly numbers of printed pages,
// which are no part of the sentences around them. Quick when asked in the elements' order.
class SideMarks {
public:
    // The tag of the mark that the element belongs to, or null.
    const BaseLabel* find(const BaseElement& element);
    // Of the text around it: a printed page's number, and one of two spaces beside it.
    bool isLeftOut(const BaseElement& element, bool followsSpace);

private:
    const BaseLabel* label = nullptr;
    const BaseLabel* mark = nullptr;
    bool isBehindNumber = false;
};

}
