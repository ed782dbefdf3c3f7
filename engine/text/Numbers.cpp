/*
 * Turns numbers into text and back with std::to_chars and std::from_chars, which ignore the
 * locale, and writes list markers in Roman numerals or letters. The parsers answer bad input with
 * 0 or a fallback; they differ in whether they trim the text and whether they tolerate characters
 * behind the number.
 */
#include "engine/text/Numbers.h"

#include "engine/text/Strings.h"

#include <charconv>
#include <cmath>

namespace engine {

namespace {

template <typename Value, typename... Format>
std::string written(Value value, Format... format) {
    char digits[64];
    const auto result = std::to_chars(digits, digits + sizeof digits, value, format...);
    return {digits, result.ptr};
}

bool isDigit(char c) { return c >= '0' && c <= '9'; }

struct Numeral {
    int value;
    std::string_view upperCase;
    std::string_view lowerCase;
};

// Must stay in falling order, pairs included: 1994 takes M, CM, XC and IV in a single pass.
constexpr Numeral numerals[] = {
    {1000, "M", "m"}, {900, "CM", "cm"}, {500, "D", "d"},  {400, "CD", "cd"}, {100, "C", "c"},
    {90, "XC", "xc"}, {50, "L", "l"},    {40, "XL", "xl"}, {10, "X", "x"},    {9, "IX", "ix"},
    {5, "V", "v"},    {4, "IV", "iv"},   {1, "I", "i"},
};

}

std::string floatToString(float value) {
    return std::isfinite(value) ? written(value, std::chars_format::fixed, 6) : "0.000000";
}

std::string intToString(int value) { return written(value); }

void appendUnsigned(std::string& text, std::uint32_t value) { text += written(value); }

float stringToFloat(std::string_view text, float fallback) {
    if (text.empty()) return fallback;
    text = trimWhiteSpace(text);
    if (text.starts_with('+')) text.remove_prefix(1);

    // from_chars would also read "inf" and "nan", so a digit or a point has to come first.
    const std::size_t first = text.starts_with('-') ? 1 : 0;
    if (first >= text.size() || !(isDigit(text[first]) || text[first] == '.')) return 0;

    float value = 0;
    const auto result = std::from_chars(text.data(), text.data() + text.size(), value);
    return result.ec == std::errc{} ? value : 0;
}

int stringToInt(std::string_view text, int fallback) {
    int value = 0;
    const char* end = text.data() + text.size();
    const auto result = std::from_chars(text.data(), end, value);
    return result.ec == std::errc{} && result.ptr == end ? value : fallback;
}

int leadingInteger(std::string_view text) {
    text = trimWhiteSpace(text);
    if (text.starts_with('+')) text.remove_prefix(1);
    // from_chars leaves this 0 untouched when it finds no number, or one too large for an int.
    int number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

float parsePercent(std::string_view text) {
    text = stripLineBreaks(text);
    const std::size_t sign = text.find('%');
    // "12.5%" gives 0, since stringToInt refuses the point; text behind the sign is ignored.
    return sign == std::string_view::npos ? 0 : stringToInt(text.substr(0, sign)) / 100.0f;
}

std::string toRomanNumeral(int number, bool upperCase) {
    std::string text;
    for (const Numeral& numeral : numerals) {
        for (; number >= numeral.value; number -= numeral.value) {
            text += upperCase ? numeral.upperCase : numeral.lowerCase;
        }
    }
    return text;
}

std::string toAlphabeticNumeral(int index, char start) {
    std::string text;
    // No digit stands for zero, hence the - 1: index 26 starts as 27, gives "a", leaves 1 and
    // gives "a" again. 64 bits keep the largest int from overflowing.
    for (std::int64_t rest = std::int64_t{index} + 1; rest > 0; rest = (rest - 1) / 26) {
        text.insert(text.begin(), static_cast<char>(start + (rest - 1) % 26));
    }
    return text;
}

}
