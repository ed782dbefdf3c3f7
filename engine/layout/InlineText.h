#pragma once

#include "engine/base/Geometry.h"
#include "engine/css/CSSStyle.h"
#include "engine/fonts/GlyphTable.h"
#include "engine/model/TagKind.h"
#include "engine/model/TextElement.h"

#include <deque>
#include <vector>

namespace engine {

constexpr char32_t NoBreakSpace = 0xA0;

// A plain one where there is no label.
const CSSStyle& styleOf(const BaseLabel* label);

// What the line layout needs to know of a stretch of elements with one label. Found once for the stretch.
struct InlineRun {
    BaseLabel* label = nullptr;
    const CSSStyle* style = nullptr;
    GlyphTable* glyphs[2] = {}; // for Western characters and for all others
    float fontSize = 0;
    float lineHeight = 0;
    float halfLeading = 0;     // at least 0.15 of the font size
    float surroundingSize = 0; // font size of the text that the run is raised or lowered in
    float letterSpacing = 0;
    float wordSpacing = 0;
    int verticalAlign = 0;
    float raise = 0; // when it is raised by a length
    // What the frames that open and close with it take beside its first and last letter, and their distance
    // from what follows.
    float frameBefore = 0, frameAfter = 0, marginAfter = 0;
    int firstItem = -1, lastItem = -1;
    const BaseLabel* box = nullptr; // the outermost that stands in the line like one letter,
    float above = 0, below = 0;     // and what it and those inside take around this run
    int textAlign = 0;              // of the block: what a part of its line says doesn't count
    BaseLabel* ruby = nullptr;
    const BaseLabel* mark = nullptr; // a number that belongs into the margin
    bool isAnnotation = false;       // inside the ruby's rt
    bool isOneEmColumn = false;      // each character has its own line, but for Western ones
    bool isInAnswerBox = false;
    bool isInAudio = false; // that shows its image
    bool isCode = false;
    bool isUnwrappedCode = false; // it runs past the edge; a button of its own shows it whole
    bool isMoved = false;         // by the offsets of a relatively positioned label
};

// What the label's own style says of it.
InlineRun makeRun(BaseLabel* label);

struct InlineItem {
    const GlyphMetrics* glyph = nullptr; // null for what is no text
    int run = 0;
    uint16_t classes = 0; // CharacterClass bits
    ElementType type = ElementType::None;
    bool followsSpace = false; // that has no element
    bool isTab = false;
    bool isWestern = false; // text in the Western font, also quotes and dashes among Latin letters

    bool isText() const { return glyph; }
    bool is(int characterClass) const { return classes & characterClass; }
};

// A range of elements laid open in flat arrays, so that filling lines asks nothing of elements, labels and
// styles one by one. Items have the indexes of their elements.
class InlineText {
public:
    explicit InlineText(GlyphTables& fonts) : fonts(&fonts) {}

    // Boxes in the line may ask for a share of the block's width.
    void prepare(const ElementList& elements, int first, int last, float blockWidth = 0);
    // A space stands before the element after all.
    void partFromPrevious(int index) { items[index - first].followsSpace = hasSpacesBetween = true; }
    bool covers(const ElementList& list, int from, int to) const {
        return elements == &list && from >= first && to == last;
    }

    const InlineItem& operator[](int index) const { return items[index - first]; }
    const InlineRun& runOf(int index) const { return runs[items[index - first].run]; }
    char32_t character(int index) const { return characters[index - first]; }
    // Not for places that hold no element.
    const BaseElement& element(int index) const { return *(*elements)[index]; }
    // Whoever fills a line notes here where its elements stand, as a PageLine has it.
    Rect& place(int index) { return places[index - first]; }
    const Rect& place(int index) const { return places[index - first]; }
    std::vector<Rect> getPlaces(int from, int end) const {
        return {places.begin() + (from - first), places.begin() + (end - first)};
    }
    int lastIndex() const { return last; }
    // Where the book ends the first line; behind the text when it doesn't.
    int firstBreak() const { return lineEnd; }
    GlyphTables& getFonts() const { return *fonts; }
    // Whatever room there is: the text begins here, or goes on behind a break.
    bool startsLine(int index) const { return index == first || (*this)[index - 1].type == ElementType::Br; }
    bool hasRubies() const { return hasRuby; }
    // Whether any of it runs from right to left, and all of it does but for some words.
    bool hasRightToLeft() const { return hasTurned; }
    bool startsAtRight() const { return isTurned; }
    bool hasMovedRuns() const { return hasMoved; }

    bool hasFramedRuns() const { return hasFrames; }
    // The room for a frame around a few words. Its distance from the word behind it may hang over the line's
    // edge, as a space does.
    float getFrameBefore(int index) const {
        return hasFrames && runOf(index).firstItem == index ? runOf(index).frameBefore : 0;
    }
    float getFrameAfter(int index) const {
        return hasFrames && runOf(index).lastItem == index ? runOf(index).frameAfter : 0;
    }
    float getMarginAfter(int index) const {
        return hasFrames && runOf(index).lastItem == index ? runOf(index).marginAfter : 0;
    }

    // Of the space that an element follows.
    float getSpaceWidth(int index) const;
    // What a character takes of a line, with the spacing behind it, when it begins so far behind the line's
    // start. Pictures and the like take nothing here.
    float getAdvance(int index, float distance) const {
        const InlineItem& item = (*this)[index];
        const InlineRun& run = runs[item.run];
        if (!item.isText()) return 0;
        if (item.isTab) return findTabStop(index, distance) - distance;
        const float advance = item.glyph->advance;
        return advance + (advance > 0 ? run.letterSpacing : 0) + (item.is(SpaceClass) ? run.wordSpacing : 0);
    }
    // Of neighbouring elements in one line, with the spaces between them.
    float widthOf(int from, int to) const;
    // The same with the frames around them.
    float widthWithFrames(int from, int to) const;
    // The last element of the box in the line that begins with this one. The one before when none does.
    int findBoxEnd(int index) const;
    bool isInsideBox(int index) const {
        return hasBoxes && index < last && runOf(index).box && runOf(index).box == runOf(index + 1).box;
    }
    // Whether a line may end after the element.
    bool canBreakAfter(int index) {
        if (breaks.empty()) findBreaks();
        return breaks[static_cast<size_t>(index - first)];
    }
    // Tells at a glance of most gaps that no line ends there and that they don't stretch.
    bool isInsideWord(int index) {
        const char32_t before = character(index);
        return before != U' ' && before != NoBreakSpace && !canBreakAfter(index);
    }

private:
    void addRun(BaseLabel* label);
    size_t addLetters(size_t k, int runIndex);
    void noteFrames(InlineRun& run, int index);
    void widenBoxes(float blockWidth);
    void findDirection();
    char32_t findJoinedForm(size_t letter) const;
    void changeLetters();
    void joinCharacters();
    void partMarks();
    void writeOutPictureRubies();
    float findTabStop(int index, float distance) const;
    void addQuotes(InlineItem& item, const BaseElement& element);
    void findBreaks();
    void findBreaksAroundSpaces();

    GlyphTables* fonts;
    const ElementList* elements = nullptr;
    int first = 0;
    int last = -1;
    int lineEnd = 0;
    std::vector<InlineItem> items;
    std::vector<InlineRun> runs;
    std::vector<char32_t> characters;
    std::vector<Rect> places;
    std::deque<GlyphMetrics> quoted; // letters with the quotation marks beside them
    bool hasSpacesBetween = false;
    bool hasOwnBreaks = false;    // that the book allows
    bool hasOtherLetters = false; // than the document
    bool hasTurned = false;
    bool isTurned = false;
    bool hasRuby = false;
    bool hasMoved = false;
    bool hasMark = false;
    bool hasFrames = false;
    bool hasBoxes = false;
    std::vector<char> breaks; // empty until asked for
};

}
