#pragma once

#include "engine/hyphens/PatternTree.h"

#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Where words of one language may be broken, by a file of the kind that office programs have.
class LanguagePatterns {
public:
    /// Null when the file holds no patterns.
    static std::unique_ptr<const LanguagePatterns> read(const std::string& path);

    /// One flag for each position from 0 to the word's length: whether a break is allowed before that letter.
    std::vector<bool> hyphenate(std::u32string_view word) const;

private:
    /// The fewest letters between a break and the ends of the word, or of a compound's parts.
    struct Distances {
        std::size_t fromStart = 2, fromEnd = 2, behindJoint = 2, beforeJoint = 2;
    };

    LanguagePatterns(std::vector<HyphenPattern> joints, std::vector<HyphenPattern> patterns,
                     PatternTree::Counting counting, Distances distances)
        : joints(std::move(joints), counting),
          patterns(std::move(patterns), counting),
          distances(distances) {}

    PatternTree joints;   // part a compound
    PatternTree patterns; // part each of its parts, or a simple word
    Distances distances;
};

/// "pt" for "pt-BR", "por" and "PT_br".
std::string languageCode(std::string_view tag);

/// The languages for which there are files such as "hyph_pt_BR.dic". Each is read when it is first asked for.
class PatternFolders {
public:
    explicit PatternFolders(const std::vector<std::string>& folders);

    /// By a tag such as "pt-BR"; null for a language without patterns.
    const LanguagePatterns* find(std::string_view tag) const;

private:
    struct Language {
        std::string path;
        std::once_flag isRead;
        std::unique_ptr<const LanguagePatterns> patterns;
    };

    void add(const std::string& name, const std::string& path);

    mutable std::map<std::string, Language, std::less<>> languages; // "pt" and "pt_br"
};

}
