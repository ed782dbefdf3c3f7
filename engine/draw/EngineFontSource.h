/*
 * Serves measured fonts by style to layouts through the FontSource interface, out of a
 * CZQFontEngine kept alive by shared ownership.
 */
#pragma once

#include "engine/draw/CZQFontEngine.h"
#include "engine/layout/FontSource.h"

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
