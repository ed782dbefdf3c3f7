#include "engine/text/ChineseForms.h"

#include "engine/base/Log.h"

#include <array>
#include <memory>
#include <unicode/translit.h>

namespace engine {

namespace {

constexpr char16_t firstIdeograph = 0x4E00;
constexpr char16_t lastIdeograph = 0x9FA5;
constexpr int ideographCount = lastIdeograph - firstIdeograph + 1;

/// The other form of each ideograph, or the ideograph itself.
using FormTable = std::array<char16_t, ideographCount>;

FormTable buildForms(const char* conversion) {
    FormTable table;
    // A line end after each ideograph keeps them from being converted as words.
    icu::UnicodeString text;
    for (int i = 0; i < ideographCount; ++i) {
        table[i] = static_cast<char16_t>(firstIdeograph + i);
        text.append(table[i]).append(u'\n');
    }

    UErrorCode error = U_ZERO_ERROR;
    const std::unique_ptr<icu::Transliterator> transliterator(
        icu::Transliterator::createInstance(conversion, UTRANS_FORWARD, error));
    if (U_FAILURE(error) || !transliterator) {
        logProblem(conversion, "this conversion of Chinese characters is missing");
        return table;
    }
    transliterator->transliterate(text);
    int start = 0;
    for (char16_t& form : table) {
        const int end = text.indexOf(u'\n', start);
        if (end == start + 1) form = text[start]; // newer libraries know rare forms of two units
        start = end + 1;
    }
    return table;
}

bool isIdeograph(char32_t character) { return character >= firstIdeograph && character <= lastIdeograph; }

}

// A table takes 30 ms to build: other characters don't need one.
char32_t convertCharToTraditional(char32_t character) {
    if (!isIdeograph(character)) return character;
    static const FormTable table = buildForms("Simplified-Traditional");
    return table[character - firstIdeograph];
}

char32_t convertCharToSimplified(char32_t character) {
    if (!isIdeograph(character)) return character;
    static const FormTable table = buildForms("Traditional-Simplified");
    return table[character - firstIdeograph];
}

void convertStringToSimplified(std::u16string& text) {
    for (char16_t& unit : text)
        unit = static_cast<char16_t>(convertCharToSimplified(unit));
}

}
