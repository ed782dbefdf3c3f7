#include "engine/xml/XmlCharacters.h"

#include "engine/text/Unicode.h"

namespace engine {

namespace {

constexpr std::string_view replacementMark = "\xEF\xBF\xBD";

}

std::string_view soundXmlText(std::string_view text, std::string& storage) {
    std::string repaired;
    std::size_t copied = 0;
    for (std::size_t i = 0; i < text.size();) {
        if (text[i] >= ' ') { // ASCII; the others are negative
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
