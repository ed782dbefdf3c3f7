#include "engine/xml/XmlCharacters.h"

#include "engine/text/Unicode.h"

#include <cstdint>
#include <cstring>

namespace engine {

namespace {

constexpr std::string_view replacementMark = "\xEF\xBF\xBD";

using Block = unsigned char __attribute__((vector_size(16)));

/// Whether a block holds nothing but printable ASCII and white space; all its bytes are looked at at once.
bool isPlain(const char* text) {
    Block bytes;
    std::memcpy(&bytes, text, sizeof bytes);
    const auto others =
        (bytes >= 0x80) | ((bytes < ' ') & (bytes != '\n') & (bytes != '\r') & (bytes != '\t'));
    std::uint64_t halves[2];
    std::memcpy(halves, &others, sizeof halves);
    return (halves[0] | halves[1]) == 0;
}

}

std::string_view soundXmlText(std::string_view text, std::string& storage) {
    std::string repaired;
    std::size_t copied = 0;
    for (std::size_t i = 0; i < text.size();) {
        if (i + sizeof(Block) <= text.size() && isPlain(&text[i])) {
            i += sizeof(Block);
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
