/*
 * Counts the blanks at either end of a line.
 */
#include "engine/text/Blanks.h"

#include <algorithm>

namespace engine {

namespace {
constexpr std::u16string_view blanks = u"\t \u2000\u3000\uFEFF\uFFEF";
constexpr std::u16string_view blanksAndLineEnds = u"\t\n\r \u2000\u3000\uFEFF\uFFEF";
}

std::size_t countLeadingBlanks(std::u16string_view line) {
    // For a line of blanks only, npos is cut to its length.
    return std::min(line.find_first_not_of(blanks), line.size());
}

std::size_t countTrailingBlanks(std::u16string_view line) {
    // Here npos + 1 wraps to 0, so all of it counts.
    return line.size() - (line.find_last_not_of(blanksAndLineEnds) + 1);
}

}
