#include "engine/text/ArabicForms.h"

#include <string>

#include <unicode/ushape.h>

namespace engine {

namespace {

constexpr char16_t Lam = 0x644, JoinedLam = 0xFEE0; // on both sides

/// Of a lam and the alef behind it, which show as one; 0 for other letters.
char16_t findLamAlef(char32_t alef) {
    switch (alef) {
    case 0x622:
        return 0xFEF5;
    case 0x623:
        return 0xFEF7;
    case 0x625:
        return 0xFEF9;
    case 0x627:
        return 0xFEFB;
    default:
        return 0;
    }
}

}

char32_t findArabicForm(std::u32string_view word, std::size_t letter) {
    std::size_t start = letter;
    while (start > 0 && (isArabicLetter(word[start - 1]) || isArabicMark(word[start - 1])))
        --start;
    // Without marks, and with a letter in place of each alef behind a lam that joins as it does.
    constexpr char16_t dal = 0x62F;
    std::u16string text;
    std::size_t own = 0;
    char16_t both = 0; // of the letter and the lam before it
    for (std::size_t i = start; i < word.size() && (isArabicLetter(word[i]) || isArabicMark(word[i])); ++i) {
        if (isArabicMark(word[i])) continue;
        const char16_t lamAlef = !text.empty() && text.back() == Lam ? findLamAlef(word[i]) : 0;
        if (lamAlef && i > letter && text.size() == own + 1) return 0;
        if (i == letter) own = text.size(), both = lamAlef;
        text += lamAlef ? dal : static_cast<char16_t>(word[i]);
    }

    std::u16string shaped(text.size(), u' ');
    UErrorCode error = U_ZERO_ERROR;
    const auto length = static_cast<int32_t>(text.size());
    u_shapeArabic(text.data(), length, shaped.data(), length,
                  U_SHAPE_LETTERS_SHAPE | U_SHAPE_TEXT_DIRECTION_LOGICAL | U_SHAPE_LENGTH_FIXED_SPACES_NEAR,
                  &error);
    if (U_FAILURE(error)) return word[letter];
    if (both) return static_cast<char32_t>(both + (shaped[own - 1] == JoinedLam));
    return shaped[own];
}

}
