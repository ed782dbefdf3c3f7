/*
 * Turns a style into a font object that answers every question about a character by asking a text
 * measure made by the renderer. Family, slot, weight and slant are set once on the measure; the
 * size is kept beside it and passed along with each question.
 */
#include "engine/layout/RenderFonts.h"

#include "engine/css/CSSStyle.h"
#include "engine/draw/IBookRender.h"

#include <cmath>

namespace engine {

namespace {

class RenderFont : public MeasuredFont {
public:
    RenderFont(std::unique_ptr<TextMeasure> measure, float size) : measure(std::move(measure)), size(size) {}

    float getAdvance(char32_t character) const override { return measure->getCharAdvance(character, size); }
    float getAscent(char32_t character) const override {
        return static_cast<float>(measure->getCharAscent(character, size));
    }
    float getDescent(char32_t character) const override {
        return static_cast<float>(measure->getCharDescent(character, size));
    }
    float getLeftBlank(char32_t character) const override { return measure->getCharLeftBlank(character, size); }
    float getRightBlank(char32_t character) const override { return measure->getCharRightBlank(character, size); }

private:
    std::unique_ptr<TextMeasure> measure;
    float size;
};

}

std::shared_ptr<const MeasuredFont> RenderFonts::getFont(const CSSStyle& style, bool western) {
    // Each call makes a measure of its own, which the font object then owns. Nothing is kept here
    // for the next call.
    std::unique_ptr<TextMeasure> measure = render.createTextMeasure();
    measure->setFont(style.fontFamilies, western ? FontSlot::Latin : FontSlot::Chinese, style.fontWeight,
                     style.fontStyle);
    return std::make_shared<RenderFont>(std::move(measure), style.fontSize);
}

}
