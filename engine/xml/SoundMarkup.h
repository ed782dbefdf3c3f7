#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine {

/// Reads a page that MarkupRepair has made sound, piece by piece. A parser that has to look for errors takes
/// several times as long.
class SoundMarkup {
public:
    enum Piece { StartTag, EndTag, Text, End };

    /// The page must outlive this object and declare no entities.
    explicit SoundMarkup(std::string_view page) : page(page), hasReturns(page.find('\r') != page.npos) {}

    Piece next();

    /// Of the last text or start tag, until the next piece is asked for. Names and values end with a 0, the
    /// attributes with a null name. An end tag has no name: it ends the innermost element.
    const char* name() const { return tag->words.data(); }
    const char** attributes() { return tag->attributes.data(); }
    std::string_view text() const { return textPiece; }

private:
    Piece readText();
    Piece readSection();
    Piece readStartTag();
    Piece readEndTag();
    void readName();
    void readValue();
    std::string_view upTo(std::string_view mark) { return takeUpTo(page.find(mark, position), mark.size()); }
    std::string_view upTo(char mark) { return takeUpTo(page.find(mark, position), 1); }
    std::string_view takeUpTo(std::size_t mark, std::size_t length);
    std::size_t referenceFrom(std::size_t start);

    std::string_view page;
    std::size_t position = 0;
    std::size_t nextReference = 0;
    bool isReferenceKnown = false;
    bool hasReturns;
    bool isEmptyElement = false; // its end is told next

    std::string words; // the name of the tag, then those of its attributes, each with the value behind it
    std::vector<std::size_t> wordStarts;
    struct Tag {
        std::string words;
        std::vector<const char*> attributes; // in the words
        bool isEmptyElement = false;
    };
    std::unordered_map<std::string_view, Tag> knownTags; // as written: most tags are like an earlier one
    Tag rareTag;
    Tag* tag = &rareTag;
    std::string_view textPiece;
    std::string resolvedText;
};

}
