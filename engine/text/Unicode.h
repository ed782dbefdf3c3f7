#pragma once

#include "engine/base/DynamicArray.h"

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// What a damaged UTF-8 sequence reads as.
inline constexpr char32_t invalidCharacter = 0xA1A1;

/// Whether the byte is a character of its own. `char` has a sign on some machines only.
constexpr bool isAscii(char byte) { return (byte & 0x80) == 0; }

/// Reads the character at `position` and moves past it. Never reads past the end: a cut or damaged sequence
/// gives nothing and leaves the next lead byte alone.
std::optional<char32_t> readUtf8Char(std::string_view text, std::size_t& position);

/// The same, with `invalidCharacter` for damage.
inline char32_t decodeUtf8Char(std::string_view text, std::size_t& position) {
    if (isAscii(text[position])) return static_cast<char32_t>(text[position++]);
    return readUtf8Char(text, position).value_or(invalidCharacter);
}

/// Whether all of the text is UTF-8.
bool isSoundUtf8(std::string_view text);

/// As decodeUtf8Char for UTF-16; a surrogate that stands alone comes back as it is.
char32_t decodeUtf16Char(std::u16string_view text, std::size_t& position);

/// One per character, also for those outside the basic plane.
std::size_t utf8CharCount(std::string_view text);

/// Appends the text, without a leading byte-order mark. Characters outside the basic plane become surrogate
/// pairs.
void utf8ToUtf16Array(std::string_view text, DynamicArray<char16_t>& array);
[[nodiscard]] std::u16string utf8ToUtf16(std::string_view text);
[[nodiscard]] std::string utf16ToUtf8(std::u16string_view text);

/// Never leaves half of a surrogate pair.
void cutText(std::u16string& text, std::size_t longest);

void appendUtf8(char32_t character, std::string& text);
void appendUtf16(char32_t character, std::u16string& text);

}
