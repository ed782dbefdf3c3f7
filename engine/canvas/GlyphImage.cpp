/*
 * Packs a glyph's coverage into runs of eight pixels, leaving out empty stretches.
 */
#include "engine/canvas/GlyphImage.h"

#include <algorithm>

namespace engine {

std::vector<GlyphOctet> makeOctets(const uint8_t* coverage, int width, int rows, int rowBytes) {
    std::vector<GlyphOctet> octets;
    // Each octet uses up at least eight columns, so this is the most a row can need.
    octets.reserve(static_cast<size_t>(rows) * ((width + 7) / 8));
    for (int row = 0; row < rows; row++, coverage += rowBytes) {
        for (int x = 0; x < width; x += 8) {
            // An octet starts at ink, not at a multiple of 8.
            while (x < width && !coverage[x])
                x++;
            if (x == width) break;
            GlyphOctet& octet =
                octets.emplace_back(GlyphOctet{static_cast<uint16_t>(x), static_cast<uint16_t>(row)});
            // Bytes past the width stay 0 from the initialisation.
            std::copy_n(coverage + x, std::min(8, width - x), octet.coverage);
        }
    }
    return octets;
}

}
