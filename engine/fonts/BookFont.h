#pragma once

#include "engine/fonts/FontFace.h"

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace engine {

// A font's file in the open book. It is read when text first needs it.
class BookFontFile {
public:
    using Read = std::function<FileContent()>;
    // The second reads the file for a look into it, after which it isn't kept.
    BookFontFile(bool bold, bool italic, Read read, Read look)
        : bold(bold), italic(italic), read(std::move(read)), look(std::move(look)) {}

    // Null when the file is no font.
    std::shared_ptr<const FontFace> face();
    // Without keeping the file, unless it is already in use: a book may bring many large fonts.
    bool has(char32_t character);

private:
    const bool bold, italic;
    std::once_flag loaded, lookedInto;
    std::atomic<bool> isInUse = false;
    Read read, look;
    std::shared_ptr<const FontFace> loadedFace;
    std::vector<CharacterRange> characters; // once it has been looked into
};

// A font that the open book brings along. It may give one file several names.
struct BookFont {
    std::string family;
    int weight = 400;
    int style = 0;
    std::string path; // of the file, if it is known
    std::shared_ptr<BookFontFile> file;

    bool isBold() const { return weight >= 600; }
    bool isItalic() const { return style & 1; }
};

}
