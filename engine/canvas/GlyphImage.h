#pragma once

#include <cstdint>
#include <vector>

namespace engine {

// Eight neighbouring pixels of a glyph: how much of each is covered.
struct GlyphOctet {
    uint16_t x;
    uint16_t row;
    uint8_t coverage[8];
};

// A glyph's picture. Left and top lead from the pen's place on the baseline to its corner; top counts
// upwards.
struct GlyphImage {
    int left = 0;
    int top = 0;
    int width = 0;
    int rows = 0;
    // Only where the glyph has ink. The last one of a row may reach beyond the width, with nothing covered
    // there.
    std::vector<GlyphOctet> octets;
    // Of a coloured glyph instead: premultiplied ARGB.
    std::vector<uint32_t> pixels;
};

// From one byte a pixel.
std::vector<GlyphOctet> makeOctets(const uint8_t* coverage, int width, int rows, int rowBytes);

}
