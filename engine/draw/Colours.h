#pragma once

#include "engine/css/CSSStyle.h"

#include <cstdint>

namespace engine {

// As an ARGB word: a CSS colour of alpha 0 is opaque, one of alpha 1 transparent.
inline uint32_t toDrawingColour(int32_t colour) {
    auto bits = static_cast<uint32_t>(colour);
    uint32_t alpha = bits >> 24;
    return alpha == 0 ? bits | 0xFF000000 : alpha == 1 ? 0 : bits;
}

inline uint32_t shadowColour(const CSSShadow& shadow, bool night) {
    return toDrawingColour(CSSStyle::invertColor(shadow.color, night));
}

}
