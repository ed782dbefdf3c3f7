#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// Numbers in books and in the engine's own texts never depend on the device's language.

/// Six decimals: "1.500000".
std::string floatToString(float value);
std::string intToString(int value);
void appendUnsigned(std::string& text, std::uint32_t value);

/// The number that the text begins with; 0 when it begins with none, `fallback` for an empty text.
float stringToFloat(std::string_view text, float fallback = 0);

/// Accepts an optional "-" and digits, nothing else; otherwise `fallback`.
int stringToInt(std::string_view text, int fallback = 0);

/// "100px" gives 100, a text that begins with no number 0.
int leadingInteger(std::string_view text);

/// "50%" gives 0.5; a text without a whole number of percent gives 0.
float parsePercent(std::string_view text);

/// Roman numerals for list markers; empty for 0 and below.
std::string toRomanNumeral(int number, bool upperCase);

/// 0 gives "a", 25 "z", 26 "aa" … with `start` as the first letter.
std::string toAlphabeticNumeral(int index, char start);

}
