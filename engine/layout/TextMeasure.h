#pragma once

#include <memory>

namespace engine {

class CSSStyle;

// One face at one size, as the layout sees it. Asked once for each character: the layout keeps the answers.
class MeasuredFont {
public:
    virtual ~MeasuredFont() = default;

    virtual float getAdvance(char16_t character) const = 0;
    virtual float getAscent(char16_t character) const = 0;
    virtual float getDescent(char16_t character) const = 0;
    // The blank parts beside the ink of a full-width punctuation mark; whole numbers.
    virtual float getLeftBlank(char16_t character) const = 0;
    virtual float getRightBlank(char16_t character) const = 0;
};

// Where the layout gets its fonts: the renderer, or a fixed-width stand-in.
class TextMeasure {
public:
    virtual ~TextMeasure() = default;

    // The font for a style's text at the style's size. Western characters may have a face of their own.
    // Safe to call from several threads; what others select never changes a font already handed out.
    virtual std::shared_ptr<const MeasuredFont> getFont(const CSSStyle& style, bool western) = 0;
};

}
