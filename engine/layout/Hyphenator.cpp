/*
 * Finds the places where an English word may be broken. Loading reads the two files into one
 * LoadedPatterns, sorts it and only then publishes it through an atomic pointer, so a thread that
 * asks sees a whole set or none. A word is first looked up among the exceptions; otherwise the
 * patterns are laid onto it, odd values mark the wanted breaks, and isBreakSound() has the last
 * word. Before loading, and after unloading, no break is allowed.
 */
#include "engine/layout/Hyphenator.h"

#include "engine/files/FileContent.h"
#include "engine/layout/HyphenPattern.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <memory>
#include <unordered_map>

namespace engine {

namespace {

struct LoadedPatterns {
    /// By their first letters, and in their order.
    std::array<std::vector<HyphenPattern>, 256> patterns;

    /// The breaks of whole words.
    std::unordered_map<std::string, std::vector<bool>> exceptions;
};

std::atomic<std::shared_ptr<const LoadedPatterns>> loaded;

bool isLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '\'' || c == '^'; }

/// The lines of a pattern file without its comments.
std::vector<std::string> readLines(const std::string& path) {
    const FileContent file = readFileContent(path);
    std::string_view text = file.bytes();
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);

    std::vector<std::string> lines;
    lines.reserve(static_cast<size_t>(std::ranges::count(text, '\n')) + 1);
    while (!text.empty()) {
        // Without a newline find() gives npos, so the last line ends at the last character; the
        // text isn't empty here, so size() - 1 can't wrap around.
        const std::size_t end = std::min(text.find('\n'), text.size() - 1);
        const std::string_view content = trimWhiteSpace(text.substr(0, end + 1));
        text.remove_prefix(end + 1);
        if (!content.empty() && !content.starts_with(';')) lines.push_back(toLowerCase(content));
    }
    return lines;
}

std::unordered_map<std::string, std::vector<bool>> readExceptions(const std::string& path) {
    std::unordered_map<std::string, std::vector<bool>> exceptions;
    for (const std::string& line : readLines(path)) {
        std::string word;
        // One flag more than there are letters, as hyphenate() promises: "ta-ble" becomes "table"
        // with six flags, of which only number 2 is set.
        std::vector<bool> breaks(1);
        for (const char c : line) {
            if (c == '-') {
                breaks.back() = true;
            } else {
                word += c;
                breaks.push_back(false);
            }
        }
        // Of a word that is listed twice, the first entry stays.
        exceptions.emplace(std::move(word), std::move(breaks));
    }
    return exceptions;
}

std::size_t slotOf(char letter) { return static_cast<unsigned char>(letter); }

/// The usual file is in order but for its last part.
void sortPatterns(std::vector<HyphenPattern>& patterns) {
    // Sorts only what follows the ordered beginning and merges the two. The order is needed, since
    // patternValues() searches by halves.
    const auto rest = std::is_sorted_until(patterns.begin(), patterns.end());
    std::stable_sort(rest, patterns.end());
    std::inplace_merge(patterns.begin(), rest, patterns.end());
}

/// Lays every pattern that occurs in the word onto it. The word is in lower case, with "." at both ends.
std::string patternValues(const LoadedPatterns& loaded, std::string_view word) {
    std::string values(word.size() + 1, 0);
    for (std::size_t start = 0; start < word.size(); ++start) {
        const std::vector<HyphenPattern>& patterns = loaded.patterns[slotOf(word[start])];
        // Those between the two begin with the letters so far.
        auto first = patterns.begin();
        // From first to last stand the patterns that share the i letters read so far. Each round
        // applies the one that is exactly that long, then narrows the range by the next letter,
        // until it is empty or the word ends.
        auto last = patterns.end();
        for (std::size_t i = 1; first != last; ++i) {
            if (first->letters.size() == i) first->applyTo(values.data() + start);
            if (start + i == word.size()) break;
            const auto letter = static_cast<unsigned char>(word[start + i]);
            const auto letterOf = [i](const HyphenPattern& pattern) {
                return i < pattern.letters.size() ? static_cast<unsigned char>(pattern.letters[i]) : -1;
            };
            // A pattern that has ended counts as -1, below every letter, so it drops out here
            // after its turn. This needs the shorter pattern sorted before the longer one, and
            // letters compared as unsigned bytes.
            first =
                std::partition_point(first, last, [&](auto& pattern) { return letterOf(pattern) < letter; });
            last =
                std::partition_point(first, last, [&](auto& pattern) { return letterOf(pattern) == letter; });
        }
    }
    return values;
}

/// Two letters stay together on either side of a break; a word's own hyphen may be followed by one.
bool isBreakSound(std::string_view word, std::size_t position, bool isWanted) {
    const auto isPart = [&](std::size_t i) { return isLetter(word[i]) || word[i] == '-'; };
    if (position < 2 || position + 2 > word.size()) return false;
    // In "well-known" position 5 follows the hyphen and is allowed whatever the patterns say, as
    // two letters or hyphens stand on either side of it.
    if (word[position - 1] == '-') {
        return position >= 3 && isPart(position - 3) && isPart(position - 2) && isPart(position) &&
               isPart(position + 1);
    }
    return isWanted && isLetter(word[position - 2]) && isLetter(word[position - 1]) &&
           isLetter(word[position]) && isLetter(word[position + 1]);
}

}

bool Hyphenator::loadPatterns(int language, const std::string& folder) {
    if (language != english) return false;
    // Once a set is loaded, another folder changes nothing until unloadAll().
    if (isLoaded()) return true;

    auto patterns = std::make_shared<LoadedPatterns>();
    const std::vector<std::string> lines = readLines(folder + "/en.pattern");
    if (lines.empty()) return false;
    for (const std::string& line : lines) {
        HyphenPattern pattern = HyphenPattern::parse(line);
        if (!pattern.letters.empty())
            patterns->patterns[slotOf(pattern.letters.front())].push_back(std::move(pattern));
    }
    std::ranges::for_each(patterns->patterns, sortPatterns);
    patterns->exceptions = readExceptions(folder + "/en.pattern.exception");
    loaded = std::move(patterns);
    return true;
}

void Hyphenator::unloadAll() { loaded.store(nullptr); }

bool Hyphenator::isLoaded() { return loaded.load() != nullptr; }

std::vector<bool> Hyphenator::hyphenate(std::string_view word) {
    std::vector<bool> breaks(word.size() + 1);
    // This copy of the pointer keeps the patterns alive until the end, even if another thread
    // unloads them meanwhile.
    const std::shared_ptr<const LoadedPatterns> patterns = loaded;
    if (!patterns) return breaks;

    std::string lowerCase = toLowerCase(word);
    const auto exception = patterns->exceptions.find(lowerCase);
    // Breaks from the list are taken as they are, without the check for two letters on either
    // side.
    if (exception != patterns->exceptions.end()) return exception->second;

    // A hyphen or digit becomes the mark of a word's end, so patterns for beginnings and ends also
    // match inside: "well-known" is looked up as ".well.known.".
    std::replace_if(
        lowerCase.begin(), lowerCase.end(), [](char c) { return !isLetter(c); }, '.');
    // The leading "." moves everything by one, hence values[i + 1] for position i.
    const std::string values = patternValues(*patterns, "." + lowerCase + ".");
    for (std::size_t i = 0; i <= word.size(); ++i)
        breaks[i] = isBreakSound(word, i, values[i + 1] % 2 != 0);
    return breaks;
}

}
