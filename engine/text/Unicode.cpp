/*
 * Converts between UTF-8 and UTF-16 and checks UTF-8. Readers take a position that must lie inside
 * the text and move it on by at least one unit, so the loops here always end. readUtf8Char holds
 * the rules for sound UTF-8; counting, converting and checking rely on it for bytes that aren't
 * ASCII. The append functions write one character each and don't check that it is valid.
 */
#include "engine/text/Unicode.h"

#include <cstdint>

namespace engine {

namespace {

constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";

/// Length, bits of the lead byte, and the smallest character that may be written with that length.
struct SequenceForm {
    std::uint8_t length;
    std::uint8_t leadBits;
    char32_t smallest;
};

SequenceForm formOfLead(std::uint8_t lead) {
    if (lead < 0x80) return {1, 0x7F, 0};
    // A continuation byte can't begin a character. Length 0 makes `missing` -1 in readUtf8Char,
    // which then reads no further byte and reports damage.
    if (lead < 0xC0) return {0, 0, 0};
    if (lead < 0xE0) return {2, 0x1F, 0x80};
    if (lead < 0xF0) return {3, 0x0F, 0x800};
    if (lead < 0xF8) return {4, 0x07, 0x10000};
    return {0, 0, 0};
}

bool isSurrogate(char32_t c) { return c >= 0xD800 && c < 0xE000; }

std::string_view withoutByteOrderMark(std::string_view text) {
    return text.starts_with(byteOrderMark) ? text.substr(byteOrderMark.size()) : text;
}

}

std::optional<char32_t> readUtf8Char(std::string_view text, std::size_t& position) {
    const std::uint8_t lead = text[position++];
    if (lead < 0x80) return lead;

    const SequenceForm form = formOfLead(lead);
    char32_t character = lead & form.leadBits;
    int missing = form.length - 1;
    // Stops in front of a byte that doesn't continue the character, so that one is read afresh. E2
    // 82 AC gives 0x2, then 0x82, then 0x20AC, the euro sign.
    for (; missing > 0 && position < text.size() && (text[position] & 0xC0) == 0x80; --missing) {
        character = character << 6 | (text[position++] & 0x3F);
    }
    // Refuses characters cut short, written longer than needed (C0 80 gives 0, below 0x80), beyond
    // U+10FFFF, or in the surrogate range.
    const bool sound =
        missing == 0 && character >= form.smallest && character < 0x110000 && !isSurrogate(character);
    return sound ? std::optional(character) : std::nullopt;
}

// A damaged sequence counts as one character, and so does a leading byte-order mark, which only
// the conversion to UTF-16 drops.
std::size_t utf8CharCount(std::string_view text) {
    std::size_t count = 0;
    for (std::size_t position = 0; position < text.size(); ++count)
        decodeUtf8Char(text, position);
    return count;
}

void utf8ToUtf16Array(std::string_view text, DynamicArray<char16_t>& array) {
    text = withoutByteOrderMark(text);
    // UTF-16 never needs more units than UTF-8 has bytes: one for up to three bytes, two for four.
    array.reserve(array.size() + text.size());
    for (std::size_t position = 0; position < text.size();)
        appendUtf16(decodeUtf8Char(text, position), array);
}

std::u16string utf8ToUtf16(std::string_view text) {
    std::u16string result;
    utf8ToUtf16Array(text, result);
    return result;
}

bool isSoundUtf8(std::string_view text) {
    for (std::size_t position = 0; position < text.size();) {
        if (isAscii(text[position]))
            ++position;
        else if (!readUtf8Char(text, position))
            return false;
    }
    return true;
}

char32_t decodeUtf16Char(std::u16string_view text, std::size_t& position) {
    const char32_t unit = text[position++];
    const bool paired =
        (unit & 0xFC00) == 0xD800 && position < text.size() && (text[position] & 0xFC00) == 0xDC00;
    // D83D DE00 gives 0x10000 + (0x3D << 10 | 0x200) = 0x1F600. The second unit is passed only
    // when it belongs to the pair.
    return paired ? 0x10000 + ((unit & 0x3FF) << 10 | (text[position++] & 0x3FF)) : unit;
}

std::string utf16ToUtf8(std::u16string_view text) {
    std::string result;
    result.reserve(text.size() * 2);
    for (std::size_t position = 0; position < text.size();) {
        const char32_t character = decodeUtf16Char(text, position);
        // A lone surrogate has no UTF-8 form, so the replacement character takes its place.
        appendUtf8(isSurrogate(character) ? 0xFFFD : character, result);
    }
    return result;
}

void cutText(std::u16string& text, std::size_t longest) {
    if (text.size() <= longest) return;
    // text[longest] is the first unit to go. If it is the second half of a pair, the first half
    // goes with it; the test for 0 keeps the new length from wrapping.
    const bool isInPair = longest > 0 && (text[longest] & 0xFC00) == 0xDC00;
    text.resize(longest - (isInPair ? 1 : 0));
}

void appendUtf8(char32_t character, std::string& text) {
    if (character < 0x80) {
        text += static_cast<char>(character);
        return;
    }
    const int following = character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
    constexpr std::uint8_t leads[] = {0, 0xC0, 0xE0, 0xF0};
    // The lead byte takes the top bits, each following byte six more: U+20AC has two following and
    // becomes E2 82 AC.
    text += static_cast<char>(leads[following] | character >> (6 * following));
    for (int i = following - 1; i >= 0; --i)
        text += static_cast<char>(0x80 | (character >> (6 * i) & 0x3F));
}

void appendUtf16(char32_t character, std::u16string& text) {
    if (character < 0x10000) {
        text += static_cast<char16_t>(character);
        return;
    }
    // Leaves 20 bits, ten for each half: 0x1F600 gives 0xF600, then D83D and DE00.
    character -= 0x10000;
    text += static_cast<char16_t>(0xD800 | character >> 10);
    text += static_cast<char16_t>(0xDC00 | (character & 0x3FF));
}

}
