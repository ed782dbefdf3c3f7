#pragma once

#include "engine/base/Geometry.h"

#include <cstdint>
#include <vector>

namespace engine {

struct ShadingStop {
    float position = 0; // along one period
    uint32_t colour = 0;
};

// Computes the colours of stops whose positions are set; 0 when it could.
struct ShadingSampler {
    uint32_t parameter = 0;
    int (*function)(void* context, uint32_t parameter, ShadingStop* stops, uint32_t count,
                    float value) = nullptr;
    void* context = nullptr;
    float value = 0;
};

// A gradient along a line, or in circles around its start.
struct AxialShading {
    enum Repeat { Once, Repeated, Mirrored };
    enum Extend { Nowhere, BeforeStart, AfterEnd, BothWays };

    const ShadingSampler* sampler = nullptr;
    Repeat repeatMode = Once;
    float period = 0;
    Extend extend = BothWays;
    Point start, end;
    bool isRound = false;
    std::vector<ShadingStop> stops; // at least two
};

// The stops from the axis' start (0) to its end (1), the periods laid one behind the other.
std::vector<ShadingStop> buildShadingStops(const AxialShading& shading);

}
