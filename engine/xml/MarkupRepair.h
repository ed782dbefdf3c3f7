#pragma once

#include "engine/base/WorkLimit.h"
#include "engine/xml/HtmlNesting.h"
#include "engine/xml/SoundMarkup.h"

#include <cstddef>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine {

/// Makes the markup of books readable for a strict XML parser: HTML's named entities become characters and,
/// for HTML pages, every start tag gets its end and every attribute its quotes, and what can't be markup is
/// text. Sound markup is passed on without a copy.
class MarkupRepair {
public:
    enum Mode { EntitiesOnly, HtmlPage };

    /// Takes UTF-8 text that outlives this object.
    MarkupRepair(std::string_view document, Mode mode) : document(document), mode(mode) {}

    /// The repaired document, valid as long as this object.
    std::string_view repaired();
    /// Hands each repaired piece straight to a reader. A page that declares entities is returned whole
    /// instead, for a parser.
    std::string_view readTo(SoundMarkup& reader);
    /// Whether it declares entities of its own.
    bool keepsDeclarations() const { return hasDeclarations; }

private:
    void makeRoomForText(std::size_t end);
    void handOn();
    void readText(std::size_t end);
    void readMarkup();
    bool passSoundTag(std::string_view rest);
    void readComment();
    void readSection();
    void readInstruction();
    void readDeclaration();
    void readScript(std::string_view name);
    void readStartTag(std::string_view name, std::size_t end);
    void readEndTag(std::string_view name, std::size_t end);
    void readReference(std::size_t end);

    void readAttributes(std::size_t end);
    void readValue(std::size_t end, bool isQuoted);

    void closeBefore(std::string_view name);
    bool closeBeforeTablePart(std::string_view name);
    void closeHeadingBefore(std::string_view name);
    void makeRoomInTable(std::size_t content);
    bool isInTableOutsideCells() const;
    bool hasContentBeforeTablePart(std::size_t start) const;
    bool endsEmptied(std::string_view name);
    void noteEmptied(std::string_view name);
    void open(std::string_view name, std::string_view tag);

    bool goesOnElsewhere(std::string_view name, std::size_t end);
    void carry(std::string_view name, std::size_t end);
    std::size_t depthOfBlock() const;
    void reopenCarried();
    bool endsCarried(std::string_view name);
    bool leavesOutEnds(std::string_view name);
    void closeMismatched(std::string_view name);
    void closeEnded();
    void closeInnermost();
    bool isInnermostVoid() const;

    bool isBeforeBody() const;
    void beginBody();
    bool isTextWithoutRoot(std::size_t end) const;
    bool isOutsideRoot() const;
    bool isRootPieceOfPage() const;
    bool isInDrawing() const;
    std::size_t behind(std::string_view mark) const;
    void skipBehind(std::string_view mark);
    void dropUpTo(std::size_t end);
    void replace(std::size_t length, std::string_view replacement);

    /// Mismatched end tags look no further out than this, or a page of nothing else would take forever.
    static constexpr std::size_t furthestSearch = 1000;

    std::string_view document;
    Mode mode;

    /// Everything before this place is dealt with; what lies behind `copied` is not yet in `output`.
    std::size_t position = 0;
    std::size_t copied = 0;
    std::string output;
    /// May be missing. What it hasn't read yet is the output and the document from `copied` on.
    SoundMarkup* reader = nullptr;
    bool isPlainText = true; // what it hasn't read yet

    /// Where something stands next. Looking again each time would be slow, most of all for what never comes.
    struct NextMark {
        std::string_view mark;
        std::size_t place = 0;

        std::size_t from(std::size_t position, std::string_view document) {
            if (place <= position) place = document.find(mark, position);
            return place;
        }
    };
    NextMark nextReference{"&"};
    NextMark nextSectionEnd{"]]>"};
    NextMark nextCommentEnd{"-->"};
    std::size_t nextHeadingTag = 0;
    std::vector<std::string_view> endlessScripts; // tags without an end in the rest of the page
    std::set<std::string_view> declaredEntities;
    struct OpenElement {
        std::string_view name;
        bool isVoid = false;
        bool hasEnded = false; // inside of a block, with which it closes
        bool hasRows = false;  // a table
        bool isLoose = false;  // a row for what stands between the rows
        bool isCarried = false;
        bool holdsOnlyParts = holdsOnlyTableParts(name);
    };
    std::vector<OpenElement> openElements;
    /// By the whole tags: no rule of HTML's nesting is about these elements.
    struct PlainTag {
        std::string_view name;
        SoundMarkup::Tag parsed; // when it comes again
    };
    std::unordered_map<std::string_view, PlainTag> plainTags;
    /// Tags around rows or cells. They were closed at once, and their end tags mean nothing.
    struct Emptied {
        std::string_view name;
        std::size_t depth;
    };
    std::vector<Emptied> emptied;
    /// Bold text and the like that ends in another block than it began in.
    struct Carried {
        std::string_view name;
        std::string tag;
        std::size_t depth;
    };
    std::vector<Carried> carried;
    WorkLimit formatWork{1e6};               // in tags
    std::map<std::string, bool> missingEnds; // by the names that leavesOutEnds was asked for
    std::vector<std::string_view> attributeNames;
    bool hadRoot = false;
    bool hadBody = false;
    std::size_t movedBodyTag = std::string_view::npos;
    bool hasDeclarations = false;
};

}
