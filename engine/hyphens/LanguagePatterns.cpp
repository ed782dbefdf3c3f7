/*
 * Reads hyphenation dictionaries and applies them to words. PatternFolders lists the files by
 * language when it is made, but reads one only when find first asks for it. LanguagePatterns::read
 * sorts a file's patterns into two levels: the first parts compounds, the second breaks the parts.
 * hyphenate runs them in that order and then drops breaks that don't lie between two letters.
 * Listing and lookup both pass through languageCode, so that different names of a language lead to
 * the same entry.
 */
#include "engine/hyphens/LanguagePatterns.h"

#include "engine/files/FileContent.h"
#include "engine/files/ZLDir.h"
#include "engine/text/CodeConverter.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"

#include <algorithm>
#include <utility>

#include <unicode/uchar.h>
#include <unicode/uloc.h>

namespace engine {

namespace {

/// What follows a "/" says that the word is spelt otherwise when it is broken there. So it isn't.
HyphenPattern parsePattern(std::string_view line) {
    const std::size_t slash = line.find('/');
    HyphenPattern pattern = HyphenPattern::parse(line.substr(0, slash));
    // Raising an odd value by one turns the wish for a break into a ban that outweighs it: 1
    // becomes 2, and 3 becomes 4.
    for (char& value : pattern.values)
        if (slash != line.npos && value % 2 != 0) ++value;
    return pattern;
}

/// The places where the patterns ask for a break in a word of small letters, with at least so many of them
/// before and behind it.
std::vector<bool> findBreaks(const PatternTree& patterns, std::u32string_view word, std::size_t before,
                             std::size_t behind) {
    std::string dotted = ".";
    std::vector<std::size_t> places; // of its letters
    for (const char32_t letter : word) {
        // The tree works on UTF-8 bytes, so each letter's byte offset is kept: in ".éa" the
        // letters lie at 1 and 3, as "é" takes two bytes.
        places.push_back(dotted.size());
        appendUtf8(letter, dotted);
    }
    const std::string values = patterns.valuesOf(dotted + '.');
    std::vector<bool> breaks(word.size() + 1);
    // Six letters with 2 before and 3 behind leave positions 2 and 3. A word too short for both
    // gets no breaks. behind must be at least 1, since places has no entry for the word's end.
    for (std::size_t i = before; i + behind <= word.size(); ++i)
        breaks[i] = values[places[i]] % 2 != 0;
    return breaks;
}

bool isLetter(char32_t character) { return u_isalpha(static_cast<UChar32>(character)); }

}

std::unique_ptr<const LanguagePatterns> LanguagePatterns::read(const std::string& path) {
    const FileContent file = readFileContent(path);
    const std::string_view bytes = file.bytes();
    const std::size_t firstLine = std::min(bytes.find('\n'), bytes.size());
    // The first line names the encoding of the file, and the rest is converted from it, so that
    // patterns and words meet as UTF-8.
    const std::string encoding(trimWhiteSpace(bytes.substr(0, firstLine)));
    const std::string text = convertEncoding(encoding.c_str(), "UTF-8", bytes.substr(firstLine));

    std::vector<HyphenPattern> joints, patterns;
    Distances distances;
    for (const std::string_view part : splitString(text, "\n")) {
        const std::string_view line = trimWhiteSpace(part);
        if (line.empty() || line[0] == '%' || line[0] == '#') continue;
        // A file can raise these limits but not lower them below their defaults.
        const auto fewest = [&](std::string_view name, std::size_t& count) {
            if (line.starts_with(name))
                count = std::max(count, static_cast<std::size_t>(stringToInt(line.substr(name.size()))));
        };
        fewest("LEFTHYPHENMIN ", distances.fromStart);
        fewest("RIGHTHYPHENMIN ", distances.fromEnd);
        fewest("COMPOUNDLEFTHYPHENMIN ", distances.behindJoint);
        fewest("COMPOUNDRIGHTHYPHENMIN ", distances.beforeJoint);
        if (line == "NEXTLEVEL") joints = std::exchange(patterns, {}); // those so far part compounds
        // Lines that begin with a capital are settings, also those not handled here, and must not
        // become patterns. The test comes last so that the known ones are read first.
        if (line[0] >= 'A' && line[0] <= 'Z') continue;
        patterns.push_back(parsePattern(line));
    }
    // Patterns for compounds alone aren't enough: a file with nothing behind NEXTLEVEL counts as
    // having none.
    if (patterns.empty()) return nullptr;
    // Lists of compounds hold whole words without a digit to keep shorter patterns out of them.
    const auto counting = joints.empty() ? PatternTree::Counting::All : PatternTree::Counting::Longest;
    return std::unique_ptr<const LanguagePatterns>(
        new LanguagePatterns(std::move(joints), std::move(patterns), counting, distances));
}

std::vector<bool> LanguagePatterns::hyphenate(std::u32string_view word) const {
    std::u32string letters(word);
    // Small letters are made one by one, which keeps the length, so the positions hold for the
    // given word.
    for (char32_t& letter : letters)
        letter = static_cast<char32_t>(u_tolower(static_cast<UChar32>(letter)));

    std::vector<bool> breaks = findBreaks(joints, letters, distances.fromStart, distances.fromEnd);
    // Each joint ends a part, and so does the word's end. Nine letters with a joint at 4 give the
    // parts 0 to 4 and 4 to 9; the sides at the joint use the compound distances, the outer ones
    // the word's. Without a joint the whole word is one part.
    for (std::size_t start = 0, end = 1; end <= letters.size(); ++end) {
        const bool isLast = end == letters.size();
        if (!isLast && !breaks[end]) continue;
        const std::vector<bool> ofPart = findBreaks(patterns, letters.substr(start, end - start),
                                                    start == 0 ? distances.fromStart : distances.behindJoint,
                                                    isLast ? distances.fromEnd : distances.beforeJoint);
        // The part's first and last flags are left out, since they would overwrite the joints
        // themselves.
        std::copy(ofPart.begin() + 1, ofPart.end() - 1,
                  breaks.begin() + static_cast<std::ptrdiff_t>(start) + 1);
        start = end;
    }
    for (std::size_t i = 1; i < letters.size(); ++i)
        breaks[i] = breaks[i] && isLetter(letters[i - 1]) && isLetter(letters[i]);
    return breaks;
}

std::string languageCode(std::string_view tag) {
    std::string code = toLowerCase(tag.substr(0, tag.find_first_of("-_")));
    // Libraries have names of their own for some.
    constexpr std::pair<std::string_view, const char*> others[] = {
        {"fre", "fr"}, {"ger", "de"}, {"dut", "nl"}, {"no", "nb"}, {"nor", "nb"}};
    for (const auto& [name, usual] : others)
        if (code == name) return usual;
    // ICU shortens three-letter codes that have a two-letter form, such as "deu" to "de".
    if (code.size() != 3) return code;
    char usual[ULOC_LANG_CAPACITY] = {};
    UErrorCode error = U_ZERO_ERROR;
    uloc_getLanguage(code.c_str(), usual, sizeof usual, &error);
    return U_SUCCESS(error) ? usual : code;
}

PatternFolders::PatternFolders(const std::vector<std::string>& folders) {
    constexpr std::string_view beginning = "hyph_", ending = ".dic";
    for (const std::string& folder : folders) {
        std::vector<std::string> names = ZLUnixFSDir(folder).listFiles(true);
        // Sorting makes the choice below independent of the folder's order. "hyph_de.dic" comes
        // before "hyph_de_AT.dic", so the plain file gets the name "de" if there is one.
        std::ranges::sort(names);
        for (const std::string& name : names) {
            if (!name.starts_with(beginning) || !name.ends_with(ending)) continue;
            const std::string tag =
                toLowerCase(name.substr(beginning.size(), name.size() - beginning.size() - ending.size()));
            add(tag, folder + '/' + name);
            // A regional file also stands in for its language: "hyph_de_AT.dic" serves "de_at",
            // and "de" when no earlier file has taken it.
            add(languageCode(tag), folder + '/' + name);
        }
    }
}

/// The first one stays.
void PatternFolders::add(const std::string& name, const std::string& path) {
    // The entry is made in place, as its once flag can be neither copied nor moved.
    Language& language = languages[name];
    if (language.path.empty()) language.path = path;
}

const LanguagePatterns* PatternFolders::find(std::string_view tag) const {
    const std::string code = languageCode(tag);
    const std::size_t mark = tag.find_first_of("-_");
    auto language = languages.end();
    // "de-AT" is looked up as "de_at", the form in which the constructor stores it, and then as
    // "de".
    if (mark != tag.npos) language = languages.find(code + '_' + toLowerCase(tag.substr(mark + 1)));
    if (language == languages.end()) language = languages.find(code);
    if (language == languages.end()) return nullptr;
    Language& found = language->second;
    // Threads that ask at the same time wait for a single reading. A null result is kept as well,
    // so a file without patterns isn't read again. The pointer returned belongs to this object.
    std::call_once(found.isRead, [&] { found.patterns = LanguagePatterns::read(found.path); });
    return found.patterns.get();
}

}
