#pragma once

#include "engine/fonts/CZQFontEngine.h"
#include "engine/fonts/FontSource.h"

namespace engine {

// Hands the font engine's fonts to layouts.
class EngineFontSource : public FontSource {
public:
    explicit EngineFontSource(std::shared_ptr<CZQFontEngine> fonts) : fonts(std::move(fonts)) {}

    std::shared_ptr<const MeasuredFont> getFont(const CSSStyle& style, bool western) override;

private:
    std::shared_ptr<CZQFontEngine> fonts;
};

}
