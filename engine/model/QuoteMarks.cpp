/*
 * Chooses quotation marks by language and by how deep the quotations are nested. A language's name
 * becomes a row of the table; the first mark noted packs that row and its depth's parity into one
 * byte, from which getMark later works out the mark of each counted tag.
 */
#include "engine/model/QuoteMarks.h"

#include "engine/text/Strings.h"

#include <algorithm>
#include <array>

namespace engine {

namespace {

struct Language {
    std::string_view names; // of some languages, also without their region
    std::u32string_view open, close, innerOpen, innerClose;
};

constexpr std::array<Language, 7> languages{{
    {"en", U"“", U"”", U"‘", U"’"},
    {"de cs sk sl bg is lt", U"„", U"“", U"‚", U"‘"},
    {"fr", U"«\u00A0", U"\u00A0»", U"“", U"”"},
    {"ru uk be es it pt el no nb ca", U"«", U"»", U"“", U"”"},
    {"pl ro hu", U"„", U"”", U"«", U"»"},
    {"sv fi", U"”", U"”", U"’", U"’"},
    {"ja zh-tw zh-hk zh-hant", U"「", U"」", U"『", U"』"},
}};

}

uint8_t QuoteMarks::findStyle(std::string_view language) {
    const std::string name = toLowerCase(language);
    const std::string_view withoutRegion = std::string_view(name).substr(0, name.find('-'));
    // The first match wins. A name with a region is found as it stands, as zh-tw is, or else
    // without it; plain zh matches nothing and gets row 0.
    for (size_t i = 0; i < languages.size(); ++i)
        for (std::string_view known : splitString(languages[i].names, " "))
            if (known == name || known == withoutRegion) return static_cast<uint8_t>(i);
    return 0;
}

bool QuoteMarks::isQuoteMark(char32_t character) {
    constexpr std::u32string_view marks = U"\"'“”„‟‘’‚‛«»‹›「」『』";
    return marks.find(character) != marks.npos;
}

void QuoteMarks::noteStyle(uint8_t markStyle, int depth) {
    // The innermost tag comes first and decides; the tags around it only add to the counts.
    if (before > 0 || after > 0) return;
    style = static_cast<uint8_t>(markStyle * 2 + depth % 2);
}

std::u32string_view QuoteMarks::getMark(int tag, bool isEnd) const {
    const Language& language = languages[style / 2];
    // Tag 0 is the innermost. Style 3 means row 1 at an odd depth: tag 0 gets the inner marks, tag
    // 1 the outer ones.
    if (style % 2 != tag % 2) return isEnd ? language.innerClose : language.innerOpen;
    return isEnd ? language.close : language.open;
}

std::u32string QuoteMarks::getBefore() const {
    std::u32string marks;
    // The outermost mark is written first, and in getAfter last.
    for (int tag = before - 1; tag >= 0; --tag)
        marks += getMark(tag, false);
    return marks;
}

std::u32string QuoteMarks::getAfter() const {
    std::u32string marks;
    for (int tag = 0; tag < after; ++tag)
        marks += getMark(tag, true);
    return marks;
}

}
