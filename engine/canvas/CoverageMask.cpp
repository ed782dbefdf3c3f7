/*
 * Computes how much of each pixel a rectangle covers, and blurs such a mask. A blur runs three
 * passes, each averaging along the rows into a second buffer and then down the columns back into
 * the mask. Running sums keep the cost per pixel the same for any radius.
 */
#include "engine/canvas/CoverageMask.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#pragma GCC optimize("O3")

namespace engine {

namespace {

// Half the width of each of the three averages.
int averageReach(float radius) {
    // A radius of 10 gives sqrt(101) / 2, cut to 5, so blurReach is 15. Even a radius of 0 gives
    // 1.
    float deviation = radius / 2;
    return std::max(1, static_cast<int>(std::sqrt(4 * deviation * deviation + 1) / 2));
}

// Averages every pixel with its neighbours on both sides; beyond the edges there is nothing.
void averageRow(const uint8_t* from, uint8_t* to, int width, int reach) {
    // Multiplying and shifting replaces a division. With a reach of 1, three pixels of 255 give
    // (765 * 21845 + 32768) >> 16 = 255, so full coverage stays full.
    uint32_t factor = 65536 / (2 * reach + 1), sum = 0;
    // The sum starts one pixel short, because the main loop adds the pixel at x + reach before it
    // writes.
    for (int x = 0; x < std::min(reach, width); x++)
        sum += from[x];
    for (int x = 0; x < width; x++) {
        if (x + reach < width) sum += from[x + reach];
        if (x > reach) sum -= from[x - reach - 1];
        to[x] = static_cast<uint8_t>((sum * factor + 32768) >> 16);
    }
}

// Most rows of a shape are like the one above.
void averageRows(const uint8_t* from, uint8_t* to, int width, int height, int reach) {
    auto bytes = static_cast<size_t>(width);
    for (int y = 0; y < height; y++, from += width, to += width) {
        // Copies the finished result above, so rows must be done from the top down.
        if (y > 0 && std::memcmp(from, from - width, bytes) == 0)
            std::memcpy(to, to - width, bytes);
        else
            averageRow(from, to, width, reach);
    }
}

void averageColumns(const uint8_t* from, uint8_t* to, int width, int height, int reach) {
    uint32_t factor = 65536 / (2 * reach + 1);
    std::vector<uint32_t> sums(width);
    // Adds or removes a whole row in all column sums, which reads memory in order. A sign of -1
    // wraps in unsigned arithmetic and still subtracts correctly.
    auto change = [&](int row, int sign) {
        const uint8_t* pixels = from + static_cast<size_t>(row) * width;
        for (int x = 0; x < width; x++)
            sums[x] += sign * pixels[x];
    };
    for (int y = 0; y < std::min(reach, height); y++)
        change(y, 1);
    for (int y = 0; y < height; y++) {
        if (y + reach < height) change(y + reach, 1);
        if (y > reach) change(y - reach - 1, -1);
        uint8_t* row = to + static_cast<size_t>(y) * width;
        for (int x = 0; x < width; x++)
            row[x] = static_cast<uint8_t>((sums[x] * factor + 32768) >> 16);
    }
}

}

int CoverageMask::blurReach(float radius) { return 3 * averageReach(radius); }

void CoverageMask::cover(const Rect& rect) {
    auto share = [](int pixel, float from, float to) {
        auto start = static_cast<float>(pixel);
        return std::max(0.0f, std::min(start + 1, to) - std::max(start, from));
    };
    uint8_t* pixel = coverage.data();
    for (int row = 0; row < height; row++) {
        float ofRow = 255 * share(y + row, rect.top, rect.bottom);
        for (int column = 0; column < width; column++)
            *pixel++ = static_cast<uint8_t>(ofRow * share(x + column, rect.left, rect.right) + 0.5f);
    }
}

// The mask doesn't grow: without blurReach pixels of room around the shape, its soft edge is cut
// off.
void CoverageMask::blur(float radius) {
    int reach = averageReach(radius);
    std::vector<uint8_t> other(coverage.size());
    for (int pass = 0; pass < 3; pass++) {
        averageRows(coverage.data(), other.data(), width, height, reach);
        averageColumns(other.data(), coverage.data(), width, height, reach);
    }
}

}
