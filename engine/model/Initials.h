#pragma once

#include "engine/model/BaseElement.h"

namespace engine {

// The many ways in which books set a paragraph's first letter large, before the rest of its word.

// A drop cap, or a letter or a picture of one that floats.
bool isInitial(const ElementList& elements, const BaseLabel& label);
// Only the latter.
bool beginsWord(const ElementList& elements, const BaseLabel& label);
// Word processors put a drop cap into a table of its own, and the rest of the word into the next paragraph.
bool isInitialInTable(const ElementList& elements, const BaseLabel& label);
// The number of a printed page.
bool isNumberBeforeInitial(const ElementList& elements, const BaseLabel& label);

}
