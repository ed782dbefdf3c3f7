#pragma once

#include "engine/base/Geometry.h"
#include "engine/canvas/BitmapTarget.h"

#include <cstdint>

namespace engine {

// Where and how a page is drawn.
struct RenderTarget {
    static constexpr uint64_t SmoothImages = 2, SmoothShapes = 4, SmoothPaths = 8;

    int kind = 1; // the caller's bitmap
    BitmapTarget* bitmap = nullptr;
    Rect clip;
    uint64_t renderFlags = SmoothImages | SmoothShapes | SmoothPaths;
    float gamma = 1;
    // Wide tables and code stay inside the text column; not so when one of them is drawn on its own.
    bool clipToContent = true;
};

}
