#pragma once

#include <algorithm>
#include <cmath>

// A book's reading progress, from 0 to 1, as every page says it: at least 1, and 100 only at its end.
inline int percentRead(double progress) {
    constexpr double noise = 1e-4; // of a progress that was stored as a float
    return progress >= 1 ? 100 : std::clamp(int(std::ceil(100 * progress - noise)), 1, 99);
}
