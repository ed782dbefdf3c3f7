#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

[[nodiscard]] std::string_view trimWhiteSpace(std::string_view text);
[[nodiscard]] std::string_view trimChar(std::string_view text, char character);

/// Without line ends behind, then without blanks (U+0020) behind and before.
[[nodiscard]] std::string_view stripLineBreaks(std::string_view text);
[[nodiscard]] std::string removeWhiteSpace(std::string_view text);

/// ASCII letters only, whatever the device's language.
[[nodiscard]] std::string toLowerCase(std::string_view text);
bool equalsIgnoreCase(std::string_view a, std::string_view b);
bool startsWithIgnoreCase(std::string_view text, std::string_view beginning);
bool containsIgnoreCase(std::string_view text, std::string_view part);

/// The pieces between delimiters, empty ones left out.
[[nodiscard]] std::vector<std::string_view> splitString(std::string_view text, std::string_view delimiter);
[[nodiscard]] std::string replaceAll(std::string_view text, std::string_view from, std::string_view to);

/// 1 when `a` is greater, -1 when `b` is, 0 when they are equal: "1.10" > "1.9", "1.3.1" > "1.3".
int compareVersions(std::string_view a, std::string_view b);

[[nodiscard]] std::string escapeXmlEntities(std::string_view text);

/// printf, with "." as the decimal point whatever the device's language.
[[nodiscard]] std::string formatString(const char* format, ...) __attribute__((format(printf, 1, 2)));

}
