/*
 * Lays a range of elements open in flat arrays, so that lines can be measured and broken by index.
 * prepare must run first: it cuts the range into runs of one label, gives text items a glyph and
 * class bits, and then lets further passes change glyphs, add quotes and spaces and widen boxes.
 * These passes share items, runs and characters, and flags noted on the way tell which of them are
 * needed. Widths then come from the glyphs, while line breaks come from the characters and are
 * found when canBreakAfter first asks.
 */
#include "engine/layout/InlineText.h"

#include "engine/css/CSSStyle.h"
#include "engine/fonts/FontFace.h"
#include "engine/layout/InlineBox.h"
#include "engine/layout/Tolerance.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/LetterCase.h"
#include "engine/model/MediaLabel.h"
#include "engine/text/ArabicForms.h"
#include "engine/text/Characters.h"
#include "engine/text/LineBreaks.h"

#include <algorithm>
#include <cmath>

#include <unicode/uchar.h>

namespace engine {

namespace {

constexpr char32_t IdeographicSpace = 0x3000;
constexpr char32_t Apostrophe = 0x2019;
// In Western text, quotes are narrow and stand as any letter.
constexpr uint16_t wideClasses = CJKPunctuationClass | LineStartForbiddenClass | LineEndForbiddenClass;
// A space at the start of a paragraph, or after another one, doesn't show.
constexpr GlyphMetrics NoGlyph{0, 0, 0, 0, 0};

// The size of the text that a raised or lowered run stands in. It isn't smaller than the run, though a tag
// around a note's number may be.
float findSurroundingSize(const BaseLabel* label, const CSSStyle& style) {
    if (style.verticalAlign == VerticalAlign::Baseline) return style.fontSize;
    for (const BaseLabel* outer = label->getParent(); outer; outer = outer->getParent()) {
        const CSSStyle* outerStyle = outer->getComputedStyle();
        // A raised number of size 12 in a tag of size 10, within a paragraph of size 16, passes
        // over the 10 and gets 16.
        if (outerStyle->verticalAlign != style.verticalAlign && outerStyle->fontSize >= style.fontSize)
            return outerStyle->fontSize;
    }
    return style.fontSize;
}

// Blocks, and cells above all, align something else than their lines.
bool isRaisedWithItsBlock(const BaseLabel* label) {
    // A length given to the block itself must not raise the words within it as well, so makeRun
    // leaves their raise at 0.
    return styleOf(findOutwards(label, &BaseLabel::isSpecialBlock)).verticalAlign == VerticalAlign::ByLength;
}

int findTextAlign(const BaseLabel* label, const CSSStyle& style) {
    const BaseLabel* block = findOutwards(label, &BaseLabel::isShownAsBlock);
    return block ? block->getComputedStyle()->textAlign : style.textAlign;
}

// Called from the label outwards, and the order counts: an rt or rp is an annotation only while no
// ruby has been met, so one outside the nearest ruby doesn't count. The innermost ruby and pre
// decide, but the outermost label at the side becomes the mark, as later calls overwrite it.
void noteAncestor(InlineRun& run, BaseLabel& label) {
    switch (label.getKind()) {
    case TagKind::Rt:
    case TagKind::Rp: // the parentheses themselves aren't read
        run.isAnnotation |= !run.ruby;
        break;
    case TagKind::Ruby:
        if (!run.ruby) run.ruby = &label;
        break;
    case TagKind::Audio:
        run.isInAudio |= static_cast<AudioLabel&>(label).hasControls();
        break;
    case TagKind::Pre:
        if (!run.isCode) run.isUnwrappedCode = label.hasClass(LabelClass::CodeActive);
        run.isCode = true;
        break;
    default:
        break;
    }
    const CSSStyle* style = label.getComputedStyle();
    run.isMoved |= style->position == CSSPosition::Relative;
    if (label.is(LabelRole::AtSide)) run.mark = &label;
}

// Text goes on behind a few words that have a tag of their own, such as a note's number.
bool isSameText(const BaseLabel* before, const BaseLabel* label) {
    const auto isText = [](const BaseLabel* run) { return run && run->getKind() == TagKind::LabelText; };
    return isText(before) && isText(label) && before->getParent() &&
           before->getParent() == label->getParent();
}

// The nearest block with a width is as wide as one character.
bool isOneEmColumn(const BaseLabel* label) {
    for (; label; label = label->getParent()) {
        const CSSStyle* style = label->getComputedStyle();
        const float width = style->getWidth(0);
        // The nearest special block with a width decides, whatever stands around it.
        if (!same(width, 0) && label->isSpecialBlock()) return same(width, style->fontSize);
    }
    return false;
}

}

const CSSStyle& styleOf(const BaseLabel* label) {
    // Static, because runs keep the address of the style that they are given.
    static const CSSStyle plain;
    return label ? *label->getComputedStyle() : plain;
}

InlineRun makeRun(BaseLabel* label) {
    const CSSStyle& style = styleOf(label);
    InlineRun run;
    run.label = label;
    run.style = &style;
    run.fontSize = style.fontSize;
    run.lineHeight = getLineHeight(style);
    // With a font size of 20, a line height of 24 would leave 2 on each side, so the least of 3
    // holds; a line height of 30 gives 5.
    run.halfLeading = std::max((run.lineHeight - run.fontSize) * 0.5f, 0.15f * run.fontSize);
    run.letterSpacing = style.resolveLength(style.letterSpacing, 0);
    run.wordSpacing = style.resolveLength(style.wordSpacing, 0);
    run.verticalAlign = style.verticalAlign;
    if (run.verticalAlign == VerticalAlign::ByLength && !isRaisedWithItsBlock(label))
        run.raise = style.resolveLength(style.raise, run.lineHeight);
    run.surroundingSize = label ? findSurroundingSize(label, style) : style.fontSize;
    return run;
}

void InlineText::addRun(BaseLabel* label) {
    if (runs.size() > 1 && isSameText(runs[runs.size() - 2].label, label)) {
        // The parent is the same, so whatever was found by walking up from it holds here too, and
        // so do the glyph tables. What depends on where the run begins and ends must be cleared,
        // as noteFrames adds to it.
        InlineRun run = runs[runs.size() - 2];
        run.label = label;
        run.firstItem = run.lastItem = -1;
        run.frameBefore = run.frameAfter = run.marginAfter = run.above = run.below = 0;
        run.box = nullptr;
        runs.push_back(run);
        return;
    }
    InlineRun run = makeRun(label);
    const CSSStyle& style = *run.style;
    run.textAlign = findTextAlign(label, style);
    for (BaseLabel* outer = label; outer; outer = outer->getParent())
        noteAncestor(run, *outer);
    run.isOneEmColumn = isOneEmColumn(label);
    if (run.ruby && run.isAnnotation) run.surroundingSize = styleOf(run.ruby).fontSize;
    hasOtherLetters |= style.changesLetters();
    hasRuby |= run.ruby != nullptr;
    hasMoved |= run.isMoved;
    hasMark |= run.mark != nullptr;
    runs.push_back(run);
}

// A picture's own frame belongs to its place.
void InlineText::noteFrames(InlineRun& run, int index) {
    // The new run is already in the list, so the one before it is the last but one. It ends here.
    if (runs.size() > 1) runs[runs.size() - 2].lastItem = index - 1;
    const BaseLabel* inner = run.label;
    if (!inner || run.ruby) return;
    // When the range begins in the middle of a label, the front of its frame stands further up and
    // must not show again. With -1 no index matches, and getFrameBefore answers 0.
    run.firstItem = index > first || inner->getStartIndex() == first ? index : -1;
    const BaseLabel* label = inner->getKind() == TagKind::LabelText ? inner->getParent() : inner;
    if (label && label->getKind() == TagKind::Img) label = label->getParent();
    for (; label && !label->isSpecialBlock() && !label->isShownAsBlock(); label = label->getParent()) {
        const CSSStyle* style = label->getComputedStyle();
        const auto margin = [&](Side side) {
            return label->is(LabelRole::AtSide) ? 0 : style->getMargin(side, 0);
        };
        // Going outwards, the outermost box is the one that stays, while the room above and below
        // adds up over nested ones.
        if (label->isInlineBox()) {
            run.box = label;
            run.above += InlineBox::edgeOf(*label, SideTop);
            run.below += InlineBox::edgeOf(*label, SideBottom);
        }
        // Tags that begin with the same element add up before its first letter. A negative margin
        // may use up the padding but gives no room back: padding of 4 and a margin of -6 make 0.
        if (label->getStartIndex() == inner->getStartIndex())
            run.frameBefore += std::max(style->getFrame(SideLeft, 0) + margin(SideLeft), 0.0f);
        if (label->getEndIndex() != inner->getEndIndex()) continue;
        run.frameAfter += std::max(style->getFrame(SideRight, 0), 0.0f);
        run.marginAfter += std::max(margin(SideRight), 0.0f);
    }
    hasBoxes |= run.box != nullptr;
    hasFrames |= hasBoxes || run.frameBefore + run.frameAfter + run.marginAfter > 0;
}

// To the width that their style asks for. A picture takes that by itself.
void InlineText::widenBoxes(float blockWidth) {
    for (size_t start = 0; start < runs.size(); ++start) {
        const BaseLabel* box = runs[start].box;
        // Once for each box, at its first run, and not where the box began before the range.
        if (!box || runs[start].firstItem < 0 || (start > 0 && runs[start - 1].box == box)) continue;
        if (!(*this)[runs[start].firstItem].isText()) continue;
        const int end = findBoxEnd(runs[start].firstItem);
        const CSSStyle& style = *box->getComputedStyle();
        // The measured width holds the box's own edges too. Without them the words remain, to be
        // compared with the width that the style asks for.
        const float edges = style.getBoxEdge(SideLeft, 0) + style.getBoxEdge(SideRight, 0);
        const auto [before, after] =
            InlineBox::findBlanks(style, widthWithFrames(runs[start].firstItem, end) - edges, blockWidth);
        // Words that fill their column, such as the answers to choose from, don't touch the next ones.
        const bool isColumn = style.width.unit == CSSLength::Percent && style.getWidth(blockWidth) > 0 &&
                              !box->hasBackgroundOrBorder();
        // Both blanks together come to at least half the font size. With a size of 16 and 3 before
        // the words, at least 5 go behind them.
        const float least = isColumn ? style.fontSize / 2 - before : 0;
        runs[start].frameBefore += before;
        runs[static_cast<size_t>((*this)[end].run)].marginAfter += std::max(after, least);
    }
}

int InlineText::findBoxEnd(int index) const {
    // A box that goes on from the element before doesn't begin here. The answer is then index - 1,
    // an empty range for the caller.
    const bool begins = hasBoxes && runOf(index).box && (index == first || !isInsideBox(index - 1));
    int end = begins ? runOf(index).lastItem : index - 1;
    // Jumps from run to run, so the runs' lastItem must be known. It stops at the end of the
    // range, where isInsideBox says no.
    while (begins && isInsideBox(end))
        end = runOf(end + 1).lastItem;
    return end;
}

float InlineText::widthWithFrames(int from, int to) const {
    float width = widthOf(from, to);
    for (int i = from; i <= to; i = runOf(i).lastItem + 1)
        width += getFrameBefore(i) + getFrameAfter(runOf(i).lastItem) + getMarginAfter(runOf(i).lastItem);
    return width;
}

// The plain letters with which a run goes on: most of a book. Answers where there is anything else.
size_t InlineText::addLetters(size_t k, int runIndex) {
    const InlineRun& run = runs[static_cast<size_t>(runIndex)];
    GlyphTable* glyphs = run.glyphs[true];
    const BaseElement* const* const source = elements->data() + first;
    // Without a table for Western characters nothing is taken: prepare fetches it when the run's
    // first such character comes by. Until then, and for whatever stops the loop, the long way in
    // prepare does the work.
    for (; glyphs && k < items.size(); ++k) {
        const BaseElement* element = source[k];
        if (!element || element->getLabel() != run.label || element->isMarked()) break;
        const char32_t character = getCharacter(*element);
        // A space behind a space is left to prepare, which decides whether it shows. There is an
        // element before this one, since prepare calls this only once it has a run.
        const bool isLetter = character > U' ' || (character == U' ' && characters[k - 1] != U' ');
        if (!isLetter || character >= 0x7F) break;
        characters[k] = character;
        items[k] = {.glyph = &(*glyphs)[character],
                    .run = runIndex,
                    .classes = static_cast<uint16_t>(characterClasses[character] & ~wideClasses),
                    .type = ElementType::Text,
                    .isWestern = true};
    }
    return k;
}

void InlineText::prepare(const ElementList& list, int from, int to, float blockWidth) {
    elements = &list;
    first = from;
    last = std::min(to, static_cast<int>(list.size()) - 1);
    lineEnd = last + 1;
    // A range that ends before it begins gives empty arrays, and the passes below find nothing to
    // do.
    size_t count = static_cast<size_t>(std::max(0, last - first + 1));
    items.assign(count, {});
    characters.resize(count);
    places.assign(count, {});
    runs.clear();
    quoted.clear();
    // Empty means not yet found, so canBreakAfter works them out anew for this range.
    breaks.clear();
    hasSpacesBetween = hasOwnBreaks = hasOtherLetters = hasTurned = isTurned = hasRuby = hasMoved = hasMark =
        hasFrames = hasBoxes = false;

    BaseLabel* label = nullptr;
    InlineRun* run = nullptr;
    int runIndex = 0;
    bool mayHaveJoined = false, hasQuotes = false;
    int westernClasses = WesternClass;
    for (size_t k = 0; k < count; ++k) {
        if (run) k = addLetters(k, runIndex);
        if (k == count) break;
        const BaseElement* element = list[static_cast<size_t>(first) + k];
        if (!element) {
            characters[k] = IdeographicSpace;
            // The item keeps its default run 0, and runOf must find one there even when the range
            // begins with an empty place.
            if (runs.empty()) addRun(label);
            run = &runs.back();
            continue;
        }
        if (!run || element->getLabel() != label) {
            label = element->getLabel();
            addRun(label);
            noteFrames(runs.back(), first + static_cast<int>(k));
            // Taken again after addRun, which may have moved the runs to other memory.
            run = &runs.back();
            runIndex = static_cast<int>(runs.size()) - 1;
            run->isInAnswerBox = element->isInAnswerBox();
            const BaseLabel* tag = element->getTagLabel();
            westernClasses = tag ? tag->getWesternClasses() : WesternClass;
        }
        InlineItem& item = items[k];
        item.run = runIndex;
        item.type = element->getType();
        if (element->followsSpace()) item.followsSpace = hasSpacesBetween = true;
        hasOwnBreaks |= element->mayStartLine();
        if (!element->isText()) {
            characters[k] = IdeographicSpace;
            if (item.type == ElementType::Br) lineEnd = std::min(lineEnd, first + static_cast<int>(k));
            continue;
        }

        const char32_t character = getCharacter(*element);
        characters[k] = character;
        // Only a rough question, to save the pass over texts in which nothing can join.
        mayHaveJoined |= mayJoin(character, character);
        hasTurned |= isRightToLeft(character);
        if (character < characterClasses.size()) item.classes = characterClasses[character];
        const bool western = item.isWestern = item.classes & westernClasses;
        if (western) item.classes &= ~wideClasses;
        bool isCollapsed = character == ' ' && run->style->whiteSpace != WhiteSpace::Pre &&
                           (k == 0 || characters[k - 1] == ' ');
        if (isCollapsed) {
            // A glyph without width and not a null, so that the item still counts as text. Of
            // three spaces in a row the first keeps its width, and the other two end here.
            item.glyph = &NoGlyph;
            item.classes = WhiteSpaceClass;
            continue;
        }
        if (element->isRestOfTab() && run->style->whiteSpace == WhiteSpace::Pre) {
            // The tab's first element gets the whole width up to the tab stop, the rest none. The
            // second element marks the first; the third finds NoGlyph before it and marks nothing,
            // so one tab moves the text once.
            if (k > 0 && items[k - 1].glyph != &NoGlyph) items[k - 1].isTab = true;
            item.glyph = &NoGlyph;
            continue;
        }
        if (!run->glyphs[western]) run->glyphs[western] = &fonts->get(*run->style, western);
        item.glyph = &(*run->glyphs[western])[character];
        hasQuotes |= !element->getQuotes().isEmpty();
    }
    if (!runs.empty()) runs.back().lastItem = last;
    // The order counts. Changed and joined letters replace the glyph, so quotes, which widen a
    // copy of it, come after them. Boxes are measured when the glyphs and the spaces around marks
    // are settled.
    if (hasTurned) findDirection();
    hasOtherLetters |= hasTurned;
    if (hasOtherLetters) changeLetters();
    if (mayHaveJoined) joinCharacters();
    for (size_t k = 0; k < count && hasQuotes; ++k)
        if (items[k].isText() && !list[static_cast<size_t>(first) + k]->getQuotes().isEmpty())
            addQuotes(items[k], *list[static_cast<size_t>(first) + k]);
    if (hasMark) partMarks();
    if (hasBoxes) widenBoxes(blockWidth);
    if (hasRuby) writeOutPictureRubies();
}

// The note of a picture stands behind it: lines keep no room above one.
void InlineText::writeOutPictureRubies() {
    for (const InlineItem& item : items) {
        const BaseLabel* ruby = item.type == ElementType::Image ? runs[item.run].ruby : nullptr;
        if (!ruby) continue;
        auto run = runs.begin() + item.run;
        // The picture needn't be the first thing in its ruby, so back to where the ruby begins and
        // then over all its neighbouring runs.
        while (run != runs.begin() && (run - 1)->ruby == ruby)
            --run;
        for (; run != runs.end() && run->ruby == ruby; ++run) {
            run->ruby = nullptr;
            run->isAnnotation = false;
            run->surroundingSize = run->fontSize;
        }
    }
}

void InlineText::addQuotes(InlineItem& item, const BaseElement& element) {
    // A copy, since the glyph in the table serves other places too. A deque keeps its address
    // while more are added at the end. A letter of 16 with a mark of 8 before it takes 24 and has
    // no blank left on that side.
    GlyphMetrics& both = quoted.emplace_back(*item.glyph);
    const auto add = [&](const std::vector<BaseElement::Mark>& marks, float& blank) {
        for (const BaseElement::Mark& mark : marks) {
            both.advance += fonts->get(styleOf(mark.label), mark.isWestern())[mark.character].advance;
            blank = 0;
        }
    };
    add(element.getMarksBefore(), both.leftBlank);
    add(element.getMarksAfter(), both.rightBlank);
    item.glyph = &both;
}

// Books put no spaces around a number that they move into the margin. Here it stands among the words.
void InlineText::partMarks() {
    for (size_t k = 1; k < items.size(); ++k) {
        const bool isBeside = runs[items[k].run].mark != runs[items[k - 1].run].mark;
        if (!isBeside || !items[k].isText() || !items[k - 1].isText()) continue;
        // No gap before a comma or where a space already stands.
        const bool closes = isLineStartForbidden(characters[k]) || isSpaceChar(characters[k]);
        if (!closes && !isSpaceChar(characters[k - 1])) items[k].followsSpace = hasSpacesBetween = true;
    }
}

// As its first letter has it.
void InlineText::findDirection() {
    for (const char32_t character : characters) {
        // Digits and most punctuation have no direction of their own here and are passed over, so
        // a number at the start doesn't decide.
        const bool isLetter = u_charDirection(static_cast<UChar32>(character)) == U_LEFT_TO_RIGHT;
        isTurned = isRightToLeft(character);
        if (isLetter || isTurned) return;
    }
}

char32_t InlineText::findJoinedForm(size_t letter) const {
    // The form depends on the neighbours, as far as ArabicReach on both sides, but not across a
    // space, even one without an element. Runs don't matter: letters join across tags.
    size_t start = letter, end = letter + 1;
    while (start > 0 && letter - start < ArabicReach && !items[start].followsSpace)
        --start;
    while (end < items.size() && end - letter <= ArabicReach && !items[end].followsSpace)
        ++end;
    return findArabicForm({characters.data() + start, end - start}, letter - start);
}

void InlineText::changeLetters() {
    for (size_t k = 0; k < items.size(); ++k) {
        InlineItem& item = items[k];
        const CSSStyle& style = *runs[item.run].style;
        if (!item.isText() || item.glyph == &NoGlyph) continue;
        if (isArabicLetter(characters[k])) {
            const char32_t shown = findJoinedForm(k);
            // A letter for which no form is found takes no room.
            item.glyph = shown ? &fonts->get(style, item.isWestern)[shown] : &NoGlyph;
        }
        if (!style.changesLetters()) continue;
        const int index = first + static_cast<int>(k);
        // The neighbours come from the whole list, so a word that goes on beyond the range is seen
        // as such. Only the glyph changes: characters keeps the document's letter, by which lines
        // break.
        const ShownLetter shown = getShownLetter(element(index), getElementAt(*elements, index - 1),
                                                 getElementAt(*elements, index + 1), style);
        if (shown.isSmallCapital)
            item.glyph = &fonts->getSmallCapitals(style, smallCapitalSize(style.fontSize))[shown.character];
        else if (shown.character != characters[k])
            item.glyph = &fonts->get(style, item.isWestern)[shown.character];
    }
}

// They stand in the place of the first; the others take no room. Lines break around an emoji as around an
// ideograph.
void InlineText::joinCharacters() {
    constexpr char32_t anyEmoji = U'😀', asPicture = 0xFE0F;
    for (size_t k = 0, end = 0; k < items.size(); k = end) {
        const auto belongs = [&](size_t next) {
            return next < items.size() && items[next].isText() && items[next].run == items[k].run &&
                   !items[next].followsSpace;
        };
        end = k + 1;
        if (!items[k].isText() || !mayJoin(characters[k], belongs(end) ? characters[end] : 0)) continue;
        // Offers as many characters as may join, within one run and without a space between them.
        // findJoined says how many it takes; with none, the loop goes on at the next character.
        while (end - k < MostJoined && belongs(end))
            ++end;
        const JoinedCharacters joined = fonts->findJoined({&characters[k], end - k});
        end = k + std::max<size_t>(joined.length, 1);
        if (joined.length == 0) continue;
        const bool isEmoji = joined.shown >= FontFace::FirstPicture;
        const bool western = !isEmoji && items[k].is(WesternClass);
        items[k].glyph = &fonts->get(*runs[items[k].run].style, western)[joined.shown];
        for (size_t next = k + 1; next < end; ++next)
            items[next].glyph = &NoGlyph;
        for (size_t next = k; next < end && isEmoji; ++next) {
            items[next].classes = 0;
            // When five characters join into one picture, the first stands as an emoji and the
            // other four as variation selectors, which belong to what precedes them. So the
            // line-break rules see a single emoji, whatever its parts were.
            characters[next] = next == k ? anyEmoji : asPicture;
        }
    }
}

float InlineText::getSpaceWidth(int index) const {
    const InlineRun& run = runOf(index);
    GlyphTable& glyphs = fonts->get(*run.style, hasCharacterClass(U' ', WesternClass));
    return glyphs[U' '].advance + run.letterSpacing + run.wordSpacing;
}

float InlineText::widthOf(int from, int to) const {
    float width = 0;
    for (int i = from; i <= to; ++i) {
        // A space before the first element isn't counted. Tabs are measured from there too, as the
        // width so far is their distance.
        if (i > from && (*this)[i].followsSpace) width += getSpaceWidth(i);
        width += getAdvance(i, width);
    }
    return width;
}

// Where the text behind the tab stands.
float InlineText::findTabStop(int index, float distance) const {
    constexpr float columns = 8, leastGap = 0.5f;
    const float space = getSpaceWidth(index), width = columns * space;
    // With spaces of 5, stops are 40 apart. From 37 the text goes on at 40; from 38 less than half
    // a space would remain, so it goes on at 80. Without a width the tab takes nothing, and
    // nothing is divided by 0.
    return width > 0 ? (std::floor((distance + leastGap * space) / width) + 1) * width : distance;
}

// A line may end before such a space where it could end behind one that has an element.
void InlineText::findBreaksAroundSpaces() {
    std::vector<char32_t> spaced;
    spaced.reserve(2 * characters.size());
    for (size_t k = 0; k < characters.size(); ++k) {
        spaced.push_back(characters[k]);
        if (k + 1 < items.size() && items[k + 1].followsSpace) spaced.push_back(U' ');
    }
    findLineBreaks(spaced, breaks);
    // Takes the answer behind the space instead of the one before it. For "a b" with no element
    // for the space, a gets the answer at place 1 and b the one at place 2. As place is never less
    // than k, no answer is overwritten before it is read.
    for (size_t k = 0, place = 0; k < characters.size(); ++k, ++place) {
        if (k + 1 < items.size() && items[k + 1].followsSpace) ++place;
        breaks[k] = breaks[place];
    }
    breaks.resize(characters.size());
}

void InlineText::findBreaks() {
    if (hasSpacesBetween)
        findBreaksAroundSpaces();
    else
        findLineBreaks(characters, breaks);

    // The Chinese rules take an apostrophe for a closing quote and would part "don't".
    for (size_t k = 1; k + 1 < characters.size(); ++k) {
        bool insideWord = characters[k] == Apostrophe && isAsciiLetter(characters[k - 1]) &&
                          items[k + 1].isText() && hasCharacterClass(characters[k + 1], WesternClass) &&
                          !isSpaceChar(characters[k + 1]) && !items[k + 1].followsSpace;
        if (insideWord) breaks[k] = false;
    }
    for (size_t k = 1; hasOwnBreaks && k < items.size(); ++k)
        if (const BaseElement* element = (*elements)[static_cast<size_t>(first) + k])
            breaks[k - 1] |= element->mayStartLine();
    // Such as "[Pg 14]".
    constexpr int longestNumber = 12;
    // Comes last, so that even a break which the book allows doesn't part a short mark. The answer
    // at k - 1 is for the gap before k.
    for (size_t k = 1; hasMark && k < items.size(); ++k) {
        const BaseLabel* mark = runs[items[k].run].mark;
        if (mark && mark == runs[items[k - 1].run].mark &&
            mark->getEndIndex() - mark->getStartIndex() < longestNumber)
            breaks[k - 1] = false;
    }
}

}
