#pragma once

#include <cstdint>

namespace engine {

// How much of each pixel a glyph covers, one byte a pixel, rows without gaps. Left and top lead from the
// pen's place on the baseline to the picture's corner; top counts upwards.
struct GlyphImage {
    int left = 0;
    int top = 0;
    int width = 0;
    int rows = 0;
    const uint8_t* coverage = nullptr;
};

}
