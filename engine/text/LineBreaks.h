#pragma once

#include <vector>

namespace engine {

/// Finds for each character whether a line may end behind it, by the Chinese rules: not 0 where it may.
void findLineBreaks(const std::vector<char32_t>& characters, std::vector<char>& breaks);

}
