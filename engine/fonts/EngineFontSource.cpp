#include "engine/fonts/EngineFontSource.h"

#include "engine/css/CSSStyle.h"
#include "engine/fonts/TextMeasure.h"

namespace engine {

namespace {

class SizedFont : public MeasuredFont {
public:
    SizedFont(TextMeasure measure, float size) : measure(std::move(measure)), size(size) {}

    float getAdvance(char32_t character) const override { return measure.getCharAdvance(character, size); }
    float getAscent(char32_t character) const override {
        return static_cast<float>(measure.getCharAscent(character, size));
    }
    float getDescent(char32_t character) const override {
        return static_cast<float>(measure.getCharDescent(character, size));
    }
    float getLeftBlank(char32_t character) const override {
        return measure.getCharLeftBlank(character, size);
    }
    float getRightBlank(char32_t character) const override {
        return measure.getCharRightBlank(character, size);
    }

private:
    TextMeasure measure;
    float size;
};

}

std::shared_ptr<const MeasuredFont> EngineFontSource::getFont(const CSSStyle& style, bool western) {
    std::shared_ptr<const MeasuredFont>& font =
        known[{style.fontFamilies, style.fontWeight, style.fontStyle, style.fontSize, western}];
    if (font) return font;
    TextMeasure measure(fonts);
    measure.setFont(style.fontFamilies, western ? FontSlot::Latin : FontSlot::Chinese, style.fontWeight,
                    style.fontStyle);
    font = std::make_shared<SizedFont>(std::move(measure), style.fontSize);
    return font;
}

}
