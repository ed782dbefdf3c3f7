#include "engine/readers/ChapterHeading.h"

#include "engine/text/Blanks.h"

#include <algorithm>

namespace engine {

namespace {

constexpr size_t longestHeading = 30;
constexpr size_t headingReach = 10; // how far into the line a heading's mark may stand

bool isOneOf(std::u16string_view set, char16_t unit) { return set.find(unit) != set.npos; }
bool isDigit(char16_t unit) { return unit >= u'0' && unit <= u'9'; }
bool isNumeral(char16_t unit) { return isDigit(unit) || isOneOf(u"零一二三四五六七八九十百千万两", unit); }
bool isChapterWord(char16_t unit) { return isOneOf(u"卷回章节部集", unit); }
bool isSpace(char16_t unit) { return unit == u' ' || unit == u'\u3000'; }

// What follows the first numeral: "1. Intro", "12、", "3 Notes", "12章 …".
bool isNumberedTitle(std::u16string_view rest) {
    const auto after = std::find_if_not(rest.begin(), rest.end(), isNumeral);
    if (after == rest.end()) return false;
    if (isSpace(*after) || *after == u'.' || *after == u'、') return true;
    return isChapterWord(*after) && after + 1 != rest.end() && isSpace(after[1]);
}

// What follows 第: "一章", "3 节".
bool isNumberedChapter(std::u16string_view rest) {
    const auto word = std::find_if_not(rest.begin(), rest.end(),
                                       [](char16_t unit) { return isSpace(unit) || isNumeral(unit); });
    return word != rest.end() && isChapterWord(*word) && std::any_of(rest.begin(), word, isNumeral);
}

// What follows "Chapter": " 7: …", but not a number that ends the line.
bool isEnglishChapter(std::u16string_view rest) {
    bool numbered = false;
    for (char16_t unit : rest) {
        if (isDigit(unit))
            numbered = true;
        else if (numbered || !isSpace(unit))
            return numbered;
    }
    return false;
}

bool startsWithChapter(std::u16string_view text) {
    constexpr std::u16string_view word = u"chapter";
    return text.size() > word.size() && std::equal(word.begin(), word.end(), text.begin(),
                                                   [](char16_t a, char16_t b) { return a == (b | 0x20); });
}

}

bool isChapterHeading(std::u16string_view line) {
    const size_t leading = countLeadingBlanks(line);
    const size_t trailing = countTrailingBlanks(line.substr(leading));
    if (line.size() - leading - trailing > longestHeading) return false;

    bool afterText = false, afterBlank = false, afterQian = false;
    for (size_t i = 0; i < std::min(line.size(), headingReach); ++i) {
        const char16_t unit = line[i];
        const std::u16string_view rest = line.substr(i + 1);
        if (afterQian) {
            if (isSpace(unit)) continue;
            return unit == u'言';
        }
        if (unit == u'\t' || isSpace(unit)) {
            afterBlank = true;
        } else if (isNumeral(unit)) {
            return !afterText && isNumberedTitle(rest);
        } else if (unit == u'第') {
            if (i == 0 || afterBlank) return isNumberedChapter(rest);
            afterBlank = false;
        } else if (unit == u'前') {
            afterQian = true;
        } else if (unit == u'C' || unit == u'c') {
            if (!afterText && startsWithChapter(line.substr(i))) return isEnglishChapter(line.substr(i + 7));
        } else {
            afterText = true;
            afterBlank = false;
        }
    }
    return false;
}

}
