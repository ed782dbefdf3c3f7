#include "engine/xml/XmlCharacters.h"

#include "engine/text/Unicode.h"

#include <cstdint>
#include <cstring>

namespace engine {

namespace {

constexpr std::string_view replacementMark = "\xEF\xBF\xBD";

/// Whether the next eight bytes are printable ASCII.
bool isPlain(const char* text) {
    constexpr std::uint64_t each = 0x0101010101010101;
    std::uint64_t bytes;
    std::memcpy(&bytes, text, sizeof bytes);
    return (((bytes - each * ' ') | bytes) & (each * 0x80)) == 0;
}

}

std::string_view soundXmlText(std::string_view text, std::string& storage) {
    std::string repaired;
    std::size_t copied = 0;
    for (std::size_t i = 0; i < text.size();) {
        if (i + 8 <= text.size() && isPlain(&text[i])) {
            i += 8;
            continue;
        }
        if (isAscii(text[i]) && (text[i] >= ' ' || text[i] == '\n')) {
            ++i;
            continue;
        }
        const std::size_t start = i;
        const std::optional<char32_t> character = readUtf8Char(text, i);
        if (character && isXmlCharacter(*character)) continue;
        repaired.append(text.substr(copied, start - copied)).append(character ? "" : replacementMark);
        copied = i;
    }
    if (copied == 0) return text;
    repaired.append(text.substr(copied));
    storage = std::move(repaired);
    return storage;
}

}
