#pragma once

#include <string_view>
#include <vector>

namespace engine {

// Takes the next number off the text; false at a letter and at the end. "10-5" is two numbers.
bool takeSVGNumber(std::string_view& text, float& number);

std::vector<float> readSVGNumbers(std::string_view text);

}
