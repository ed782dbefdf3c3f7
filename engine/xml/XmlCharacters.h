#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Whether an XML document may hold the character.
constexpr bool isXmlCharacter(char32_t c) {
    return c == '\t' || c == '\n' || c == '\r' || (c >= 0x20 && c < 0xD800) || (c >= 0xE000 && c < 0xFFFE) ||
           (c >= 0x10000 && c < 0x110000);
}

/// The text with a mark in place of each damaged character, and without characters that XML doesn't know.
/// Sound text is passed on; `storage` holds any other.
std::string_view soundXmlText(std::string_view text, std::string& storage);

}
