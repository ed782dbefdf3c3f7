#pragma once

#include <cstddef>
#include <string_view>

namespace engine {

/// How many blanks (also ideographic ones and byte-order marks) a line begins with.
std::size_t countLeadingBlanks(std::u16string_view line);

/// How many blanks and line ends a line ends with.
std::size_t countTrailingBlanks(std::u16string_view line);

}
