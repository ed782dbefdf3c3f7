#pragma once

#include "engine/fonts/CZQFontEngine.h"
#include "engine/fonts/FontSource.h"

#include <map>
#include <string>
#include <tuple>
#include <vector>

namespace engine {

// Hands the font engine's fonts to one layout. Styles that look the same get the same font.
class EngineFontSource : public FontSource {
public:
    explicit EngineFontSource(std::shared_ptr<CZQFontEngine> fonts) : fonts(std::move(fonts)) {}

    std::shared_ptr<const MeasuredFont> getFont(const CSSStyle& style, bool western) override;
    JoinedCharacters findJoined(std::u32string_view text) override { return fonts->findJoined(text); }

private:
    using Look = std::tuple<std::vector<std::string>, int32_t, int32_t, float, bool>;

    std::shared_ptr<CZQFontEngine> fonts;
    std::map<Look, std::shared_ptr<const MeasuredFont>> known;
};

}
