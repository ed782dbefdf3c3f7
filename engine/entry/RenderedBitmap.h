#pragma once

#include "engine/canvas/BitmapTarget.h"

#include <cstdint>
#include <vector>

namespace engine {

// A picture that the engine has made for its caller.
struct RenderedBitmap {
    PixelFormat pixelFormat = PixelFormat::Argb32; // the caller's choice
    int width = 0;
    int height = 0;
    int rowBytes = 0;
    std::vector<uint8_t> pixels;
};

}
