#pragma once

#include <array>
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

}
