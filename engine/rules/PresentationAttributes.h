#pragma once

#include <string>

namespace engine {

class BaseLabel;

// What a tag's attributes say about its looks, as the declarations that a style sheet would have for it. Any
// rule of a sheet counts more. Empty for most tags.
std::string declarePresentation(const BaseLabel& label);      // old pages align and colour so
std::string declareDrawnPresentation(const BaseLabel& label); // of a part of a drawing

}
