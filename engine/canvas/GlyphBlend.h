#pragma once

#include "engine/canvas/GlyphImage.h"

#include <cstddef>
#include <cstdint>

namespace engine {

// A part of a glyph's picture: how much of each pixel is covered.
struct Coverage {
    const uint8_t* first;
    size_t rowBytes;
    int width;
    int rows;
};

// Puts a colour (premultiplied ARGB) over pixels, as much of it as each one is covered.
void blendCoverage32(uint8_t* pixels, ptrdiff_t rowBytes, Coverage coverage, uint32_t colour);
// The same for a whole glyph. All pixels of its octets must be the target's.
void blendOctets32(uint8_t* pixels, ptrdiff_t rowBytes, const std::vector<GlyphOctet>& octets,
                   uint32_t colour);
void blendCoverage16(uint8_t* pixels, ptrdiff_t rowBytes, Coverage coverage, uint32_t colour);

}
