#pragma once

#include <cstddef>
#include <string_view>

namespace engine {

// A text file whose lines end at a width of some seventy letters, with a blank line or an indent between
// paragraphs, as old English text files have them. Others, such as verse and all Chinese ones, aren't
// wrapped: each of their lines is a paragraph.
class WrappedText {
public:
    explicit WrappedText(std::string_view content = {});

    // Whether the line that starts there belongs to the paragraph of the line before it, which has that many
    // letters.
    bool goesOn(size_t lengthBefore, size_t start) const;

private:
    struct Line {
        size_t length = 0;    // without blanks on both sides
        size_t firstWord = 0; // its length
        bool beginsParagraph = false;
        bool beginsSmall = false;
        size_t end = 0;
    };
    Line lineAt(size_t start) const;
    bool isFull(size_t length, const Line& next) const;

    std::string_view content;
    size_t width = 0; // 0: not wrapped
};

}
