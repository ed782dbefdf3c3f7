/*
 * Turns ranges of elements into text, and finds the range of a word or paragraph around an
 * element. The helpers for single elements answer 0 or false where there is none, so the searches
 * can look one step past either end. Ranges include both ends and count elements, not UTF-16
 * units. Nothing is kept between calls: what is hidden or left out is worked out anew each time.
 */
#include "engine/entry/DocumentText.h"

#include "engine/entry/Application.h"
#include "engine/model/HiddenText.h"
#include "engine/model/SideMarks.h"
#include "engine/readers/BaseReader.h"
#include "engine/text/Characters.h"
#include "engine/text/ChineseForms.h"
#include "engine/text/Unicode.h"
#include "engine/text/WordSeg.h"

#include <algorithm>
#include <string_view>
#include <utility>

namespace engine {

namespace {

char32_t characterAt(const BaseReader& reader, int index) {
    const BaseElement* element = reader.getElement(index);
    return element ? getCharacter(*element) : 0;
}

bool followsSpaceAt(const BaseReader& reader, int index) {
    const BaseElement* element = reader.getElement(index);
    return element && element->followsSpace();
}

bool isPunctuationAt(const BaseReader& reader, int index) {
    return isPunctuationOrSpace(characterAt(reader, index));
}

// What lies between blanks, ends of paragraphs and the other kind of script may be a word.
bool mayShareWord(const BaseElement& one, const BaseElement& other) {
    const auto isBlank = [](char32_t character) { return isSpaceChar(character) || isWhiteSpace(character); };
    // A change of label inside a block doesn't part a word, as when half of it is bold. A change
    // of label that leads from the text to its pronunciation does.
    return one.isText() && other.isText() && !isBlank(getCharacter(one)) && !isBlank(getCharacter(other)) &&
           isCJKIdeograph(getCharacter(one)) == isCJKIdeograph(getCharacter(other)) &&
           (one.getLabel() == other.getLabel() ||
            (one.getBlock() == other.getBlock() && one.isInRubyText() == other.isInRubyText()));
}

// Whether the element at the index continues the word of the one before it. A space between words
// may be just a flag on the later element, so that is checked as well.
bool mayGoOn(const BaseReader& reader, int index) {
    const BaseElement* before = reader.getElement(index - 1);
    const BaseElement* element = reader.getElement(index);
    return before && element && !element->followsSpace() && mayShareWord(*before, *element);
}

// Climbs to the nearest special block, or to the root when there is none. Null only for an element
// without a label.
const BaseLabel* findParagraph(const BaseElement& element) {
    const BaseLabel* label = element.getLabel();
    while (label && label->getParent() && !label->isSpecialBlock())
        label = label->getParent();
    return label;
}

// Stops behind any punctuation, not only behind the end of a sentence, and goes no lower than the
// limit.
int findSentenceStart(const BaseReader& reader, int from, int lowest) {
    while (from > lowest && !isPunctuationAt(reader, from - 1) && !followsSpaceAt(reader, from))
        --from;
    return from;
}

bool isBeforeSpace(const BaseReader& reader, int index) {
    // The space may be an element of its own or a flag on the next element.
    return isSpaceChar(characterAt(reader, index + 1)) || followsSpaceAt(reader, index + 1);
}

// Not the apostrophe in "don't", nor the point in "3.14".
bool endsClause(const BaseReader& reader, int index) {
    const char32_t character = characterAt(reader, index);
    // The CJK marks count on their own, since no space need follow them. The others count only
    // with a space behind them.
    return isCJKStopMark(character) || character == U'？' ||
           (isPunctuationOrSpace(character) && !isSpaceChar(character) && isBeforeSpace(reader, index));
}

bool endsSentence(const BaseReader& reader, int index) {
    constexpr std::u32string_view ends = U".!?…。！？";
    return endsClause(reader, index) && ends.find(characterAt(reader, index)) != ends.npos;
}

// A paragraph that is too long is cut behind a sentence, if it has one, else behind a clause or a word.
constexpr auto CutsByPreference = {endsSentence, endsClause, isBeforeSpace};

int findPieceEnd(const BaseReader& reader, int first, int last) {
    // Each kind of cut is tried over the whole range before the next kind. In 100 to 199, a
    // sentence that ends at 120 is preferred to a clause that ends at 180. Without any cut the
    // piece ends at its limit.
    for (const auto mayEnd : CutsByPreference)
        for (int i = last; i > first; --i)
            if (mayEnd(reader, i)) return i;
    return last;
}

int findPieceStart(const BaseReader& reader, int first, int last) {
    // Here the earliest cut is wanted, as it leaves the longest piece: between 101 and 200, a
    // sentence that ends at 130 makes the piece start at 131.
    for (const auto mayEnd : CutsByPreference)
        for (int i = first; i < last; ++i)
            if (mayEnd(reader, i)) return i + 1;
    return first;
}

// A text that begins with something hidden would be read with all that is.
int skipHidden(const BaseReader& reader, int first, int last) {
    HiddenText hidden;
    // Stops at the last element even if that is hidden, so the result stays within the range.
    while (first < last && (!reader.getElement(first) || hidden.contains(*reader.getElement(first))))
        ++first;
    return first;
}

const BaseLabel* findLabelById(const BaseLabel& label, const std::string& id) {
    // Goes through the tree in document order, so of labels with the same id the first is found.
    if (label.getId() == id) return &label;
    for (const BaseLabel* child : label.getChildren())
        if (const BaseLabel* found = findLabelById(*child, id)) return found;
    return nullptr;
}
}

std::u16string getText(const BaseReader& reader, int first, int last) {
    if (first > last) std::swap(first, last);
    // An end beyond the document is drawn back to its last element, and a negative start is raised
    // to 0 below.
    last = std::min(last, static_cast<int>(reader.getElements().size()) - 1);
    const bool traditional = Application::getInstance().isBig5EncodingEnabled();
    std::u16string text;
    const BaseLabel* block = nullptr;
    HiddenText hidden;
    const BaseElement* start = reader.getElement(std::max(first, 0));
    const bool wantsHidden = start && hidden.contains(*start); // as of a note, which shows elsewhere
    SideMarks marks;
    const BaseLabel* const startMark = start ? marks.find(*start) : nullptr;
    // The number or sign at the side is given only when the range lies wholly inside the one it
    // starts in; a longer range leaves such marks out.
    const bool wantsNumbers = startMark && last <= startMark->getEndIndex();
    const BaseLabel* mark = startMark;
    for (int i = std::max(first, 0); i <= last; ++i) {
        const BaseElement* element = reader.getElement(i);
        if (!element || element->isInRubyText() || (!wantsHidden && hidden.contains(*element))) continue;
        // Updated even for elements that are then left out. The line break between two blocks is
        // added before that check, so it isn't lost when a block begins with a mark.
        const BaseLabel* blockBefore = std::exchange(block, element->getBlock());
        const bool isLineStart = text.empty() || text.back() == u'\n';
        const bool isLeftOut = !wantsNumbers && marks.isLeftOut(*element, text.ends_with(u' '));
        // An element that is left out doesn't change the current mark, so the next one is compared
        // with the last that was kept.
        const BaseLabel* const markBefore = isLeftOut ? mark : std::exchange(mark, marks.find(*element));
        // Text also gets a space where a mark begins or ends, unless punctuation follows. At the
        // start of a line or behind a space none is added.
        const bool isApart =
            element->followsSpace() || (mark != markBefore && !isPunctuationOrSpace(getCharacter(*element)));
        if (block != blockBefore && !isLineStart)
            text += u'\n';
        else if (element->isText() && isApart && !isLineStart && text.back() != u' ')
            text += u' ';
        if (isLeftOut) continue;
        if (element->getType() == ElementType::Br) {
            text += static_cast<const BrElement*>(element)->hasBlankLine() ? u"\n\n" : u"\n";
            continue;
        }
        const auto append = [&](char32_t character) {
            // A soft hyphen is only a place where a word may be divided and has no business in the
            // text.
            if (character == SoftHyphen) return;
            appendUtf16(traditional ? convertCharToTraditional(character) : character, text);
        };
        // Marks attached to an element go around its character and through the same conversion.
        std::ranges::for_each(element->getMarksBefore(), append, &BaseElement::Mark::character);
        append(element->isText() ? getCharacter(*element) : U' ');
        std::ranges::for_each(element->getMarksAfter(), append, &BaseElement::Mark::character);
    }
    return text;
}

std::u16string getHiddenNote(const BaseReader& reader, const std::string& id) {
    const BaseLabel* note =
        reader.getRootLabel() && !id.empty() ? findLabelById(*reader.getRootLabel(), id) : nullptr;
    // A note that shows on the page gives an empty text, as does an id that isn't found.
    if (!note || !(note->isInsideHidden() || note->isInvisible())) return {};
    // The id may be that of the number before the note.
    while (!isBlockTag(note->getKind()) && note->getParent() && note->getParent()->isInsideHidden())
        note = note->getParent();
    // Some books hide their titles, which only the contents name.
    const bool isTitle = note->getKind() >= TagKind::H1 && note->getKind() <= TagKind::H6;
    if (isTitle || note->getEndIndex() < note->getStartIndex()) return {};
    std::u16string text = getText(reader, note->getStartIndex(), note->getEndIndex());
    constexpr std::u16string_view wayBack = u" \n\u2190\u2191\u21A9\u21B5\u21E7\uFE0E\uFE0F";
    // Takes spaces, line breaks and the arrows of links back to the text off the end. If nothing
    // else is there, find_last_not_of gives npos, which plus 1 is 0, and the whole text goes.
    text.erase(text.find_last_not_of(wayBack) + 1);
    text.erase(0, text.find_first_not_of(u" \n"));
    // A text like "[12]" holds only digits, brackets and spaces and counts as no note; an empty
    // one ends here too.
    const bool isPageNumber = text.find_first_not_of(u"0123456789[]() ") == text.npos;
    return isPageNumber ? std::u16string() : text;
}

bool findWordRange(const BaseReader& reader, const PageRange& limits, int index, PageRange& range) {
    if (!characterAt(reader, index)) return false;
    int first = index, last = index;
    // Widens in both directions while neighbours may belong together, up to the limits. For
    // scripts without spaces that can be a whole clause, which findWord then narrows.
    while (first > limits.getStartElementIndex() && mayGoOn(reader, first))
        --first;
    while (last < limits.getEndElementIndex() && mayGoOn(reader, last + 1))
        ++last;

    // One character for each element, so a place in the run is the element's index less first.
    std::u32string run;
    for (int i = first; i <= last; ++i)
        run += characterAt(reader, i);
    int wordFirst = index - first, wordLast = wordFirst;
    findWord(run, index - first, wordFirst, wordLast);
    // With a run that starts at 100, a word found at 4 to 6 becomes the elements 104 to 106.
    range = {first + wordFirst, first + wordLast};
    return true;
}

bool findParagraphRange(const BaseReader& reader, const ParagraphRequest& request, PageRange& range) {
    const int index = request.elementIndex;
    const BaseElement* element = reader.getElement(index);
    const BaseLabel* paragraph = element ? findParagraph(*element) : nullptr;
    // Fails for an element that is missing, has no paragraph or is hidden.
    if (!paragraph || HiddenText().contains(*element)) return false;

    if (!request.forward) {
        // For 100 elements that end at 250 the limit is 151. A paragraph that starts at 120 is
        // longer than that, so the piece begins behind the first good cut from 151 on.
        const int limit = index - request.maximumLength + 1;
        const int start = paragraph->getStartIndex();
        range = {skipHidden(reader, start >= limit ? start : findPieceStart(reader, limit, index), index),
                 index};
        return true;
    }
    int first = index;
    // Goes back from the start of the page, not from the element, and only when the paragraph
    // began before the page. The lower bound and the paragraph's start both limit it.
    if (request.startsEarlier && paragraph->getStartIndex() < request.pageStart)
        first = findSentenceStart(reader, request.pageStart,
                                  std::max(request.lowerBound, paragraph->getStartIndex()));
    first = skipHidden(reader, first, index);
    // Counted from the moved start, so words taken from the page before use up part of the length:
    // from 95 with 50 elements the limit is 144.
    const int limit = first + request.maximumLength - 1;
    const int end = paragraph->getEndIndex();
    range = {first, end <= limit ? end : findPieceEnd(reader, first, limit)};
    return true;
}

}
