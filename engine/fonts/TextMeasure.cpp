#include "engine/fonts/TextMeasure.h"

#include <cmath>
#include <string_view>

namespace engine {

namespace {

// Marks that fill one half of their square and leave the other blank.
constexpr std::u32string_view HalfBlankMarks = U"‘’“”、。《》「」『』！【】（），：；？";

bool isHalfBlank(char32_t character) { return HalfBlankMarks.find(character) != std::u32string_view::npos; }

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
    return std::trunc(toPixels(face, face.advance(character) - ink.width - ink.left, size));
}

bool TextMeasure::setFont(const std::vector<std::string>& families, FontSlot slot, int weight, int style) {
    font = fonts->selectFont(families, slot, weight, style);
    return static_cast<bool>(font);
}

float TextMeasure::getCharAdvance(char32_t character, float size) const {
    if (!font) return 0;
    return getAdvance(*fonts->fontFor(font, character).face, character, size);
}

int TextMeasure::getCharAscent(char32_t character, float size) const {
    if (!font) return 0;
    auto face = fonts->fontFor(font, character).face;
    return static_cast<int>(toPixels(*face, face->ink(character).top, size));
}

int TextMeasure::getCharDescent(char32_t character, float size) const {
    if (!font) return 0;
    auto face = fonts->fontFor(font, character).face;
    GlyphInk ink = face->ink(character);
    return static_cast<int>(toPixels(*face, ink.height - ink.top, size));
}

float TextMeasure::getCharLeftBlank(char32_t character, float size) const {
    return font ? getLeftBlank(*fonts->fontFor(font, character).face, character, size) : 0;
}

float TextMeasure::getCharRightBlank(char32_t character, float size) const {
    return font ? getRightBlank(*fonts->fontFor(font, character).face, character, size) : 0;
}

}
