#pragma once

#include <cstddef>
#include <string_view>

namespace engine {

// A text file whose lines end at a width of some seventy letters or thirty-five Chinese characters, with a
// blank line or an indent between paragraphs, as old text files have them. Others, such as verse and most
// Chinese ones, aren't wrapped: each of their lines is a paragraph.
class WrappedText {
public:
    explicit WrappedText(std::string_view content = {});

    // Whether the line that starts there belongs to the paragraph of the line before it, which has that many
    // letters.
    bool goesOn(size_t lengthBefore, size_t start) const;

private:
    struct Line {
        size_t length = 0;    // without blanks on both sides; of Chinese text with its indent, in columns
        size_t firstWord = 0; // its length
        bool isIndented = false;
        bool beginsParagraph = false;
        bool beginsSmall = false;
        bool beginsWithNumber = false;
        bool endsSentence = false; // a Chinese one
        size_t end = 0;
    };
    Line lineAt(size_t start) const;
    bool followsLine(size_t start) const;
    size_t startOfLineBefore(size_t start) const;
    size_t columnsOf(std::string_view text) const;
    bool isFull(size_t length, const Line& next) const;

    std::string_view content;
    bool isLatin = true, isUtf8 = true;
    size_t width = 0; // 0: not wrapped
};

}
