/*
 * Gives a layout its measuring fonts. getFont has the engine select a font once for each look and
 * keeps the result; the SizedFont it returns then asks the engine again for each character, since
 * another face may have to show it.
 */
#include "engine/fonts/EngineFontSource.h"

#include "engine/css/CSSStyle.h"
#include "engine/fonts/TextMeasure.h"

namespace engine {

namespace {

class SizedFont : public MeasuredFont {
public:
    SizedFont(std::shared_ptr<CZQFontEngine> fonts, Font font, float size)
        : fonts(std::move(fonts)), font(std::move(font)), size(size) {}

    // What the font lacks is measured in the face that will show it.
    GlyphMetrics measure(char32_t character) const override { return ask(engine::measure, character); }
    GlyphMetrics measureEven(char32_t character) const override {
        return ask(engine::measureEven, character);
    }

private:
    template <class Question>
    GlyphMetrics ask(Question question, char32_t character) const {
        if (!font) return {0, 0, 0, 0, 0}; // on a machine without fonts
        return question(*fonts->fontFor(font, character).face, character, size);
    }

    std::shared_ptr<CZQFontEngine> fonts;
    Font font;
    float size;
};

}

std::shared_ptr<const MeasuredFont> EngineFontSource::getFont(const CSSStyle& style, bool western) {
    // The reference stays bound to the map's entry, empty at first, so the assignment below also
    // stores the font. The key needs western because it picks another slot for the same style.
    std::shared_ptr<const MeasuredFont>& font =
        known[{style.fontFamilies, style.fontWeight, style.fontStyle, style.fontSize, western}];
    if (font) return font;
    const FontSlot slot = western ? FontSlot::Latin : FontSlot::Chinese;
    font = std::make_shared<SizedFont>(
        fonts, fonts->selectFont(style.fontFamilies, slot, style.fontWeight, style.fontStyle),
        style.fontSize);
    return font;
}

}
