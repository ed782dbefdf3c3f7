#pragma once

#include "engine/text/Strings.h"

#include <array>
#include <bit>
#include <cstddef>
#include <string_view>

/// How tags are written.
namespace engine {

/// Up to a blank or the end of the tag.
std::string_view nameAt(std::string_view text);

/// Names in lower case.
template <std::size_t count>
class NameSet {
public:
    constexpr explicit NameSet(const std::string_view (&names)[count]) {
        for (const std::string_view name : names) {
            std::size_t slot = slotFor(name);
            while (!slots[slot].empty())
                slot = (slot + 1) % slotCount;
            slots[slot] = name;
        }
    }

    /// In any case.
    bool contains(std::string_view name) const {
        if (name.empty()) return false;
        for (std::size_t slot = slotFor(name); !slots[slot].empty(); slot = (slot + 1) % slotCount)
            if (name.size() == slots[slot].size() && equalsIgnoreCase(name, slots[slot])) return true;
        return false;
    }

private:
    static constexpr std::size_t slotCount = std::bit_ceil(count * 3);
    /// By its length and the letters at its ends, which are the same in capitals but for one bit.
    static constexpr std::size_t slotFor(std::string_view name) {
        return (name.size() * 5 + std::size_t(name.front() & 31) * 7 + std::size_t(name.back() & 31)) %
               slotCount;
    }

    std::array<std::string_view, slotCount> slots{};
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
