/*
 * Readies colours of CSS shadows for drawing by day or night.
 */
#pragma once

#include "engine/css/CSSStyle.h"

#include <cstdint>

namespace engine {

// CSS colours without alpha are opaque.
inline uint32_t opaqueColour(int32_t colour) {
    auto bits = static_cast<uint32_t>(colour);
    return bits >> 24 ? bits : bits | 0xFF000000;
}

// Alpha is filled in before inverting: 0x112233 goes in as 0xFF112233.
inline uint32_t shadowColour(const CSSShadow& shadow, bool night) {
    return static_cast<uint32_t>(
        CSSStyle::invertColor(static_cast<int32_t>(opaqueColour(shadow.color)), night));
}

}
