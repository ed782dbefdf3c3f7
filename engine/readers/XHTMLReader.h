#pragma once

#include "engine/model/TagKind.h"
#include "engine/readers/AttributePool.h"
#include "engine/readers/DroppedSpace.h"
#include "engine/readers/FormulaLine.h"
#include "engine/text/SymbolFonts.h"
#include "engine/xml/XMLReader.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

class BookReader;
struct XHTMLTagAction;

// Turns the events of an XHTML file into the elements and labels of a BookReader.
class XHTMLReader : public XMLReader {
public:
    // What the text is, where the reader stands. A mode lasts until the end of the tag that sets it.
    // Definitions are shapes that don't show by themselves; their text is hidden, as is that of a style sheet
    // outside the head, and what a film or a picture holds for readers that can't show it.
    enum class Mode { Content, Head, Style, Script, Drawing, Definitions, HiddenStyle, Hidden, Substitute };

    explicit XHTMLReader(BookReader& owner);

    // As XMLReader::readFile; links are resolved against the path in both cases.
    int readDocument(const std::string& path);
    int readDocument(std::string_view data, const std::string& path);

    // For the tags' actions.
    BookReader& getOwner() { return owner; }
    Mode getMode() const { return mode; }
    void setMode(Mode newMode) { mode = newMode; }
    // Hides the rest of the tag that has begun. What it showed in its place till now was the first element of
    // that: readers' marks know a text by its place.
    void hideSubstitute(bool isFirstTaken);
    // Whether words at that height, as a drawing writes it, stand on another line than the ones before.
    bool startDrawnLine(std::string height);
    // Whoever reads the text finds a space between what came and what comes. It has no element.
    void partWords() { droppedSpace.noteDropped(); }
    std::string takeStyleText() { return std::exchange(styleText, {}); }
    // Of the tag that is ending, when it hides its text.
    const std::string& getHiddenText() const { return hiddenText; }
    const std::string& getScriptText() const { return scriptText; }
    // As the tags around it say; empty when none does.
    std::string_view getLanguage() const;

protected:
    void onDocument(std::string_view document) override;
    void onStartTag(const char* tag, const char** attributes) override;
    void onEndTag(const char* tag) override;
    void onText(const char* text, size_t length) override;

private:
    // What a tag means, wherever it stands.
    struct TagMeaning {
        std::string name; // in lower case, without the prefix of all tags of the page
        TagKind kind = TagKind::LabelText;
        const XHTMLTagAction* action = nullptr; // outside of drawings
        bool hasId = false;
        const XHTMLTagAction* lastAction = nullptr;
        SharedAttributes attributes; // for that one
        const FormulaLine::Tag* formula = nullptr;
    };
    struct OpenTag {
        TagKind kind;
        Mode outerMode;
        const XHTMLTagAction* action; // null for a tag that means nothing here
        size_t openLabels;            // before it
    };

    int finish(int result);
    void endEarly();
    TagMeaning& findMeaning(const char* tag, const char** attributes);
    const XHTMLTagAction* findAction(const TagMeaning& tag) const;
    bool hidesText() const { return mode >= Mode::Definitions; }
    void endPicture();
    bool staysInLine(const OpenTag& tag) const;
    bool mayEnterBody() const { return mode == Mode::Content && !awaitsBody; }
    void enterBody();
    bool flushText();
    void addCharacter(char32_t character);
    void addPreformattedText();
    void addCollapsedText();
    void noteSpacesAround(size_t first);
    void labelText();

    BookReader& owner;
    AttributePool attributePool;
    std::vector<OpenTag> openTags;
    std::vector<TagMeaning> meanings;    // by the tags' numbers; the first is that of the last rare tag
    std::string tagPrefix;               // of all tags of the page, with its colon
    size_t textSize = 0;                 // so far
    std::string pendingText;             // of the body, since the last tag
    std::vector<char32_t> collapsedText; // keeps its room for the next one
    size_t unreadLetters = 0;            // of a hidden text that is too long; only their places count
    std::string styleText;               // of the style tag that is open in the head
    std::string scriptText;
    std::string hiddenText;
    std::string drawnLine; // its height
    std::string language;  // of the whole document
    DroppedSpace droppedSpace;
    FormulaLine formula;
    int firstUnlabelled = 0;
    size_t breaksInRow = 0;
    size_t elementsToBreak = 0; // the last one
    Mode mode = Mode::Content;
    bool inBody = false;
    bool awaitsBody = false;       // its tag is still to come
    bool isNextPlaceTaken = false; // of what is hidden
    bool trimLeading = true;
    bool trimTrailing = false;
    SymbolFont symbolFont = SymbolFont::None; // of the text that is added
};

}
