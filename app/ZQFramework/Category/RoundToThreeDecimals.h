#pragma once

#include <cmath>

// 0.4565 becomes 0.457.
inline double ZQRoundToThreeDecimals(double number) { return std::round(number * 1000) / 1000; }
