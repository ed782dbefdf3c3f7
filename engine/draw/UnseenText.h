#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

class DocumentLayout;

// Words that stand on a page and can't be read there.
struct UnseenText {
    std::string text;
    std::string_view why;
};

// Draws a page, with all slides of its gallery, and looks whether the ink of each letter differs from what
// lay below it, is on the page, and stays uncovered. Leaves out what the book itself hides. In the colours of
// now.
std::vector<UnseenText> findUnseenText(const DocumentLayout& layout, int page);

}
