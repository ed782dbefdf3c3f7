#pragma once

#include "engine/fonts/CZQFontEngine.h"

#include <memory>
#include <string>
#include <vector>

namespace engine {

float getAdvance(const FontFace& face, char32_t character, float size);
// The blank half of a Chinese punctuation mark, in whole pixels; 0 for other characters.
float getLeftBlank(const FontFace& face, char32_t character, float size);
float getRightBlank(const FontFace& face, char32_t character, float size);

// Measures text in one selected font. Whoever lays text out has their own, so that nobody else can change its
// font. What the font lacks is measured in the face that will show it.
class TextMeasure {
public:
    explicit TextMeasure(std::shared_ptr<CZQFontEngine> fonts) : fonts(std::move(fonts)) {}

    // False when no font could be found; the measures are 0 then.
    bool setFont(const std::vector<std::string>& families, FontSlot slot, int weight, int style);

    float getCharAdvance(char32_t character, float size) const;
    // Of the glyph's ink above and below the baseline, in whole pixels.
    int getCharAscent(char32_t character, float size) const;
    int getCharDescent(char32_t character, float size) const;
    float getCharLeftBlank(char32_t character, float size) const;
    float getCharRightBlank(char32_t character, float size) const;

private:
    std::shared_ptr<CZQFontEngine> fonts;
    Font font;
};

}
