/*
 * Small text helpers that work byte by byte. Trimming and splitting return views into the caller's
 * text, which must outlive them, while functions that change characters build a new string.
 * Comparisons without regard to case go through sameLetter, which folds A to Z alone, so the bytes
 * of longer UTF-8 characters have to match exactly. formatString holds a PlainLocale for the
 * length of its call.
 */
#include "engine/text/Strings.h"

#include <algorithm>
#include <charconv>
#include <clocale>
#include <cstdarg>
#include <cstdio>
#include <locale.h>

namespace engine {

namespace {

constexpr std::string_view whiteSpace = " \t\n\v\f\r";

char lowerCased(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c; }

bool sameLetter(char a, char b) { return lowerCased(a) == lowerCased(b); }

std::string_view trimmed(std::string_view text, std::string_view unwanted) {
    const std::size_t first = text.find_first_not_of(unwanted);
    // Text of unwanted characters alone has no first place to keep, and substr would throw on
    // npos.
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(unwanted) + 1 - first);
}

std::string_view withoutEnd(std::string_view text, std::string_view unwanted) {
    // When nothing is to be kept, npos + 1 wraps round to 0 and the result is empty.
    return text.substr(0, text.find_last_not_of(unwanted) + 1);
}

/// The next number of a version, taken off its front; -1 at the end.
int takeVersionPart(std::string_view& version) {
    const std::size_t first = version.find_first_not_of(". ");
    if (first == std::string_view::npos) return -1;
    version.remove_prefix(first);

    int number = 0;
    // Reading stops at the first character that is no digit, and `number` stays 0 when there is
    // none or the value overflows: "3beta" counts as 3, "beta" as 0.
    std::from_chars(version.data(), version.data() + version.size(), number);
    version.remove_prefix(std::min(version.find_first_of(". "), version.size()));
    // A part such as "-3" is read with its sign. It becomes 0, because -1 is kept for the end of
    // the version.
    return std::max(number, 0);
}

/// Switches this thread to the "C" locale while it lives.
class PlainLocale {
public:
    PlainLocale() : previous(uselocale(plain())) {}
    ~PlainLocale() { uselocale(previous); }

private:
    static locale_t plain() {
        // Made on first use and then kept, since other threads may be using it at the same time.
        static const locale_t locale = newlocale(LC_ALL_MASK, "C", nullptr);
        return locale;
    }

    locale_t previous;
};

}

std::string_view trimWhiteSpace(std::string_view text) { return trimmed(text, whiteSpace); }

// The one-character view points at the parameter, which lives until the call returns; the result
// points into `text` only.
std::string_view trimChar(std::string_view text, char character) { return trimmed(text, {&character, 1}); }

std::string_view stripLineBreaks(std::string_view text) { return trimmed(withoutEnd(text, "\r\n"), " "); }

std::string removeWhiteSpace(std::string_view text) {
    std::string result(text);
    std::erase_if(result, [](char c) { return whiteSpace.find(c) != std::string_view::npos; });
    return result;
}

std::string toLowerCase(std::string_view text) {
    std::string result(text);
    std::transform(result.begin(), result.end(), result.begin(), lowerCased);
    return result;
}

bool equalsIgnoreCase(std::string_view a, std::string_view b) {
    // With both ends given, texts of different length are unequal and neither is read past its
    // end.
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), sameLetter);
}

bool startsWithIgnoreCase(std::string_view text, std::string_view beginning) {
    return equalsIgnoreCase(text.substr(0, beginning.size()), beginning);
}

bool containsIgnoreCase(std::string_view text, std::string_view part) {
    // An empty part needs its own test: in an empty text, search would return the end, which means
    // "not found".
    return part.empty() ||
           std::search(text.begin(), text.end(), part.begin(), part.end(), sameLetter) != text.end();
}

std::vector<std::string_view> splitString(std::string_view text, std::string_view delimiter) {
    std::vector<std::string_view> pieces;
    while (!text.empty()) {
        const std::size_t end = std::min(text.find(delimiter), text.size());
        if (end > 0) pieces.push_back(text.substr(0, end));
        // The last piece has no delimiter behind it, so the step is held to what is left.
        text.remove_prefix(std::min(end + delimiter.size(), text.size()));
    }
    return pieces;
}

std::string replaceAll(std::string_view text, std::string_view from, std::string_view to) {
    std::string result;
    for (;;) {
        const std::size_t found = text.find(from);
        result += text.substr(0, found);
        if (found == std::string_view::npos) return result;
        result += to;
        // Goes on behind the match in the source, so what `to` brought in is not searched again:
        // "a" to "aa" comes to an end.
        text.remove_prefix(found + from.size());
    }
}

int compareVersions(std::string_view a, std::string_view b) {
    for (;;) {
        const int partOfA = takeVersionPart(a);
        const int partOfB = takeVersionPart(b);
        // A version that has ended gives -1, less than any real part, so "1.3.0" is greater than
        // "1.3".
        if (partOfA != partOfB) return partOfA > partOfB ? 1 : -1;
        if (partOfA < 0) return 0;
    }
}

std::string escapeXmlEntities(std::string_view text) {
    std::string result;
    result.reserve(text.size());
    for (char c : text) {
        switch (c) {
        case '&':
            result += "&amp;";
            break;
        case '<':
            result += "&lt;";
            break;
        case '>':
            result += "&gt;";
            break;
        default:
            result += c;
        }
    }
    return result;
}

std::string formatString(const char* format, ...) {
    const PlainLocale locale;
    va_list arguments;
    va_start(arguments, format);
    // The first vsnprintf only measures and uses up `arguments`; the second needs a list of its
    // own.
    va_list again;
    va_copy(again, arguments);
    const int length = std::vsnprintf(nullptr, 0, format, arguments);
    va_end(arguments);

    // A format that fails gives a negative length and so an empty string.
    std::string result(std::max(length, 0), '\0');
    std::vsnprintf(result.data(), result.size() + 1, format, again);
    va_end(again);
    return result;
}

}
