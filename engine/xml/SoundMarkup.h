#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine {

/// Reads the markup that MarkupRepair has made sound. A parser that has to look for errors takes several
/// times as long.
class SoundMarkup {
public:
    /// Names and values end with a 0, the attributes with a null name.
    struct Tag {
        const char* name() const { return words.data(); }
        std::string words; // its name, then those of its attributes, each with the value behind it
        std::vector<const char*> attributes; // in the words
        bool isEmptyElement = false;
        std::size_t number = 0; // its own, for what is kept about it; 0 for a rare one
    };

    class Listener {
    public:
        virtual ~Listener() = default;
        virtual void startTag(Tag& tag) = 0;
        /// Of the innermost element.
        virtual void endTag() = 0;
        virtual void text(std::string_view text) = 0;
        /// Whether it needs no more of the page.
        virtual bool hasEnough() const = 0;
    };

    /// The page is the one that is repaired.
    SoundMarkup(std::string_view page, Listener& listener)
        : listener(listener), hasReturns(page.find('\r') != page.npos) {}

    bool isDone() const { return listener.hasEnough(); }

    /// Any number of whole tags and texts.
    void read(std::string_view markup);
    /// A whole text without references.
    void readPlainText(std::string_view text);
    void readStartTag(Tag& tag);
    void readEndTag() { listener.endTag(); }

    /// The tag ends with its only ">".
    void parseTag(std::string_view text, Tag& tag);

private:
    void readText();
    void readSection();
    void readStartTag();
    std::string_view upTo(std::string_view mark) {
        return takeUpTo(markup.find(mark, position), mark.size());
    }
    std::string_view takeUpTo(std::size_t mark, std::size_t length);
    std::size_t referenceFrom(std::size_t start);

    struct TagHash {
        using is_transparent = void;
        std::size_t operator()(std::string_view tag) const { return std::hash<std::string_view>()(tag); }
    };

    Listener& listener;
    const bool hasReturns;
    std::string_view markup;
    std::size_t position = 0;
    std::size_t nextReference = 0;
    bool isReferenceKnown = false;
    std::vector<std::size_t> wordStarts;
    std::unordered_map<std::string, Tag, TagHash, std::equal_to<>>
        knownTags; // most tags are like an earlier one
    Tag rareTag;
    std::size_t lastNumber = 0;
    std::string resolvedText;
};

}
