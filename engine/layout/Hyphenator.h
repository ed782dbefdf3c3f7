#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Tells where an English word may be broken at a line's end, by Liang's patterns and a list of exceptions.
/// The patterns are shared by the whole process; any thread may ask.
class Hyphenator {
public:
    /// The number of the only language with patterns.
    static constexpr int english = 2;

    /// Reads "en.pattern" and "en.pattern.exception" from the folder, once for each language.
    static bool loadPatterns(int language, const std::string& folder);
    static void unloadAll();
    static bool isLoaded();

    /// One flag for each position from 0 to the word's length: whether a break is allowed before that letter.
    static std::vector<bool> hyphenate(std::string_view word);
};

}
