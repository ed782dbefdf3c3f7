#pragma once

#include <cstddef>
#include <string_view>

namespace engine {

/// Several characters that show as one: a letter and its accents, or the parts of an emoji.
struct JoinedCharacters {
    char32_t shown = 0; // a character, or a picture's number: see FontFace
    std::size_t length = 0;
};

constexpr std::size_t MostJoined = 16;

/// Rules out nearly all text at a glance.
constexpr bool mayJoin(char32_t character, char32_t next) {
    constexpr char32_t colourMark = 0xFE0F, key = 0x20E3, firstAccent = 0x300, lastAccent = 0x36F;
    if (character < firstAccent && next < firstAccent) return false;
    return next == colourMark || next == key || (next >= firstAccent && next <= lastAccent) ||
           (character >= 0x231A && character <= 0x2B55) || (character >= 0x1F000 && character < 0x20000);
}

/// The letter with its accents that the text begins with, where there is a character for it.
JoinedCharacters joinAccents(std::u32string_view text);

/// How an emoji is written: a sign and the mark that colours it, a digit and its key, the two letters of a
/// flag, people joined to a family.
struct WrittenEmoji {
    std::size_t length = 0; // 0 when the text begins with none
    std::size_t first = 0;  // how much of it is its first part: the first of the family
};

WrittenEmoji readEmoji(std::u32string_view text);

}
