#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Letters with a digit before, between and behind them: the higher, the stronger; an odd one asks for a
/// break there, an even one against it.
struct HyphenPattern {
    std::string letters;

    /// One more than letters; 0 where the text has no digit.
    std::string values;

    /// Reads a text such as "a1bc2d".
    static HyphenPattern parse(std::string_view text);

    /// Raises the values of a word, given from where the pattern's first letter lies.
    void applyTo(char* wordValues) const;

    bool operator<(const HyphenPattern& other) const { return letters < other.letters; }
};

}
