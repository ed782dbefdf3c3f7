#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// The quotation marks that a <q> puts around its text. They show beside its first and its last element, and
// have none themselves: stored places count elements.
class QuoteMarks {
public:
    // As a language has them; by any other name, as English.
    static uint8_t findStyle(std::string_view language);
    static bool isQuoteMark(char32_t character);

    // From the innermost tag to the outermost. The depth counts the tags around it.
    void addBefore(uint8_t markStyle, int depth) {
        noteStyle(markStyle, depth);
        if (before < most) ++before;
    }
    void addAfter(uint8_t markStyle, int depth) {
        noteStyle(markStyle, depth);
        if (after < most) ++after;
    }

    bool isEmpty() const { return before == 0 && after == 0 && written == 0; }
    std::u32string getBefore() const;
    std::u32string getAfter() const;

    // What a style sheet writes before a label's first element, or behind its last one, stands there as well.
    void markWritten(bool isEnd) { written |= 1 << isEnd; }
    bool isWritten(bool isEnd) const { return written >> isEnd & 1; }
    // So do the signs of a FormulaElement.
    void markSigns() { written |= signs; }
    bool hasSigns() const { return written & signs; }
    bool hasOnlySigns() const { return written == signs && before == 0 && after == 0; }

private:
    static constexpr int most = 3;
    static constexpr uint8_t signs = 4;

    void noteStyle(uint8_t markStyle, int depth);
    std::u32string_view getMark(int tag, bool isEnd) const;

    uint8_t style = 0;  // twice the language's place; odd when the innermost tag stands in another one
    uint8_t before = 0; // as many
    uint8_t after = 0;
    uint8_t written = 0; // a bit for each end, and one for signs
};

}
