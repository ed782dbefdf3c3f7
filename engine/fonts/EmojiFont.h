#pragma once

#include "engine/fonts/FontFace.h"
#include "engine/text/JoinedCharacters.h"

#include <memory>
#include <shared_mutex>
#include <string>
#include <unordered_map>

struct hb_font_t;

namespace engine {

// The coloured pictures of emoji, also of those that are written with several characters.
class EmojiFont {
public:
    // Null when the face has none.
    static std::unique_ptr<EmojiFont> open(std::shared_ptr<const FontFace> face);

    const std::shared_ptr<const FontFace>& getFace() const { return face; }
    // The one that the text begins with, or as much of it as the font has.
    JoinedCharacters find(std::u32string_view text);

private:
    struct Destroyer {
        void operator()(hb_font_t* font) const;
    };

    explicit EmojiFont(std::shared_ptr<const FontFace> face);
    char32_t findPicture(std::u32string_view written);
    char32_t shape(std::u32string_view written) const;

    std::shared_ptr<const FontFace> face;
    std::unique_ptr<hb_font_t, Destroyer> shaped;
    std::shared_mutex mutex;
    std::unordered_map<std::u32string, char32_t> known;
};

}
