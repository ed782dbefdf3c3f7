#pragma once

#include "engine/text/Strings.h"

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdint>
#include <string_view>

/// How tags are written.
namespace engine {

/// Up to a blank or the end of the tag.
std::string_view nameAt(std::string_view text);

/// Names in lower case. Most names are told from all of them by their length and first letter.
template <std::size_t count>
class NameSet {
public:
    constexpr explicit NameSet(const std::string_view (&list)[count]) : names(std::to_array(list)) {
        for (const std::string_view name : names)
            firstLetters[slotFor(name)] |= letterBit(name);
    }

    /// In any case.
    bool contains(std::string_view name) const {
        if (name.empty() || !(firstLetters[slotFor(name)] & letterBit(name))) return false;
        return std::ranges::any_of(names, [&](auto known) { return equalsIgnoreCase(name, known); });
    }

private:
    static constexpr std::size_t slotFor(std::string_view name) { return name.size() % 16; }
    static constexpr std::uint32_t letterBit(std::string_view name) { return 1u << (name.front() & 31); }

    std::array<std::string_view, count> names;
    std::array<std::uint32_t, 16> firstLetters{}; // by the names' lengths
};

/// In HTML a name is made of ASCII letters, digits and few other characters. Anything else in angle brackets
/// is text, such as "<注>" or an e-mail address.
bool isHtmlName(std::string_view name);

/// Where the tag that begins the text ends, behind its ">"; one in quotes does not count.
std::size_t findTagEnd(std::string_view text);

/// Where the page's body begins; not one that a script would write, or that a comment tells of.
std::size_t findBodyTag(std::string_view page);

/// HTML's elements without an end.
bool isVoidElement(std::string_view name);

/// Whether what stands in the element is no text of the page: a script or a style sheet.
bool isScript(std::string_view name);

}
