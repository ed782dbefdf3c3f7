#pragma once

#include "engine/base/Geometry.h"

#include <optional>
#include <unordered_map>

namespace engine {

class BaseLabel;

// Where the layout put a label's border box.
struct LabelBox {
    float left = 0;
    float right = 0;
    float contentWidth = 0;    // of the box that holds it
    float room = 0;            // for what it holds
    std::optional<Rect> place; // all of it, for the boxes that are positioned in it
    bool isPainted = false;    // its record is on the page already, whatever it holds
};

using LabelBoxes = std::unordered_map<const BaseLabel*, LabelBox>;

}
