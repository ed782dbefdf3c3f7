#pragma once

#include <unordered_map>

namespace engine {

class BaseLabel;

// Where the layout put a label's border box.
struct LabelBox {
    float left = 0;
    float right = 0;
    float contentWidth = 0; // of the box that holds it
    float top = 0;
    bool isPositioned = false;
};

using LabelBoxes = std::unordered_map<const BaseLabel*, LabelBox>;

}
