/*
 * Converts a face's measures from font units to pixels at a given size: the advance, the ink's
 * height and the blank sides of punctuation.
 */
#include "engine/fonts/TextMeasure.h"

#include <cmath>
#include <string_view>

namespace engine {

namespace {

// Marks that fill one half of their square and leave the other blank.
constexpr std::u32string_view HalfBlankMarks = U"‘’“”、。《》「」『』！【】（），：；？";

bool isHalfBlank(char32_t character) { return HalfBlankMarks.find(character) != std::u32string_view::npos; }

// 500 units of an em of 1000 are 8 pixels at size 16.
float toPixels(const FontFace& face, int units, float size) {
    return size * static_cast<float>(units) / static_cast<float>(face.unitsPerEm());
}

}

float getAdvance(const FontFace& face, char32_t character, float size) {
    return toPixels(face, face.advance(character), size);
}

float getLeftBlank(const FontFace& face, char32_t character, float size) {
    return isHalfBlank(character) ? std::trunc(toPixels(face, face.ink(character).left, size)) : 0;
}

float getRightBlank(const FontFace& face, char32_t character, float size) {
    if (!isHalfBlank(character)) return 0;
    GlyphInk ink = face.ink(character);
    // What the ink and its left side leave of the advance. With an advance of 1000, left 100 and
    // width 300, 600 units remain: 12 pixels at size 20 and an em of 1000.
    return std::trunc(toPixels(face, face.advance(character) - ink.width - ink.left, size));
}

GlyphMetrics measure(const FontFace& face, char32_t character, float size) {
    const GlyphInk ink = face.ink(character);
    // The ink's top counts from the baseline, so a height of 900 with a top of 750 leaves 150
    // below. The advance keeps its fraction here; GlyphTable::ask cuts it off.
    return {getAdvance(face, character, size), std::trunc(toPixels(face, ink.top, size)),
            std::trunc(toPixels(face, ink.height - ink.top, size)), getLeftBlank(face, character, size),
            getRightBlank(face, character, size)};
}

// At size 16 this gives 12 above and 4 below. Only half-blank marks still need their ink.
GlyphMetrics measureEven(const FontFace& face, char32_t character, float size) {
    constexpr float ascent = 0.75f;
    return {getAdvance(face, character, size), ascent * size, (1 - ascent) * size,
            getLeftBlank(face, character, size), getRightBlank(face, character, size)};
}

}
