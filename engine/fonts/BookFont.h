#pragma once

#include "engine/fonts/FontFace.h"

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace engine {

// A font that the open book brings along. Its file is read when text first needs it.
class BookFont {
public:
    using Read = std::function<std::string()>;
    // The second reads the file for a look into it, after which it isn't kept.
    BookFont(std::string family, int weight, int style, Read read, Read look)
        : family(std::move(family)),
          weight(weight),
          style(style),
          read(std::move(read)),
          look(std::move(look)) {}

    const std::string family;
    const int weight;
    const int style;

    // Null when the file is no font.
    std::shared_ptr<const FontFace> face();
    // Without keeping the file, unless it is already in use: a book may bring many large fonts.
    bool has(char32_t character);

private:
    std::once_flag loaded, lookedInto;
    std::atomic<bool> isInUse = false;
    Read read, look;
    std::shared_ptr<const FontFace> loadedFace;
    std::vector<CharacterRange> characters; // once it has been looked into
};

}
