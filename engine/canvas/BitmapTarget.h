#pragma once

#include <cstdint>

namespace engine {

enum class PixelFormat : int { Opaque32 = 1, Argb32 = 2, Rgb16 = 3 };

// The caller's pixel buffer. A 32-bit pixel is an ARGB word, its colours premultiplied by alpha.
struct BitmapTarget {
    int64_t width = 0;
    int64_t height = 0;
    PixelFormat pixelFormat = PixelFormat::Argb32;
    int64_t rowBytes = 0;
    int dpi = 96;
    void* pixels = nullptr;
};

}
