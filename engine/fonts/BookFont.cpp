/*
 * Loads a book's font once for use, or lists its characters once without keeping the file.
 */
#include "engine/fonts/BookFont.h"

#include <algorithm>

namespace engine {

std::shared_ptr<const FontFace> BookFontFile::face() {
    std::call_once(loaded, [this] {
        loadedFace = FontFace::openMemory(read(), bold, italic);
        isInUse = loadedFace != nullptr;
    });
    return loadedFace;
}

bool BookFontFile::has(char32_t character) {
    if (isInUse) return face()->has(character);
    std::call_once(lookedInto, [this] {
        if (const auto opened = FontFace::openMemory(look(), false, false))
            characters = opened->listCharacters();
    });
    // Finds the first range ending at or after the character. With 65–90 and 97–122, 95 leads to
    // the second, which begins too late.
    const auto range = std::ranges::lower_bound(characters, character, {}, &CharacterRange::last);
    return range != characters.end() && range->first <= character;
}

}
