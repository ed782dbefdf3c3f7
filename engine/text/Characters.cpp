/*
 * Sorts characters into classes and tells which ones don't show. The ranges below are spread out
 * at compile time into a table with one entry for each 16-bit value, so finding a character's
 * classes takes a single access. Each class is a bit, and a character may have several.
 * isInvisible stands apart with a list of its own, as it also answers for characters beyond 16
 * bits.
 */
#include "engine/text/Characters.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

// Both ends belong to the range; a single character has the same first and last.
struct CharacterRange {
    char16_t first;
    char16_t last;
    std::uint16_t classes;
};

// Ranges may overlap, since their classes add up and their order doesn't matter. U+3001, for one,
// is met three times and ends up with five classes: text mark, stop mark, punctuation, forbidden
// at a line's start, and punctuation or space. To take a class away from a character, every range
// that gives it must change.
constexpr CharacterRange ranges[] = {
    {0x0009, 0x000A, WhiteSpaceClass},
    {0x000D, 0x000D, WhiteSpaceClass},
    {0x0020, 0x0020, WhiteSpaceClass | SpaceClass},
    {0x00A0, 0x00A0, SpaceClass},
    {0x3000, 0x3000, SpaceClass},

    {u'A', u'Z', AsciiLetterClass},
    {u'a', u'z', AsciiLetterClass},
    {u'0', u'9', AsciiDigitClass},
    {u'-', u'-', SlashOrHyphenClass},
    {u'.', u'.', UrlSeparatorClass},
    {u'/', u'/', UrlSeparatorClass | SlashOrHyphenClass},
    {u':', u';', UrlSeparatorClass},
    {u'@', u'@', UrlSeparatorClass},
    {u'\\', u'\\', UrlSeparatorClass},

    {0x4E00, 0x9FBE, CJKIdeographClass},
    {0x3000, 0x3002, CJKTextMarkClass},
    {0x300B, 0x300B, CJKTextMarkClass},
    {0x300F, 0x300F, CJKTextMarkClass},
    {0x3011, 0x3011, CJKTextMarkClass},

    {0x3001, 0x3002, CJKStopMarkClass | CJKPunctuationClass | LineStartForbiddenClass},
    {0xFF01, 0xFF01, CJKStopMarkClass | CJKPunctuationClass | LineStartForbiddenClass},
    {0xFF0C, 0xFF0C, CJKStopMarkClass | CJKPunctuationClass | LineStartForbiddenClass},
    {0xFF1A, 0xFF1B, CJKStopMarkClass | CJKPunctuationClass | LineStartForbiddenClass},
    {0xFF1F, 0xFF1F, CJKPunctuationClass | LineStartForbiddenClass},
    {0x2018, 0x2019, CJKPunctuationClass | CurlyQuoteClass},
    {0x201C, 0x201D, CJKPunctuationClass | CurlyQuoteClass},
    {0x300A, 0x3011, CJKPunctuationClass},
    {0xFF08, 0xFF09, CJKPunctuationClass},

    {0x2019, 0x2019, LineStartForbiddenClass},
    {0x201D, 0x201D, LineStartForbiddenClass},
    {0x3009, 0x3009, LineStartForbiddenClass},
    {0x300B, 0x300B, LineStartForbiddenClass},
    {0xFF09, 0xFF09, LineStartForbiddenClass},

    {0x00B7, 0x00B7, LineEndForbiddenClass},
    {0x2018, 0x2018, LineEndForbiddenClass},
    {0x201C, 0x201C, LineEndForbiddenClass},
    {0x3008, 0x3008, LineEndForbiddenClass},
    {0x300A, 0x300A, LineEndForbiddenClass},
    {0x300E, 0x300E, LineEndForbiddenClass},
    {0x3010, 0x3010, LineEndForbiddenClass},
    {0xFF08, 0xFF08, LineEndForbiddenClass},

    {0x0020, 0x002F, PunctuationOrSpaceClass},
    {0x003A, 0x0040, PunctuationOrSpaceClass},
    {0x005B, 0x0060, PunctuationOrSpaceClass},
    {0x007B, 0x007E, PunctuationOrSpaceClass},
    {0x2019, 0x2019, PunctuationOrSpaceClass},
    {0x201C, 0x201D, PunctuationOrSpaceClass},
    {0x2026, 0x2026, PunctuationOrSpaceClass},
    {0x3000, 0x3002, PunctuationOrSpaceClass},
    {0x300B, 0x300B, PunctuationOrSpaceClass},
    {0x300F, 0x300F, PunctuationOrSpaceClass},
    {0x3011, 0x3011, PunctuationOrSpaceClass},
    {0xFF01, 0xFF01, PunctuationOrSpaceClass},
    {0xFF08, 0xFF09, PunctuationOrSpaceClass},
    {0xFF0C, 0xFF0C, PunctuationOrSpaceClass},
    {0xFF1A, 0xFF1B, PunctuationOrSpaceClass},
    {0xFF1F, 0xFF1F, PunctuationOrSpaceClass},

    {0x0020, 0x007F, WesternClass},
    {0x00A0, 0x1FFC, WesternClass},
    {0x2022, 0x2022, WesternClass},
    {0x2206, 0x2206, WesternClass},
    {0x2212, 0x2212, WesternClass},
    {0x221A, 0x221A, WesternClass},
    {0x221E, 0x221E, WesternClass},
    {0x222B, 0x222B, WesternClass},
    {0x2248, 0x2248, WesternClass},
    {0x2260, 0x2260, WesternClass},
    {0x2264, 0x2265, WesternClass},
    {0x25CA, 0x25CA, WesternClass},
    {0xFB01, 0xFB04, WesternClass},

    {0x2010, 0x2015, DashOrEllipsisClass},
    {0x2026, 0x2026, DashOrEllipsisClass},
};

// Starts from zero, so a character in no range has no class.
constexpr std::array<std::uint16_t, 0x10000> buildTable() {
    std::array<std::uint16_t, 0x10000> table{};
    for (const CharacterRange& range : ranges) {
        // The counter is wider than the characters on purpose: a 16-bit one would wrap round after
        // 0xFFFF and never get past a range that ends there.
        for (std::uint32_t c = range.first; c <= range.last; ++c)
            table[c] |= range.classes;
    }
    return table;
}

}

// Being filled at compile time, it can be read even while other globals are being set up. It takes
// 128 KiB, two bytes for each entry. A character above 0xFFFF has no entry and must not be used as
// an index.
constinit const std::array<std::uint16_t, 0x10000> characterClasses = buildTable();

// Tab, line feed and carriage return are left out of the list, so they don't count as invisible,
// and neither does 0. The pairs hold whole code points, because the last ranges lie beyond 0xFFFF.
bool isInvisible(char32_t c) {
    static constexpr std::pair<char32_t, char32_t> invisible[] = {
        {0x0001, 0x0008},         {0x000B, 0x000C},   {0x000E, 0x001F},   {0x007F, 0x009F},
        {SoftHyphen, SoftHyphen}, {0x034F, 0x034F},   {0x061C, 0x061C},   {0x115F, 0x1160},
        {0x17B4, 0x17B5},         {0x180B, 0x180F},   {0x200B, 0x200F},   {0x202A, 0x202E},
        {0x2060, 0x206F},         {0x3164, 0x3164},   {0xFE00, 0xFE0F},   {0xFEFF, 0xFEFF},
        {0xFFA0, 0xFFA0},         {0xFFF0, 0xFFF8},   {0x1BCA0, 0x1BCA3}, {0x1D173, 0x1D17A},
        {0x1F3FB, 0x1F3FF},       {0xE0000, 0xE0FFF},
    };
    // Answers for the most common characters without a search. For printable ASCII the list would
    // say the same, as its ranges stop at 0x1F and go on at 0x7F.
    if ((c >= ' ' && c <= '~') || isCJKIdeograph(c)) return false;
    // Both ends count here too. Each range is tried in turn, so a new one may stand anywhere in
    // the list.
    return std::ranges::any_of(invisible, [c](auto range) { return c >= range.first && c <= range.second; });
}

}
