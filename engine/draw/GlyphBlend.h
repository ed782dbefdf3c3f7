#pragma once

#include <cstdint>

namespace engine {

// Puts a colour (premultiplied ARGB) over a row of pixels, as much of it as each pixel is covered.
void blendCoverage32(uint32_t* pixels, const uint8_t* coverage, int count, uint32_t colour);
void blendCoverage16(uint16_t* pixels, const uint8_t* coverage, int count, uint32_t colour);

}
