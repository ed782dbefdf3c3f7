#pragma once

#include <cstddef>
#include <string_view>

namespace engine {

constexpr bool isArabicMark(char32_t c) { return (c >= 0x64B && c <= 0x65F) || c == 0x670; }
constexpr bool isArabicLetter(char32_t c) {
    const bool isDigitOrSign = c >= 0x660 && c <= 0x66D;
    return c >= 0x620 && c <= 0x6D3 && !isArabicMark(c) && !isDigitOrSign;
}

/// So many characters before and behind a letter may change its form.
constexpr std::size_t ArabicReach = 4;

/// Arabic letters are joined to those beside them in their word. 0 for one that has no form of its own there:
/// the next one shows both.
char32_t findArabicForm(std::u32string_view word, std::size_t letter);

}
