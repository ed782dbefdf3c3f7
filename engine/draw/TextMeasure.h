#pragma once

#include "engine/draw/CZQFontEngine.h"

namespace engine {

// Measures text in one selected font. Every layout owns one, so that nobody can change its font in mid-line.
class TextMeasure {
public:
    explicit TextMeasure(std::shared_ptr<CZQFontEngine> fonts) : fonts(std::move(fonts)) {}

    // False when no font could be found; the measures are 0 then.
    bool setFont(const std::vector<std::string>& families, FontSlot slot, int weight, int style);

    float getCharAdvance(char32_t character, float size) const;
    // Of the glyph's ink above and below the baseline, in whole pixels.
    int getCharAscent(char32_t character, float size) const;
    int getCharDescent(char32_t character, float size) const;
    // The blank half of a Chinese punctuation mark, in whole pixels; 0 for other characters.
    float getCharLeftBlank(char32_t character, float size) const;
    float getCharRightBlank(char32_t character, float size) const;

private:
    std::shared_ptr<CZQFontEngine> fonts;
    Font font;
};

}
