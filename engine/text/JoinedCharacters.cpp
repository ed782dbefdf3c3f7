/*
 * Measures how many characters at the start of a text show as one, using ICU's character data.
 * Letters are composed with their accents pair by pair, while emoji are read part by part and
 * linked across joiners. Both readers answer a length of 0 when nothing applies.
 */
#include "engine/text/JoinedCharacters.h"

#include <unicode/uchar.h>
#include <unicode/unorm2.h>

namespace engine {

namespace {

constexpr char32_t Joiner = 0x200D, TextMark = 0xFE0E, ColourMark = 0xFE0F, Key = 0x20E3;
constexpr char32_t FirstTag = 0xE0020, LastTag = 0xE007F;

bool is(UProperty property, char32_t character) {
    return u_hasBinaryProperty(static_cast<UChar32>(character), property);
}

// Without what is joined to it. Signs that are text when they stand alone need their mark only there.
std::size_t readPart(std::u32string_view text, bool isJoined) {
    // Reading 0 past the end lets the checks below look ahead without testing the length.
    const auto at = [text](std::size_t place) { return place < text.size() ? text[place] : 0; };
    if (is(UCHAR_REGIONAL_INDICATOR, at(0))) return is(UCHAR_REGIONAL_INDICATOR, at(1)) ? 2 : 0;
    if (!is(UCHAR_EMOJI, at(0)) || at(1) == TextMark) return 0;
    std::size_t length = 1;
    // Digits have the emoji property too: a lone "1" stays uncoloured and gives 0, while "1",
    // FE0F, 20E3 gives 3.
    bool isColoured = isJoined || is(UCHAR_EMOJI_PRESENTATION, at(0));
    if (at(length) == ColourMark || is(UCHAR_EMOJI_MODIFIER, at(length))) {
        isColoured = true;
        ++length;
    }
    if (at(length) == Key) {
        isColoured = true;
        ++length;
    }
    while (isColoured && at(length) >= FirstTag && at(length) <= LastTag)
        ++length;
    return isColoured ? length : 0;
}

}

JoinedCharacters joinAccents(std::u32string_view text) {
    static const UNormalizer2* const composer = [] {
        UErrorCode error = U_ZERO_ERROR;
        return unorm2_getNFCInstance(&error);
    }();
    JoinedCharacters joined;
    for (UChar32 shown = composer && !text.empty() ? static_cast<UChar32>(text[0]) : 0;
         joined.length < text.size() && shown > 0;) {
        // Keeps the last step that worked: a, 302, 301 becomes â, then ấ with length 3. A negative
        // answer from unorm2_composePair ends the loop.
        joined = {static_cast<char32_t>(shown), joined.length + 1};
        if (joined.length == text.size()) break;
        shown = unorm2_composePair(composer, shown, static_cast<UChar32>(text[joined.length]));
    }
    return joined.length > 1 ? joined : JoinedCharacters();
}

WrittenEmoji readEmoji(std::u32string_view text) {
    text = text.substr(0, MostJoined);
    const std::size_t first = readPart(text, false);
    std::size_t length = first;
    while (length > 0 && length < text.size() && text[length] == Joiner) {
        const std::size_t next = readPart(text.substr(length + 1), true);
        // A joiner with no emoji part behind it is left out of the length.
        if (next == 0) break;
        length += 1 + next;
    }
    return {length, first};
}

}
