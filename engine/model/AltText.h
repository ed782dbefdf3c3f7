#pragma once

#include <cstddef>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The lines of the text that stands in place of a picture, and their baselines in parts of the font size.
struct AltTextLines {
    static constexpr float firstBaseline = 0.85f;
    static constexpr float distance = 1.3f;
    static constexpr size_t most = 10;
};
std::vector<std::string> breakAltText(std::string_view text, float width,
                                      const std::function<float(char32_t)>& advanceOf);

}
