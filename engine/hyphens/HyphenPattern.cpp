/*
 * Reads patterns into letters and strengths, and merges the strengths into a word's, where the
 * larger value wins.
 */
#include "engine/hyphens/HyphenPattern.h"

#include <algorithm>

namespace engine {

HyphenPattern HyphenPattern::parse(std::string_view text) {
    HyphenPattern pattern;
    pattern.values.push_back(0);
    for (const char c : text) {
        if (c >= '0' && c <= '9') {
            // "a1bc2d" gives the letters "abcd" and the values 0, 1, 0, 2, 0.
            pattern.values.back() = static_cast<char>(c - '0');
        } else {
            pattern.letters.push_back(c);
            pattern.values.push_back(0);
        }
    }
    return pattern;
}

void HyphenPattern::applyTo(char* wordValues) const {
    for (std::size_t i = 0; i < values.size(); ++i)
        wordValues[i] = std::max(wordValues[i], values[i]);
}

}
