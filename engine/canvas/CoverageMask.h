#pragma once

#include "engine/base/Geometry.h"

#include <cstdint>
#include <vector>

namespace engine {

// How much of each pixel a shape covers, with its top left corner on the device.
struct CoverageMask {
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
    std::vector<uint8_t> coverage;

    // In device pixels, with smooth edges.
    void cover(const Rect& rect);
    // Softens the edges: three averages in a row come close to a bell curve.
    void blur(float radius);
    // How far a blur of that radius reaches.
    static int blurReach(float radius);
};

}
