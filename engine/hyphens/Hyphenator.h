#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Tells where a word may be broken at a line's end, by Liang's patterns and, for English, a list of
/// exceptions. The patterns are shared by the whole process; any thread may ask.
class Hyphenator {
public:
    /// The number of the language that the program has patterns for. Those of others are the system's.
    static constexpr int english = 2;

    /// Reads "en.pattern" and "en.pattern.exception" from the folder, once for each language.
    static bool loadPatterns(int language, const std::string& folder);
    static void unloadAll();
    static bool isLoaded();

    /// One flag for each position from 0 to the word's length: whether a break is allowed before that letter.
    static std::vector<bool> hyphenate(std::u32string_view word);
    /// The same for a word of another language, as tags name it: "fr-CA". One without patterns has no breaks.
    static std::vector<bool> hyphenate(std::u32string_view word, std::string_view language);
    /// Whether words in Latin letters are taken for English there: also in a text that doesn't say its
    /// language, and among Chinese, Japanese or Korean.
    static bool usesEnglish(std::string_view language);
    /// The language of a word with that letter, in a text that says it is in the given one: some call Russian
    /// texts English, or nothing.
    static std::string_view languageOfWord(char32_t letter, std::string_view ofText);
};

}
