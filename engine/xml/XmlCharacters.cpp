/*
 * Passes over sound UTF-8 text and copies only when something has to change: plain blocks are
 * skipped whole, other plain ASCII byte by byte, and the rest is decoded. A repaired result is a
 * view of storage, so storage must outlive it unchanged.
 */
#include "engine/xml/XmlCharacters.h"

#include "engine/text/ByteBlock.h"
#include "engine/text/Unicode.h"

namespace engine {

namespace {

constexpr std::string_view replacementMark = "\xEF\xBF\xBD";

/// Whether a block holds nothing but printable ASCII and white space.
bool isPlain(ByteBlock bytes) {
    using SignedBlock = signed char __attribute__((vector_size(16))); // where all but ASCII is negative
    return holdsForAll((SignedBlock(bytes) >= ' ') | (bytes == '\n') | (bytes == '\r') | (bytes == '\t'));
}

}

std::string_view soundXmlText(std::string_view text, std::string& storage) {
    std::string repaired;
    std::size_t copied = 0;
    for (std::size_t i = 0; i < text.size();) {
        if (i + sizeof(ByteBlock) <= text.size() && isPlain(blockAt(&text[i]))) {
            i += sizeof(ByteBlock);
            continue;
        }
        if (isAscii(text[i]) && (text[i] >= ' ' || text[i] == '\n')) {
            ++i;
            continue;
        }
        const std::size_t start = i;
        const std::optional<char32_t> character = readUtf8Char(text, i);
        if (character && isXmlCharacter(*character)) continue;
        // A character that decodes but isn't allowed just vanishes: "a\x01b" becomes "ab". Bytes
        // that don't decode leave the mark.
        repaired.append(text.substr(copied, start - copied)).append(character ? "" : replacementMark);
        copied = i;
    }
    if (copied == 0) return text;
    repaired.append(text.substr(copied));
    // Moved only now, so text may itself lie in storage.
    storage = std::move(repaired);
    return storage;
}

}
