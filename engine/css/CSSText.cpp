// Values as text: list markers, and CSS for the pages that show a part of a book by themselves.
#include "engine/css/CSSStyle.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

#include <array>

namespace engine {

namespace {

constexpr char16_t blackDisc = u'●', whiteDisc = u'○', square = u'■';
constexpr char16_t greekFromLatin = u'α' - u'a';

// Each byte becomes one UTF-16 unit, which holds for ASCII only. raisedBy then moves every unit by
// the same distance, so with greekFromLatin a "b" becomes β.
std::u16string widened(const std::string& text, char16_t raisedBy = 0) {
    std::u16string wide(text.begin(), text.end());
    for (char16_t& unit : wide)
        unit = char16_t(unit + raisedBy);
    return wide;
}

// Numbers from 10 to 999 are spelled out, others go digit by digit: 1000 gives 一零零零. The number
// must not be negative, as a minus sign would index outside the digits.
std::u16string chineseNumber(int number) {
    constexpr std::u16string_view digits = u"零一二三四五六七八九";
    constexpr char16_t ten = u'十', hundred = u'百';
    std::u16string text;
    if (number < 10 || number > 999) {
        for (char digit : intToString(number))
            text += digits[size_t(digit - '0')];
        return text;
    }
    const int hundreds = number / 100, tens = number / 10 % 10, units = number % 10;
    if (hundreds) text = {digits[size_t(hundreds)], hundred};
    if (tens) {
        // The one before ten is left out unless hundreds precede it: 15 is 十五, but 115 is 一百一十五.
        if (tens != 1 || hundreds) text += digits[size_t(tens)];
        text += ten;
    } else if (units) {
        // No tens means there are hundreds here, and zero fills the gap: 105 is 一百零五, while 100
        // stays 一百.
        text += digits[0];
    }
    if (units) text += digits[size_t(units)];
    return text;
}

std::u16string kanaNumber(int index, bool isIroha, bool isHiragana) {
    constexpr std::u16string_view syllables =
        u"アイウエオカキクケコサシスセソタチツテトナニヌネノハヒフヘホマミムメモヤユヨラリルレロワヰヱヲン";
    constexpr std::u16string_view iroha =
        u"イロハニホヘトチリヌルヲワカヨタレソツネナラムウヰノオクヤマケフコエテアサキユメミシヱヒモセス";
    // Both kana blocks have the same order in Unicode, so one distance serves for every letter.
    constexpr char16_t toHiragana = u'ア' - u'あ';
    const std::u16string_view letters = isIroha ? iroha : syllables;
    std::u16string text;
    // Counts as spreadsheet columns do, without a zero. Of the 48 syllables, index 47 is the last
    // single one; index 48 makes rest 49, which gives ア, and then (49 - 1) / 48 = 1 puts another ア
    // in front.
    for (size_t rest = size_t(index) + 1; rest > 0; rest = (rest - 1) / letters.size()) {
        const char16_t letter = letters[(rest - 1) % letters.size()];
        text.insert(text.begin(), char16_t(letter - (isHiragana ? toHiragana : 0)));
    }
    return text;
}

std::u16string bullet(int32_t type, int32_t depth) {
    // Depth outranks the declared type, which counts only at the outermost level.
    if (depth >= 2) return {square};
    if (depth == 1) return {blackDisc};
    switch (type) {
    case ListStyleType::Disc:
        return {blackDisc};
    case ListStyleType::Circle:
        return {whiteDisc};
    case ListStyleType::Square:
        return {square};
    default:
        return {};
    }
}

std::string keywordToCSS(int32_t keyword) {
    // In the order of CSSBackgroundPosition::Keyword, which starts at 1; other codes give empty
    // text.
    constexpr std::string_view words[] = {"", "center", "left", "right", "top", "bottom"};
    return std::string(keyword > 0 && keyword < int32_t(std::size(words)) ? words[keyword] : "");
}

}

std::u16string formatListMarker(int32_t type, int32_t depth, int32_t index) {
    constexpr int largestRoman = 3999;
    const int number = index + 1;
    const bool isRoman = type == ListStyleType::LowerRoman || type == ListStyleType::UpperRoman;
    // Relies on the order of ListStyleType, where the numbering types come after Square. Index -1
    // is written "0" and a Roman 4000 in digits, which also keeps chineseNumber and kanaNumber
    // within their range.
    const bool needsDigits =
        (type > ListStyleType::Square && number < 1) || (isRoman && number > largestRoman);
    switch (needsDigits ? ListStyleType::Decimal : type) {
    case ListStyleType::Unset:
        return {blackDisc};
    case ListStyleType::Disc:
    case ListStyleType::Circle:
    case ListStyleType::Square:
        return bullet(type, depth);
    case ListStyleType::Decimal:
        return widened(intToString(number));
    case ListStyleType::DecimalLeadingZero:
        return widened((number < 10 ? "0" : "") + intToString(number));
    case ListStyleType::LowerRoman:
        return widened(toRomanNumeral(number, false));
    case ListStyleType::UpperRoman:
        return widened(toRomanNumeral(number, true));
    case ListStyleType::UpperAlpha:
    case ListStyleType::UpperLatin:
        return widened(toAlphabeticNumeral(index, 'A'));
    case ListStyleType::LowerGreek:
        return widened(toAlphabeticNumeral(index, 'a'), greekFromLatin);
    case ListStyleType::CjkIdeographic:
        return chineseNumber(number);
    case ListStyleType::LowerAlpha:
    case ListStyleType::LowerLatin:
    case ListStyleType::Hebrew:
    case ListStyleType::Armenian:
    case ListStyleType::Georgian:
        return widened(toAlphabeticNumeral(index, 'a'));
    case ListStyleType::Hiragana:
    case ListStyleType::HiraganaIroha:
        return kanaNumber(index, type == ListStyleType::HiraganaIroha, true);
    case ListStyleType::Katakana:
    case ListStyleType::KatakanaIroha:
        return kanaNumber(index, type == ListStyleType::KatakanaIroha, false);
    default:
        return {};
    }
}

std::string lengthToCSS(CSSLength length) {
    // Auto has no entry in the table below and would come out as a bare number.
    if (length.unit == CSSLength::Auto) return "auto";
    constexpr const char* units[] = {"em", "px", "pt", "%"};
    // The table follows the first four values of CSSLength::Unit; later units get no suffix.
    const bool known = length.unit >= 0 && length.unit < int32_t(std::size(units));
    return formatString("%.1f%s", double(length.value), known ? units[length.unit] : "");
}

std::string backgroundSizeToCSS(const CSSBackgroundSize& size) {
    switch (size.type) {
    case CSSBackgroundSize::Cover:
        return "cover";
    case CSSBackgroundSize::Contain:
        return "contain";
    case CSSBackgroundSize::Lengths:
        return lengthToCSS(size.width) + ' ' + lengthToCSS(size.height);
    default:
        return {};
    }
}

std::string backgroundPositionToCSS(const CSSBackgroundPosition& position) {
    if (position.type == CSSBackgroundPosition::Lengths)
        return lengthToCSS(position.x) + ' ' + lengthToCSS(position.y);
    // None comes here too: with both keywords at their default it gives "center center ", trailing
    // space included.
    return keywordToCSS(position.xKeyword) + ' ' + keywordToCSS(position.yKeyword) + ' ';
}

}
