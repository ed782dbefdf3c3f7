#pragma once

#include "engine/text/JoinedCharacters.h"

#include <memory>
#include <string_view>

namespace engine {

class CSSStyle;

// What the layout knows of a character in one font at one size.
struct GlyphMetrics {
    float advance = Unknown; // a whole number
    // Of the ink above and below the baseline.
    float ascent = 0;
    float descent = 0;
    // The blank parts beside the ink of a full-width punctuation mark.
    float leftBlank = 0;
    float rightBlank = 0;

    static constexpr float Unknown = -1;
};

// One face at one size, as the layout sees it. Asked once for each character: the layout keeps the answers.
class MeasuredFont {
public:
    virtual ~MeasuredFont() = default;
    virtual GlyphMetrics measure(char32_t character) const = 0;
    // The same, but as high as the font's letters are: to ask for its ink takes far longer.
    virtual GlyphMetrics measureEven(char32_t character) const { return measure(character); }
};

// Where a layout gets its fonts: the renderer's, or fixed-width ones in tests.
class FontSource {
public:
    virtual ~FontSource() = default;

    // The font for a style's text at the style's size; Western characters may have a face of their own.
    virtual std::shared_ptr<const MeasuredFont> getFont(const CSSStyle& style, bool western) = 0;
    // Those that the text begins with.
    virtual JoinedCharacters findJoined(std::u32string_view) { return {}; }
};

}
