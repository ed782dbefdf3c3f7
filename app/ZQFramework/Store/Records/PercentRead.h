#pragma once

#include <algorithm>
#include <cmath>

// How far a book or a plan has been read, from 0 to 1, as every page says it: 0 only for what hasn't been
// begun, and 100 only at the end.
inline int percentRead(double progress) {
    if (progress <= 0) return 0;
    constexpr double noise = 1e-4; // of a progress that was stored as a float
    return progress >= 1 ? 100 : std::clamp(int(std::ceil(100 * progress - noise)), 1, 99);
}
