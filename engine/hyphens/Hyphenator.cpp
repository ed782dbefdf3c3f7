/*
 * Finds where words may be broken. loadPatterns puts the English patterns, the exceptions and the
 * list of other languages' files into one shared object behind an atomic pointer. Each call of
 * hyphenate holds its own reference to it, so unloadAll can't free the data under a running call.
 * For English an exception gives the whole answer; otherwise an odd value from the pattern tree
 * asks for a break and isBreakSound has the last word. Other languages also have no breaks until
 * loadPatterns has succeeded.
 */
#include "engine/hyphens/Hyphenator.h"

#include "engine/files/FileContent.h"
#include "engine/hyphens/LanguagePatterns.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <atomic>
#include <iterator>
#include <memory>
#include <unordered_map>

namespace engine {

namespace {

/// The folder of office programs' patterns.
constexpr char systemFolder[] = "/usr/share/hyphen";

// What one load yields, published and dropped as a whole, so that a reader can't meet the patterns
// without their exceptions.
struct LoadedPatterns {
    PatternTree tree;

    /// The breaks of whole words.
    std::unordered_map<std::string, std::vector<bool>> exceptions;

    PatternFolders others;
};

std::atomic<std::shared_ptr<const LoadedPatterns>> loaded;

bool isLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '\'' || c == '^'; }

/// The lines of a pattern file without its comments.
std::vector<std::string> readLines(const std::string& path) {
    const FileContent file = readFileContent(path);
    std::string_view text = file.bytes();
    // A UTF-8 byte order mark would otherwise stick to the first line.
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);

    std::vector<std::string> lines;
    lines.reserve(static_cast<size_t>(std::ranges::count(text, '\n')) + 1);
    while (!text.empty()) {
        // Without a final line feed, find returns npos and the minimum picks the last character,
        // so the rest of the text is taken as one line.
        const std::size_t end = std::min(text.find('\n'), text.size() - 1);
        const std::string_view content = trimWhiteSpace(text.substr(0, end + 1));
        text.remove_prefix(end + 1);
        if (!content.empty() && !content.starts_with(';')) lines.push_back(toLowerCase(content));
    }
    return lines;
}

// A hyphen marks the position before the next letter: "ta-ble" is stored as "table" with six
// flags, of which only number 2 is set. Of two lines for the same word the first stays.
std::unordered_map<std::string, std::vector<bool>> readExceptions(const std::string& path) {
    std::unordered_map<std::string, std::vector<bool>> exceptions;
    for (const std::string& line : readLines(path)) {
        std::string word;
        std::vector<bool> breaks(1);
        for (const char c : line) {
            if (c == '-') {
                breaks.back() = true;
            } else {
                word += c;
                breaks.push_back(false);
            }
        }
        exceptions.emplace(std::move(word), std::move(breaks));
    }
    return exceptions;
}

/// Two letters stay together on either side of a break; a word's own hyphen may be followed by one.
bool isBreakSound(std::string_view word, std::size_t position, bool isWanted) {
    const auto isPart = [&](std::size_t i) { return isLetter(word[i]) || word[i] == '-'; };
    // This also keeps the indexes below within the word.
    if (position < 2 || position + 2 > word.size()) return false;
    // Behind a hyphen the patterns aren't asked: "well-known" may be broken at position 5, as two
    // letters stand before the hyphen and two follow.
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
    // Once something is loaded, a further call succeeds without reading, even for another folder.
    if (isLoaded()) return true;

    const std::vector<std::string> lines = readLines(folder + "/en.pattern");
    // Nothing is stored on failure, so a later call can try again. An empty list of exceptions is
    // no failure.
    if (lines.empty()) return false;
    std::vector<HyphenPattern> patterns;
    patterns.reserve(lines.size());
    std::ranges::transform(lines, std::back_inserter(patterns), HyphenPattern::parse);
    // The given folder comes before the system's, and PatternFolders keeps the first file for a
    // name, so the program's own files win.
    loaded = std::shared_ptr<LoadedPatterns>(
        new LoadedPatterns{PatternTree(std::move(patterns)), readExceptions(folder + "/en.pattern.exception"),
                           PatternFolders({folder, systemFolder})});
    return true;
}

void Hyphenator::unloadAll() { loaded.store(nullptr); }

bool Hyphenator::isLoaded() { return loaded.load() != nullptr; }

std::vector<bool> Hyphenator::hyphenate(std::u32string_view characters) {
    std::vector<bool> breaks(characters.size() + 1);
    const std::shared_ptr<const LoadedPatterns> patterns = loaded;
    if (!patterns) return breaks;

    std::string word;
    for (const char32_t character : characters)
        word += character < 0x80 ? static_cast<char>(character) : '.'; // the patterns know no others
    std::string lowerCase = toLowerCase(word);
    const auto exception = patterns->exceptions.find(lowerCase);
    if (exception != patterns->exceptions.end()) return exception->second;

    std::replace_if(
        lowerCase.begin(), lowerCase.end(), [](char c) { return !isLetter(c); }, '.');
    // The dots mark the word's ends for patterns that are bound to them. The one in front shifts
    // the values by one, so values[i + 1] belongs before letter i.
    const std::string values = patterns->tree.valuesOf("." + lowerCase + ".");
    for (std::size_t i = 0; i <= word.size(); ++i)
        breaks[i] = isBreakSound(word, i, values[i + 1] % 2 != 0);
    return breaks;
}

std::vector<bool> Hyphenator::hyphenate(std::u32string_view word, std::string_view language) {
    // This reference must outlive the use of own, which points into the shared object.
    const std::shared_ptr<const LoadedPatterns> patterns = loaded;
    const LanguagePatterns* const own = patterns ? patterns->others.find(language) : nullptr;
    return own ? own->hyphenate(word) : std::vector<bool>(word.size() + 1);
}

bool Hyphenator::usesEnglish(std::string_view language) {
    constexpr std::string_view without[] = {"", "und", "en", "zh", "ja", "ko"};
    // Only the language part counts, so "en-GB" and "zh-Hans" are found too.
    return std::ranges::find(without, languageCode(language)) != std::end(without);
}

std::string_view Hyphenator::languageOfWord(char32_t letter, std::string_view ofText) {
    // The range is the Cyrillic block and its supplement. Such a word in a text marked "en" is
    // taken for Russian, but in one marked "bg" it stays Bulgarian.
    const bool isCyrillic = letter >= 0x400 && letter < 0x530;
    return isCyrillic && usesEnglish(ofText) ? "ru" : ofText;
}

}
