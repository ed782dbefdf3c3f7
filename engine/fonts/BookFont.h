#pragma once

#include "engine/fonts/FontFace.h"

#include <functional>
#include <memory>
#include <mutex>
#include <string>

namespace engine {

// A font that the open book brings along. Its file is read when text first needs it.
class BookFont {
public:
    using Read = std::function<std::string()>;
    BookFont(std::string family, int weight, int style, Read read)
        : family(std::move(family)), weight(weight), style(style), read(std::move(read)) {}

    const std::string family;
    const int weight;
    const int style;

    // Null when the file is no font.
    std::shared_ptr<const FontFace> face();

private:
    std::once_flag loaded;
    Read read;
    std::shared_ptr<const FontFace> loadedFace;
};

}
