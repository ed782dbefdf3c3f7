#pragma once

#include "engine/model/TextElement.h"

#include <string>
#include <vector>

namespace engine {

// A letter of a formula with the signs that this needs to stand in one line: the "a" and the "b" of "√(a+b)".
class FormulaElement : public TextElement {
public:
    // In place of that one.
    explicit FormulaElement(const TextElement& letter) : TextElement(letter) {
        setLabel(letter.getLabel());
        getQuotes().markSigns();
    }

    std::u32string before;
    std::vector<Mark> after; // behind a raised letter they may stand on the line again
};

}
