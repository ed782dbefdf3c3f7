#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// One line of a book's table of contents.
struct NavEntry {
    int order = 0;
    int depth = 0;
    std::u16string label;
    std::string file;
    std::string fragment;

    /// Splits a link at its last "#". The file is still to be resolved, the fragment is the name of a place.
    void setTarget(std::string_view link);
};

/// In the order of the book, every entry before its children.
using Outline = std::vector<NavEntry>;

}
