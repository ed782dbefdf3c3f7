#pragma once

#include "engine/text/ByteSet.h"

#include <cstdint>
#include <cstring>

namespace engine {

/// Sixteen bytes of a text that are compared at once.
using ByteBlock = unsigned char __attribute__((vector_size(16)));

inline ByteBlock blockAt(const char* text) {
    ByteBlock bytes;
    std::memcpy(&bytes, text, sizeof bytes);
    return bytes;
}

inline auto areSpaces(ByteBlock bytes) {
    return (bytes == ' ') | (bytes == '\n') | (bytes == '\t') | (bytes == '\r');
}

/// Whether a comparison holds for all bytes.
template <class Comparison>
bool holdsForAll(const Comparison& comparison) {
    static_assert(sizeof comparison == sizeof(ByteBlock));
    std::uint64_t halves[2];
    std::memcpy(halves, &comparison, sizeof halves);
    return (halves[0] & halves[1]) == ~std::uint64_t(0);
}

/// As xmlSpaces.findFirstNotOf, but quick over long runs, as between the tags of an indented page.
inline std::size_t findBehindSpaces(std::string_view text, std::size_t from = 0) {
    while (from + sizeof(ByteBlock) <= text.size() && holdsForAll(areSpaces(blockAt(&text[from]))))
        from += sizeof(ByteBlock);
    const bool hasShortRest = from + sizeof(ByteBlock) > text.size() && text.size() >= sizeof(ByteBlock);
    if (hasShortRest && holdsForAll(areSpaces(blockAt(text.data() + text.size() - sizeof(ByteBlock)))))
        return text.npos;
    return xmlSpaces.findFirstNotOf(text, from);
}

}
