#pragma once

#include "engine/hyphens/HyphenPattern.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A language's patterns as a tree in one flat list: what may follow some letters lies side by side.
class PatternTree {
public:
    /// Whether every pattern in a word counts or, of those that end at the same letter, only the one that
    /// begins first: not even that when a longer one has begun before it and may still go on.
    enum class Counting { All, Longest };

    explicit PatternTree(std::vector<HyphenPattern> patterns, Counting counting = Counting::All);
    PatternTree(const PatternTree&) = delete;
    PatternTree& operator=(const PatternTree&) = delete;

    /// Lays the patterns that occur in the word onto it: a value for each place between its bytes, from
    /// that before the first on. The word is in lower case, with "." at both ends.
    std::string valuesOf(std::string_view word) const;

private:
    struct Place {
        char letter = 0;
        std::uint16_t count = 0; // of the places behind it
        std::uint32_t first = 0;
        const HyphenPattern* pattern = nullptr; // that ends here
    };

    const Place* behind(const Place& place, char letter) const;
    void grow(std::size_t place, std::size_t depth, const HyphenPattern* first, const HyphenPattern* last);

    Counting counting;
    std::vector<HyphenPattern> patterns;
    std::vector<Place> places; // the first is the root
};

}
