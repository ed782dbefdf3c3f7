#pragma once

#include <array>
#include <cstdint>
#include <cstring>
#include <string_view>

namespace engine {

/// A set of bytes to look for. The standard library asks a function anew for each byte of the text.
class ByteSet {
public:
    constexpr explicit ByteSet(std::string_view bytes) {
        for (char byte : bytes)
            has[static_cast<unsigned char>(byte)] = true;
    }

    constexpr bool contains(char byte) const { return has[static_cast<unsigned char>(byte)]; }
    /// As the functions of std::string_view.
    constexpr std::size_t findFirstOf(std::string_view text, std::size_t from = 0) const {
        return find(text, from, true);
    }
    constexpr std::size_t findFirstNotOf(std::string_view text, std::size_t from = 0) const {
        return find(text, from, false);
    }

private:
    constexpr std::size_t find(std::string_view text, std::size_t from, bool wanted) const {
        for (std::size_t i = from; i < text.size(); ++i)
            if (contains(text[i]) == wanted) return i;
        return std::string_view::npos;
    }

    std::array<bool, 256> has{};
};

inline constexpr ByteSet xmlSpaces(" \t\r\n");

/// The same as xmlSpaces.findFirstNotOf, but quick over long runs, as between the tags of an indented page.
inline std::size_t findBehindSpaces(std::string_view text, std::size_t from = 0) {
    using Block = unsigned char __attribute__((vector_size(16)));
    for (; from + sizeof(Block) <= text.size(); from += sizeof(Block)) {
        Block bytes;
        std::memcpy(&bytes, &text[from], sizeof bytes);
        const auto spaces = (bytes == ' ') | (bytes == '\n') | (bytes == '\t') | (bytes == '\r');
        std::uint64_t halves[2];
        std::memcpy(halves, &spaces, sizeof halves);
        if ((halves[0] & halves[1]) != ~std::uint64_t(0)) break;
    }
    return xmlSpaces.findFirstNotOf(text, from);
}

}
