/*
 * Fills lines by the summed advances and ends them behind the last space or ideograph, or else
 * before the character that no longer fits.
 */
#include "engine/model/AltText.h"

#include "engine/text/Characters.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"

namespace engine {

std::vector<std::string> breakAltText(std::string_view text, float width,
                                      const std::function<float(char32_t)>& advanceOf) {
    std::vector<std::string> lines(1);
    float filled = 0;
    size_t start = 0;     // of the line
    size_t lineBreak = 0; // the last place where it may end
    for (size_t position = 0; position < text.size();) {
        const size_t before = position;
        const char32_t character = decodeUtf8Char(text, position);
        const float advance = advanceOf(character);
        // A line takes at least one character, so the loop moves on however small the width is.
        const bool isFull = filled + advance >= width && before > start && character != U' ';
        // The tenth line takes all the rest, however wide.
        if (isFull && lines.size() == AltTextLines::most) break;
        if (isFull) {
            const size_t end = lineBreak > start ? lineBreak : before;
            lines.back() = trimWhiteSpace(text.substr(start, end - start));
            lines.emplace_back();
            // Going back to the break measures the characters behind it again, for the new line.
            start = position = lineBreak = end;
            filled = 0;
            continue;
        }
        filled += advance;
        if (character == U' ' || isCJKIdeograph(character)) lineBreak = position;
    }
    lines.back() = trimWhiteSpace(text.substr(start));
    return lines;
}

}
