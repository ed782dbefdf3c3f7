#pragma once

#include <cmath>

namespace engine {

// Two layout coordinates closer than this are the same.
constexpr float LayoutTolerance = 0.001f;

inline bool same(float a, float b) { return std::abs(a - b) <= LayoutTolerance; }
inline bool exceeds(float a, float b) { return a - b > LayoutTolerance; }

}
