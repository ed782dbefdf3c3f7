/*
 * Blends one colour into 32-bit or 16-bit pixels, weighted by a coverage byte for each pixel.
 * Whole rows go through blendRows, four pixels at a time with single ones at the end; octets take
 * an AVX2 loop when the colour is opaque and the processor has it, and blendRows otherwise. The
 * 32-bit ways all use the same formula, so the result doesn't depend on which one ran. The colour
 * must be premultiplied, or a channel's sum could pass 255.
 */
#include "engine/canvas/GlyphBlend.h"

#include <cstring>

#ifdef __x86_64__
#include <immintrin.h>
#endif

namespace engine {

namespace {

// Four pixels at a time, in the compiler's portable vectors: 16 channels of 8 bits, or half of them in 16.
using Bytes = uint8_t __attribute__((vector_size(16)));
using Words = uint16_t __attribute__((vector_size(16)));
using Pixels = uint32_t __attribute__((vector_size(16)));

// Interleaves with zeros, which makes each byte a 16-bit word on a little-endian machine and
// leaves room for a product.
Words lowerHalf(Bytes b) {
    return (Words)__builtin_shufflevector(b, Bytes{}, 0, 16, 1, 17, 2, 18, 3, 19, 4, 20, 5, 21, 6, 22, 7, 23);
}

Words upperHalf(Bytes b) {
    return (Words)__builtin_shufflevector(b, Bytes{}, 8, 24, 9, 25, 10, 26, 11, 27, 12, 28, 13, 29, 14, 30,
                                          15, 31);
}

// Keeps the low byte of each word and drops the rest without clamping, so the words must not
// exceed 255.
Bytes joinHalves(Words lower, Words upper) {
    return __builtin_shufflevector((Bytes)lower, (Bytes)upper, 0, 2, 4, 6, 8, 10, 12, 14, 16, 18, 20, 22, 24,
                                   26, 28, 30);
}

// Each of the four values, once for every channel of its pixel.
Bytes spreadOverChannels(uint32_t four) {
    Bytes b = (Bytes)Pixels{four, 0, 0, 0};
    // Doubles the bytes, then the pairs: a b c d becomes aabbccdd and then aaaabbbbccccdddd.
    b = __builtin_shufflevector(b, b, 0, 0, 1, 1, 2, 2, 3, 3, 4, 4, 5, 5, 6, 6, 7, 7);
    return __builtin_shufflevector(b, b, 0, 1, 0, 1, 2, 3, 2, 3, 4, 5, 4, 5, 6, 7, 6, 7);
}

template <bool isOpaque>
Words blendTwo(Words pixels, Words coverage, Words colour) {
    // Adding 1 makes full coverage a scale of 256, which keeps the colour exact. The largest
    // product, 255 * 256 = 65280, still fits 16 bits.
    Words source = colour * (coverage + 1) >> 8;
    // With an alpha of 255 the scaled alpha equals the coverage, as in 255 * 128 >> 8 = 127, so
    // the shuffle can be left out. Otherwise word 3 of each pixel holds its alpha.
    Words alpha = isOpaque ? coverage : __builtin_shufflevector(source, source, 3, 3, 3, 3, 7, 7, 7, 7);
    return source + (pixels * (256 - alpha) >> 8);
}

template <bool isOpaque>
void blendFour(uint32_t* pixels, uint32_t coverage, Words colour) {
    Bytes old, covered = spreadOverChannels(coverage);
    // Copied rather than dereferenced, since the pixels need not lie on a 16-byte boundary.
    std::memcpy(&old, pixels, sizeof old);
    Bytes blended = joinHalves(blendTwo<isOpaque>(lowerHalf(old), lowerHalf(covered), colour),
                               blendTwo<isOpaque>(upperHalf(old), upperHalf(covered), colour));
    std::memcpy(pixels, &blended, sizeof blended);
}

// Two channels at a time; the scale goes up to 256.
uint32_t scaleColour(uint32_t colour, uint32_t scale) {
    // The empty byte above each channel takes up its product. The masks then drop the fractions,
    // which would otherwise run into the neighbouring channel.
    uint32_t redBlue = ((colour & 0xFF00FF) * scale >> 8) & 0xFF00FF;
    // Shifted down before multiplying, so the product already lies in its final place.
    uint32_t alphaGreen = ((colour >> 8) & 0xFF00FF) * scale & 0xFF00FF00;
    return redBlue | alphaGreen;
}

uint32_t blendOne(uint32_t pixel, uint8_t coverage, uint32_t colour) {
    uint32_t source = scaleColour(colour, coverage + 1u);
    // Source and rest add up without carrying between channels: at a source alpha of 127, a white
    // pixel keeps 255 * 129 >> 8 = 128, and 127 + 128 = 255.
    return source + scaleColour(pixel, 256 - (source >> 24));
}

uint16_t blendOne(uint16_t pixel, uint8_t coverage, uint32_t colour) {
    // The pixel's share goes up to 255 here, not 256, because the steps below divide by 31 or 63
    // and so widen the channels to 8 bits.
    uint32_t source = scaleColour(colour, coverage + 1u), rest = 255 - (source >> 24);
    uint32_t red = (pixel >> 11) * rest + 16;
    uint32_t green = (pixel >> 5 & 63) * rest + 32;
    uint32_t blue = (pixel & 31) * rest + 16;
    // Divides by 31 with rounding. A red of 31 under a rest of 255 gives 7921, then (7921 + 247)
    // >> 5 = 255, which goes back to 31 when nothing is added.
    red = ((red + (red >> 5)) >> 5) + (source >> 16 & 255);
    green = ((green + (green >> 6)) >> 6) + (source >> 8 & 255);
    blue = ((blue + (blue >> 5)) >> 5) + (source & 255);
    return static_cast<uint16_t>((red >> 3) << 11 | (green >> 2) << 5 | blue >> 3);
}

template <bool isOpaque>
void blendRows(uint8_t* pixels, ptrdiff_t rowBytes, Coverage coverage, uint32_t colour) {
    // The colour twice, as words, to match the two pixels in each half.
    Words vector = lowerHalf((Bytes)Pixels{colour, colour, 0, 0});
    const uint8_t* covered = coverage.first;
    for (int row = 0; row < coverage.rows; row++, pixels += rowBytes, covered += coverage.rowBytes) {
        auto* line = reinterpret_cast<uint32_t*>(pixels);
        int x = 0;
        for (; x + 4 <= coverage.width; x += 4) {
            uint32_t four;
            std::memcpy(&four, covered + x, sizeof four);
            // Glyph pictures have many empty stretches; skipping them saves reading and writing
            // pixels that would stay the same.
            if (four) blendFour<isOpaque>(line + x, four, vector);
        }
        for (; x < coverage.width; x++)
            if (covered[x]) line[x] = blendOne(line[x], covered[x], colour);
    }
}

#ifdef __x86_64__

// What blendFour does, for twice as many pixels. Colours lie in the upper halves of their words, so that the
// upper half of a product is the blended one.
__attribute__((target("avx2"))) void blendOpaqueOctets(uint8_t* pixels, ptrdiff_t rowBytes,
                                                       const std::vector<GlyphOctet>& octets,
                                                       uint32_t colour) {
    const __m256i zero = _mm256_setzero_si256(), one = _mm256_set1_epi16(1), whole = _mm256_set1_epi16(256);
    // Each channel becomes colour * 256, so the upper half of its product with share + 1 is colour
    // * (share + 1) >> 8.
    const __m256i source = _mm256_unpacklo_epi8(zero, _mm256_set1_epi32(static_cast<int>(colour)));
    // Which of the eight pixels each word belongs to; the sign leaves its upper half empty.
    constexpr auto four = [](int64_t pixel) {
        return pixel * 0x0001000100010001 | int64_t(0x8000800080008000);
    };
    // Unpacking works within each 128-bit lane, so the first half holds pixels 0, 1, 4 and 5 and
    // the second 2, 3, 6 and 7. The coverage is repeated in both lanes, where the shuffle can
    // reach all eight values.
    const __m256i pixelsOfWords[2] = {_mm256_setr_epi64x(four(0), four(1), four(4), four(5)),
                                      _mm256_setr_epi64x(four(2), four(3), four(6), four(7))};
    for (const GlyphOctet& octet : octets) {
        auto* place = reinterpret_cast<__m256i*>(pixels + octet.row * rowBytes + octet.x * 4);
        __builtin_prefetch(place + 6, 1); // where the next glyphs go; a page is larger than the near caches
        int64_t eight;
        std::memcpy(&eight, octet.coverage, sizeof eight);
        const __m256i covered = _mm256_set1_epi64x(eight), old = _mm256_loadu_si256(place);
        __m256i halves[2] = {_mm256_unpacklo_epi8(zero, old), _mm256_unpackhi_epi8(zero, old)};
        for (int i = 0; i < 2; i++) {
            const __m256i share = _mm256_shuffle_epi8(covered, pixelsOfWords[i]);
            // The share serves as the alpha too, which holds only for an opaque colour.
            halves[i] = _mm256_add_epi16(_mm256_mulhi_epu16(source, _mm256_add_epi16(share, one)),
                                         _mm256_mulhi_epu16(halves[i], _mm256_sub_epi16(whole, share)));
        }
        // Packing also works by lane and so restores the pixel order. All eight pixels are
        // written; one without coverage gets its old value back.
        _mm256_storeu_si256(place, _mm256_packus_epi16(halves[0], halves[1]));
    }
}

#endif

}

void blendCoverage32(uint8_t* pixels, ptrdiff_t rowBytes, Coverage coverage, uint32_t colour) {
    bool isOpaque = colour >> 24 == 255;
    (isOpaque ? blendRows<true> : blendRows<false>)(pixels, rowBytes, coverage, colour);
}

void blendOctets32(uint8_t* pixels, ptrdiff_t rowBytes, const std::vector<GlyphOctet>& octets,
                   uint32_t colour) {
    bool isOpaque = colour >> 24 == 255;
#ifdef __x86_64__
    // Asked once, at the first call. The AVX2 code must not run without this check, as it is
    // compiled for processors that have those instructions.
    static const bool hasAvx2 = __builtin_cpu_supports("avx2");
    if (isOpaque && hasAvx2) return blendOpaqueOctets(pixels, rowBytes, octets, colour);
#endif
    for (const GlyphOctet& octet : octets) {
        // An octet is passed on as a picture one row high and eight pixels wide.
        uint8_t* first = pixels + octet.row * rowBytes + octet.x * 4;
        (isOpaque ? blendRows<true> : blendRows<false>)(first, rowBytes, {octet.coverage, 8, 8, 1}, colour);
    }
}

void blendCoverage16(uint8_t* pixels, ptrdiff_t rowBytes, Coverage coverage, uint32_t colour) {
    const uint8_t* covered = coverage.first;
    for (int row = 0; row < coverage.rows; row++, pixels += rowBytes, covered += coverage.rowBytes) {
        auto* line = reinterpret_cast<uint16_t*>(pixels);
        for (int x = 0; x < coverage.width; x++)
            if (covered[x]) line[x] = blendOne(line[x], covered[x], colour);
    }
}

}
