#include "engine/xml/XmlCharacters.h"

#include <cstdint>

namespace engine {

namespace {

constexpr std::string_view replacementMark = "\xEF\xBF\xBD";

/// The length of the character that the text begins with; 0 when it is damaged.
std::size_t soundLength(std::string_view text, char32_t& character) {
    const auto byteAt = [&](std::size_t i) { return static_cast<std::uint8_t>(text[i]); };
    const std::uint8_t lead = byteAt(0);
    character = lead;
    if (lead < 0x80) return 1;
    const std::size_t length = lead >= 0xF0 ? 4 : lead >= 0xE0 ? 3 : 2;
    if (lead < 0xC2 || lead > 0xF4 || text.size() < length) return 0;
    character = lead & (0xFF >> (length + 1));
    for (std::size_t i = 1; i < length; ++i) {
        if ((byteAt(i) & 0xC0) != 0x80) return 0;
        character = character << 6 | (byteAt(i) & 0x3F);
    }
    constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
    const bool isSurrogate = character >= 0xD800 && character < 0xE000;
    return character >= smallest[length] && character < 0x110000 && !isSurrogate ? length : 0;
}

}

std::string_view soundXmlText(std::string_view text, std::string& storage) {
    std::string repaired;
    std::size_t copied = 0;
    for (std::size_t i = 0; i < text.size();) {
        if (text[i] >= ' ') { // ASCII; the others are negative
            ++i;
            continue;
        }
        char32_t character = 0;
        const std::size_t length = soundLength(text.substr(i), character);
        if (length && isXmlCharacter(character)) {
            i += length;
            continue;
        }
        repaired.append(text.substr(copied, i - copied)).append(length ? "" : replacementMark);
        i += length ? length : 1;
        copied = i;
    }
    if (copied == 0) return text;
    repaired.append(text.substr(copied));
    storage = std::move(repaired);
    return storage;
}

}
