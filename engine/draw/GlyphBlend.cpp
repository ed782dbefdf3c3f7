/*
 * Blends one premultiplied colour over rows of 32-bit or 565 pixels: the colour is scaled by the
 * coverage, then added to what its alpha leaves of the pixel.
 */
#include "engine/draw/GlyphBlend.h"

#pragma GCC optimize("O3")

namespace engine {

namespace {

// Two channels at a time; the scale goes up to 256.
inline uint32_t scaleColour(uint32_t colour, uint32_t scale) {
    uint32_t redBlue = ((colour & 0xFF00FF) * scale >> 8) & 0xFF00FF;
    uint32_t alphaGreen = ((colour >> 8) & 0xFF00FF) * scale & 0xFF00FF00;
    return redBlue | alphaGreen;
}

}

void blendCoverage32(uint32_t* __restrict pixels, const uint8_t* __restrict coverage, int count,
                     uint32_t colour) {
    for (int i = 0; i < count; i++) {
        // Full coverage, 255, thus scales by 256 and keeps the colour exact; coverage 0 scales by
        // 1, which leaves nothing of it.
        uint32_t source = scaleColour(colour, coverage[i] + 1u);
        pixels[i] = source + scaleColour(pixels[i], 256 - (source >> 24));
    }
}

void blendCoverage16(uint16_t* __restrict pixels, const uint8_t* __restrict coverage, int count,
                     uint32_t colour) {
    for (int i = 0; i < count; i++) {
        uint32_t source = scaleColour(colour, coverage[i] + 1u);
        uint32_t rest = 255 - (source >> 24), pixel = pixels[i];
        // Widens the channels to eight bits while multiplying by the rest: red 31 at rest 255
        // gives 7921, and (7921 + 247) >> 5 is 255.
        uint32_t red = (pixel >> 11) * rest + 16, green = (pixel >> 5 & 63) * rest + 32,
                 blue = (pixel & 31) * rest + 16;
        red = ((red + (red >> 5)) >> 5) + (source >> 16 & 255);
        green = ((green + (green >> 6)) >> 6) + (source >> 8 & 255);
        blue = ((blue + (blue >> 5)) >> 5) + (source & 255);
        pixels[i] = static_cast<uint16_t>((red >> 3) << 11 | (green >> 2) << 5 | blue >> 3);
    }
}

}
