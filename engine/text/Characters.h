#pragma once

#include <array>
#include <cstdint>

namespace engine {

/// The sets that line breaking, punctuation and text measurement ask for. Characters outside the basic plane
/// belong to none of them, so they are laid out one by one, like ideographs.
enum CharacterClass : std::uint16_t {
    WhiteSpaceClass = 1 << 0,
    SpaceClass = 1 << 1,
    AsciiLetterClass = 1 << 2,
    AsciiDigitClass = 1 << 3,
    CJKIdeographClass = 1 << 4,
    CJKTextMarkClass = 1 << 5,
    CJKStopMarkClass = 1 << 6,
    CJKPunctuationClass = 1 << 7,
    LineStartForbiddenClass = 1 << 8,
    LineEndForbiddenClass = 1 << 9,
    PunctuationOrSpaceClass = 1 << 10,
    UrlSeparatorClass = 1 << 11,
    SlashOrHyphenClass = 1 << 12,
    WesternClass = 1 << 13,
    CurlyQuoteClass = 1 << 14,
    DashOrEllipsisClass = 1 << 15,
};

extern const std::array<std::uint16_t, 0x10000> characterClasses;

inline bool hasCharacterClass(char32_t character, int classes) {
    return character < characterClasses.size() && (characterClasses[character] & classes) != 0;
}

inline bool isWhiteSpace(char32_t c) { return hasCharacterClass(c, WhiteSpaceClass); }
inline bool isSpaceChar(char32_t c) { return hasCharacterClass(c, SpaceClass); }
constexpr bool isAsciiLetter(char32_t c) { return (c | 0x20) - U'a' < 26; }
inline bool isAsciiDigit(char32_t c) { return hasCharacterClass(c, AsciiDigitClass); }
constexpr bool isCJKIdeograph(char32_t c) { return c >= 0x4E00 && c <= 0x9FBE; }
inline bool isCJKTextMark(char32_t c) { return hasCharacterClass(c, CJKTextMarkClass); }
inline bool isCJKStopMark(char32_t c) { return hasCharacterClass(c, CJKStopMarkClass); }
inline bool isCJKPunctuation(char32_t c) { return hasCharacterClass(c, CJKPunctuationClass); }
inline bool isLineStartForbidden(char32_t c) { return hasCharacterClass(c, LineStartForbiddenClass); }
inline bool isLineEndForbidden(char32_t c) { return hasCharacterClass(c, LineEndForbiddenClass); }
inline bool isPunctuationOrSpace(char32_t c) { return hasCharacterClass(c, PunctuationOrSpaceClass); }
inline bool isUrlSeparator(char32_t c) { return hasCharacterClass(c, UrlSeparatorClass); }
inline bool isSlashOrHyphen(char32_t c) { return hasCharacterClass(c, SlashOrHyphenClass); }

constexpr char32_t SoftHyphen = 0xAD;

/// Hebrew, Arabic and their neighbours.
constexpr bool isRightToLeft(char32_t c) {
    return (c >= 0x5BE && c <= 0x8FF) || (c >= 0xFB1D && c <= 0xFDFF) || (c >= 0xFE70 && c <= 0xFEFC);
}

/// Soft hyphens, joiners, marks of direction, of variants and of skin, the end mark of old text files: they
/// steer the text, but have no shape.
bool isInvisible(char32_t c);

/// What these mean, only the font says that the text was written for.
constexpr bool isPrivate(char32_t c) { return (c >= 0xE000 && c <= 0xF8FF) || c >= 0xF0000; }

/// Half of a flag that stands alone shows as a letter of the country's code.
constexpr char32_t withoutFlags(char32_t c) {
    constexpr char32_t first = 0x1F1E6, last = 0x1F1FF;
    return c >= first && c <= last ? c - first + U'A' : c;
}

/// Whether a character is laid out by word rather than alone. Curly quotes count when the text around them
/// holds no Chinese.
inline bool isWesternChar(char32_t c, bool quotesCountAsWestern) {
    return hasCharacterClass(c, quotesCountAsWestern ? WesternClass | CurlyQuoteClass : WesternClass);
}

}
