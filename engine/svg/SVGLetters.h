#pragma once

#include "engine/model/BaseElement.h"

#include <optional>
#include <vector>

namespace engine {

class BaseLabel;

// Where a drawing that names these places puts the letters of some words, the last one first. Nothing for
// those that follow the one before.
std::vector<std::optional<float>> spreadOverLetters(const BaseLabel& words, const ElementList& elements,
                                                    const std::vector<float>& lefts);

}
