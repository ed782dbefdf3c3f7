#pragma once

#include <cstddef>
#include <deque>
#include <string_view>
#include <vector>

namespace engine {

class BookReader;

// Formulas stand in one line, as "x²/(a+b)": some of their parts are raised or lowered, and signs stand
// between them. These have no elements, since stored places count those.
class FormulaLine {
public:
    struct Tag {
        enum Kind : char { Formula, Operator, Scripts, Root, Fraction, Cells, Fence };
        Kind kind;
        std::string_view parts = {};                 // what becomes of each: see the table of tags
        char32_t before = 0, after = 0, between = 0; // the signs of a fence
    };

    explicit FormulaLine(BookReader& owner) : owner(owner) {}

    // By the name in lower case. Null for tags that only hold others, or letters.
    const Tag* findTag(std::string_view name, const char** attributes);

    bool isOpen() const { return !openTags.empty(); }
    // Answers the name of a tag with an action, as which this one is to be read; empty for most.
    std::string_view startTag(const Tag* tag);
    // Once its text has been read, while its labels are open.
    void endTag();

private:
    struct OpenTag {
        const Tag* tag;
        int first, last;   // elements
        int lastPart = 0;  // where the last one that isn't empty begins
        int partCount = 0; // so far
        int terms = 0;     // in them
        char part = ' ';   // of the tag around it
        bool isFraction = false, endsWithTerm = false, endsWithFraction = false, endsWithReason = false;
    };

    int writeSigns(const OpenTag& tag, const Tag* around) const;

    BookReader& owner;
    std::deque<Tag> fences;
    std::vector<OpenTag> openTags; // from the formula's own one on
};

}
