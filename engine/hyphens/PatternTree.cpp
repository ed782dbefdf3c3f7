/*
 * Builds a tree of letters from a sorted list of patterns and walks it from each position of a
 * word to lay the patterns found there onto it. The places hold pointers into the stored patterns,
 * so that list must not change once the tree has grown. A lookup only reads the tree and keeps its
 * own state in locals.
 */
#include "engine/hyphens/PatternTree.h"

#include <algorithm>

namespace engine {

namespace {

/// The usual file is in order but for its last part.
void sortPatterns(std::vector<HyphenPattern>& patterns) {
    // Sorting and merging both keep equal patterns in their given order, so of two with the same
    // letters the later one is what grow leaves in the place.
    const auto rest = std::is_sorted_until(patterns.begin(), patterns.end());
    std::stable_sort(rest, patterns.end());
    std::inplace_merge(patterns.begin(), rest, patterns.end());
}

}

PatternTree::PatternTree(std::vector<HyphenPattern> unsorted, Counting counting)
    : counting(counting), patterns(std::move(unsorted)) {
    sortPatterns(patterns);
    places.emplace_back();
    grow(0, 0, patterns.data(), patterns.data() + patterns.size());
}

/// All of these begin with the letters up to the place.
void PatternTree::grow(std::size_t place, std::size_t depth, const HyphenPattern* first,
                       const HyphenPattern* last) {
    while (first != last && first->letters.size() == depth)
        places[place].pattern = first++; // the last of its letters holds
    // All children are appended before the first of them grows its own, which keeps siblings side
    // by side: "ab", "ac" and "b" put a and b at 1 and 2, then b and c at 3 and 4. Places go by
    // index because push_back may move the list.
    const auto firstBehind = static_cast<std::uint32_t>(places.size());
    const auto endOfLetter = [&](const HyphenPattern* from) {
        return std::find_if(from, last, [&](const HyphenPattern& other) {
            return other.letters[depth] != from->letters[depth];
        });
    };
    for (const HyphenPattern* next = first; next != last; next = endOfLetter(next))
        places.push_back({next->letters[depth]});
    places[place].first = firstBehind;
    places[place].count = static_cast<std::uint16_t>(places.size() - firstBehind);
    for (std::size_t child = firstBehind; first != last; ++child) {
        const HyphenPattern* end = endOfLetter(first);
        grow(child, depth + 1, first, end);
        first = end;
    }
}

const PatternTree::Place* PatternTree::behind(const Place& place, char letter) const {
    const Place* const first = places.data() + place.first;
    const Place* const end = first + place.count;
    const Place* const found = std::ranges::find(first, end, letter, &Place::letter);
    return found == end ? nullptr : found;
}

std::string PatternTree::valuesOf(std::string_view word) const {
    std::string values(word.size() + 1, 0);
    std::vector<bool> isTaken(counting == Counting::Longest ? word.size() : 0);
    for (std::size_t start = 0; start < word.size(); ++start) {
        const Place* place = places.data();
        for (std::size_t i = start; i < word.size(); ++i) {
            place = behind(*place, word[i]);
            if (!place) break;
            const bool counts = counting == Counting::All || !isTaken[i];
            if (place->pattern && counts) place->pattern->applyTo(values.data() + start);
            // A letter is taken even where no pattern ends: with the patterns "abc" and "b", the
            // walk from the a of "abd" takes the second letter, so "b" doesn't count.
            if (counting == Counting::Longest) isTaken[i] = true;
        }
    }
    return values;
}

}
