#include "engine/layout/LineFiller.h"

#include "engine/css/CSSStyle.h"
#include "engine/forms/CFormElement.h"
#include "engine/layout/Hyphenator.h"
#include "engine/layout/Tolerance.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/ImageElement.h"
#include "engine/model/VideoElement.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/text/Characters.h"

#include <algorithm>

namespace engine {

namespace {

// Before it no address is parted: the dot of "(etc.)" is none of an address.
bool endsWord(char32_t character) {
    return hasCharacterClass(character, PunctuationOrSpaceClass | LineStartForbiddenClass) &&
           !isUrlSeparator(character);
}

constexpr float RubyGap = 0.2f;         // in em
constexpr float SuperscriptLift = 0.5f; // in em
constexpr int LongestHyphenated = 29;
constexpr int ShortestHyphenated = 5;
constexpr float MinHyphenationRoom = 2; // in em

// Such as "ä", its two dots alone, or "ﬁ".
bool isOtherLetter(char32_t character) {
    return (character >= 0xC0 && character < 0x2000) || (character >= 0xFB00 && character <= 0xFB06);
}

bool isHeading(TagKind kind) { return kind >= TagKind::H1 && kind <= TagKind::H6; }

// In large print the text is as large as a title, but it goes on in the next block.
bool isAmongEquals(const BaseLabel& block) {
    const float size = block.getComputedStyle()->fontSize;
    for (const auto step : {&BaseLabel::getPreviousSibling, &BaseLabel::getNextSibling}) {
        constexpr int farthest = 4; // empty lines and the space between tags may part them
        const BaseLabel* other = (block.*step)();
        for (int i = 0; other && i < farthest; ++i, other = (other->*step)()) {
            const CSSStyle* style = other->getComputedStyle();
            const bool isText = isBlockTag(other->getKind()) && !isHeading(other->getKind());
            if (isText && style && same(style->fontSize, size)) return true;
        }
    }
    return false;
}

// How far a box reaches above and below the baseline.
struct BoxReach {
    float above;
    float below;
};

BoxReach reachOf(const InlineRun& run, float height) {
    float size = run.fontSize;
    switch (run.verticalAlign) {
    case VerticalAlign::Super: {
        float above = 0.85f * run.surroundingSize + 0.25f * height;
        return {above, height - above};
    }
    case VerticalAlign::Sub:
        return {0.75f * height, 0.25f * height};
    case VerticalAlign::Top:
        return {0.85f * size, height - 0.85f * size};
    case VerticalAlign::Middle:
        return {0.35f * size + 0.5f * height, 0.5f * height - 0.35f * size};
    case VerticalAlign::Bottom:
        return {height - 0.15f * size, 0.15f * size};
    case VerticalAlign::ByLength:
        return {height + run.raise, -run.raise};
    default:
        return {height, 0};
    }
}

// How much deeper a box hangs than letters do.
float overhangOf(const InlineRun& run, BoxReach reach) {
    return std::max(reach.below - 0.15f * run.fontSize, 0.0f);
}

// How far a text's own baseline lies below the line's.
float textShift(const InlineRun& run) {
    float smaller = run.surroundingSize - run.fontSize;
    switch (run.verticalAlign) {
    case VerticalAlign::Super:
        return -0.85f * smaller - 0.25f * run.fontSize;
    case VerticalAlign::Sub:
        return 0.25f * run.fontSize;
    case VerticalAlign::Top:
        return -0.85f * smaller;
    case VerticalAlign::Middle:
        return -0.35f * (run.fontSize - run.surroundingSize);
    case VerticalAlign::Bottom:
        return 0.15f * -smaller;
    case VerticalAlign::ByLength:
        return -run.raise;
    default:
        return 0;
    }
}

}

LaidLine LineFiller::fill(int from, int to) {
    first = from;
    last = to;
    line.next = first;
    x = area.left;
    for (int index = first; index <= last; ++index) {
        const InlineRun& next = text.runOf(index);
        if (&next != run) startRun(next);
        if (index == first && request.paragraphStart) indent();
        if (text[index].followsSpace && index > first) placeSpaceBefore(index);

        if (next.ruby && !next.isAnnotation && !next.isParenthesis) {
            int after = placeRuby(index);
            if (after == index) {
                wasBroken = true;
                line.end = LineEnd::Broken;
                break;
            }
            line.next = after;
            index = after - 1;
            continue;
        }
        if (text.hasFramedRuns()) x += frameBefore(index);
        Placed placed = place(index);
        if (placed == Placed::No) return refuse();
        if (placed == Placed::LineFull) break;
    }

    line.laid = line.next > first;
    if (!line.laid) return line;
    findBaseline();
    settleHeights();
    const bool isTooHighBesideFloat =
        !request.fullWidth && !options.anyHeight && exceeds(lowestBox, area.bottom);
    if (isTooLow(lowestBox) || isTooHighBesideFloat) return refuse();
    align();
    line.places = text.getPlaces(first, line.next);
    return std::move(line);
}

void LineFiller::startRun(const InlineRun& next) {
    if (!run || next.style != run->style) previous = -1;
    run = &next;
    line.gap = next.halfLeading;
    if (next.isInAnswerBox) line.kind = LineKind::Answer;
    runBaseline = baselineOf(next);
}

// Of the run's text, if nothing on the line is taller.
float LineFiller::baselineOf(const InlineRun& textRun) const {
    switch (request.margin) {
    case MarginStatus::PageTop:
        // On a fixed page there is nothing to save above the first line.
        if (textRun.style->keepsPixelUnits())
            return request.top + (textRun.lineHeight - textRun.fontSize) * 0.5f + 0.9f * textRun.fontSize;
        return request.top + textRun.fontSize;
    case MarginStatus::InsideBlock:
        return request.top + textRun.lineHeight;
    default:
        return request.top + (textRun.lineHeight - textRun.fontSize) * 0.5f + textRun.fontSize;
    }
}

// At the top of a page nothing is refused: the next one has no more room.
bool LineFiller::isTooLow(float y) const {
    return exceeds(y, area.bottom) && request.margin != MarginStatus::PageTop && !options.anyHeight;
}

LaidLine LineFiller::refuse() const {
    LaidLine refused;
    refused.next = first;
    return refused;
}

// Signatures, dates and the like, whose margin, or that of a box around them alone, sets them apart.
bool LineFiller::standsFarIn(const BaseLabel& block) const {
    constexpr float farIn = 6; // in em
    float margin = 0;
    for (const BaseLabel* box = &block; box && box->getKind() != TagKind::Body; box = box->getParent()) {
        const bool holdsMore =
            box->getStartIndex() != block.getStartIndex() || box->getEndIndex() != block.getEndIndex();
        const CSSStyle* style = box->getComputedStyle();
        if (holdsMore || !style) break;
        margin += style->getBoxEdge(SideLeft, page.contentWidth);
    }
    return margin >= farIn * block.getComputedStyle()->fontSize;
}

// Titles have no use for an indent that their book doesn't ask for, signatures and notes at a side no room.
bool LineFiller::needsNoIndent(const BaseLabel& block) const {
    constexpr float narrowBox = 8, smallestTitle = 1.4f; // in em
    const CSSStyle& style = *block.getComputedStyle();
    const bool isNarrow = request.fullWidth && area.width() < narrowBox * style.fontSize &&
                          area.width() < page.contentWidth / 2;
    const bool isTitle = style.fontSize > smallestTitle * static_cast<float>(style.baseFontSize);
    return isNarrow || (isTitle && !isAmongEquals(block)) || standsFarIn(block);
}

// By the size of the block's letters, whatever the first ones are.
void LineFiller::indent() {
    int textAlign = run->textAlign;
    if (textAlign == TextAlign::Right || textAlign == TextAlign::Center) return;
    const BaseLabel* block = run->label;
    while (block && !block->isShownAsBlock())
        block = block->getParent();
    const CSSStyle* style = block ? block->getComputedStyle() : nullptr;
    if (style && !run->style->isDeclared(CSSPropertyId::TextIndent) && needsNoIndent(*block)) return;
    if (!style) style = run->style;
    // A signature stands as far to the right as its book asks, and other text has half of the line.
    const float declared = style->resolveLength(run->style->textIndent, page.contentWidth);
    const float asked = declared > 0 ? std::max(declared - measureNarrowBlanks(), 0.0f) : declared;
    const float half = area.width() / 2, start = asked > half ? measureStart(area.width()) : 0;
    const float needed = std::max(start < area.width() ? start : half, 2 * run->fontSize);
    x += std::min(asked, std::max(area.width() - needed, 0.0f));
    const float pageMargin = (page.width - page.contentWidth) / 2;
    if (!style->keepsPixelUnits()) x = std::max(x, std::min(area.left, pageMargin - run->fontSize / 2));
}

// Of the no-break spaces by which converters indent a paragraph, as its style sheet does.
float LineFiller::measureNarrowBlanks() const {
    constexpr int fewest = 4;
    int end = first;
    while (end <= text.lastIndex() && text[end].isText() && text.character(end) == 0xA0)
        ++end;
    return end - first < fewest ? 0 : static_cast<float>(end - first) * text[first].glyph->advance;
}

// How wide the text is up to its first break, at most as wide as told.
float LineFiller::measureStart(float most) const {
    float width = 0;
    for (int i = first; i <= text.lastIndex() && text[i].type != ElementType::Br && width < most; ++i)
        width += text[i].isText() ? text[i].glyph->advance + text.runOf(i).letterSpacing +
                                        (text[i].followsSpace ? text.getSpaceWidth(i) : 0)
                                  : most;
    return std::min(width, most);
}

// No: nothing of the line fits here.
LineFiller::Placed LineFiller::place(int index) {
    const InlineItem& item = text[index];
    Rect& at = text.place(index);
    if (item.type == ElementType::Br) {
        // A break after text adds no height; one alone makes an empty line.
        if (index == first) claims.push_back({index, request.top + run->fontSize});
        at.left = at.right = x;
        line.next = index + 1;
        return Placed::LineFull;
    }
    if (item.isText()) {
        if (isTooLow(runBaseline)) return Placed::No;
        if (run != claimingRun) claimBaseline(index);
        placeText(index);
    } else if (isBox(item.type)) {
        placeBox(index);
    } else {
        at.left = at.right = x;
    }

    if (options.rightMost && exceeds(at.right, *options.rightMost)) return Placed::No;
    const bool mayBeFramed = text.hasFramedRuns();
    if (mayBeFramed) x += frameAfter(index, x);
    bool fits = options.mayOverflow || !exceeds(x, area.right);
    if (!fits) {
        bool endsWithSpace = isWhiteSpace(text.character(index)) && (index == last || canBreakAfter(index));
        if (endsWithSpace) {
            line.next = index + 1;
            wasBroken = index < last;
            line.end = wasBroken ? LineEnd::Broken : LineEnd::LastOfRun;
            return Placed::LineFull;
        }
        breakLine(index);
        if (!run->isUnwrappedCode) return Placed::LineFull;
        options.mayOverflow = true;
        wasBroken = false;
    }
    if (mayBeFramed) x += text.getMarginAfter(index);
    if (run->isInAudio) line.kind = LineKind::Audio;
    if (run->isUnwrappedCode) line.kind = LineKind::Code;
    line.next = index + 1;
    line.end = LineEnd::LastOfRun;
    if (item.is(CJKStopMarkClass) && item.isText()) squeezable.emplace_back(index, item.glyph->rightBlank);
    previous = index;
    afterRuby = false;
    if (leavesNoRoomForWords(index)) {
        wasBroken = true;
        return Placed::LineFull;
    }
    return run->isOneEmColumn ? Placed::LineFull : Placed::Yes;
}

// Wide pages have signatures and the like far to the right. Here they stand as far as leaves them whole.
float LineFiller::frameBefore(int index) const {
    const float wanted = text.getFrameBefore(index);
    const float usual = area.width() / 4;
    if (wanted <= usual) return wanted;
    float free = area.right - x;
    for (int i = index; i <= last && free >= 0 && text[i].type != ElementType::Br; ++i) {
        if (text[i].followsSpace && i > index) free -= text.getSpaceWidth(i);
        if (text[i].isText()) free -= text[i].glyph->advance + text.runOf(i).letterSpacing;
    }
    const bool isWhole = free >= 0 && index == first;
    return std::min(wanted, isWhole ? free : std::max(free, usual));
}

// Behind an element that ends there.
float LineFiller::frameAfter(int index, float right) const {
    return std::min(text.getFrameAfter(index), std::max(area.width() / 4, area.right - right));
}

// A high picture that fills its line but for a letter or two: a caption begins below it.
bool LineFiller::leavesNoRoomForWords(int index) const {
    const bool isSpace = text[index].isText() && isWhiteSpace(text.character(index));
    const int picture = isSpace ? index - 1 : index;
    if (picture != first || text[picture].type != ElementType::Image || index == last) return false;
    const bool isWordNext =
        text[index + 1].isText() && !hasCharacterClass(text.character(index + 1), PunctuationOrSpaceClass);
    return isWordNext && text.place(picture).height() > 3 * run->fontSize &&
           area.right - x < 2 * run->fontSize;
}

void LineFiller::claimBaseline(int index) {
    claimingRun = run;
    float own = runBaseline;
    if (run->verticalAlign == VerticalAlign::Super)
        own -= SuperscriptLift * run->fontSize;
    else if (run->verticalAlign == VerticalAlign::ByLength) // first into the room between the lines
        own += std::max(0.0f, run->raise - (run->lineHeight - run->fontSize));
    else if (run->verticalAlign != VerticalAlign::Baseline && run->verticalAlign != VerticalAlign::Sub)
        own = std::max(own, own - textShift(*run));
    claims.push_back({index, own, run});
}

// A picture or a large word that goes to the next line leaves no room behind in this one.
void LineFiller::findBaseline() {
    float level = request.top; // the baseline, were it not for subscripts
    bool isAllRaised = true;
    baseline = request.top;
    for (const Claim& claim : claims) {
        if (claim.index >= line.next) break;
        const int align = claim.text ? claim.text->verticalAlign : VerticalAlign::Baseline;
        level = std::max(level, claim.baseline);
        baseline = std::max(baseline, align == VerticalAlign::Sub ? level + textShift(*claim.text) : level);
        if (claim.text && align != VerticalAlign::Super) isAllRaised = false;
    }
    // With nothing to stand beside, a superscript would reach into the line above.
    const InlineRun& lastRun = text.runOf(line.next - 1);
    if (isAllRaised && lastRun.verticalAlign == VerticalAlign::Super)
        baseline = std::max(baseline, baselineOf(lastRun));
}

void LineFiller::placeSpaceBefore(int index) {
    x += text.getSpaceWidth(index);
    previous = -1;
}

void LineFiller::placeText(int index) {
    const InlineItem& item = text[index];
    Rect& at = text.place(index);
    if (run->isParenthesis) {
        at.left = at.right = x;
        return;
    }
    if (afterRuby) x -= RubyGap * run->fontSize;
    if (index == first && item.is(LineEndForbiddenClass)) x -= item.glyph->leftBlank;

    // Two marks side by side share the blank between them.
    if (item.is(CJKPunctuationClass) && previous >= 0 && text[previous].is(CJKPunctuationClass)) {
        float half = (text[previous].glyph->rightBlank + item.glyph->leftBlank) * 0.5f;
        if (text[previous].is(CJKStopMarkClass) && !squeezable.empty()) squeezable.pop_back();
        text.place(previous).right -= half;
        x -= half;
    }
    at.left = x;
    if (item.glyph->advance > 0) x += item.glyph->advance + run->letterSpacing;
    if (item.is(SpaceClass)) x += run->wordSpacing;
    if (item.isTab) x = area.left + text.findTabStop(index, at.left - area.left);
    at.right = x;
}

ImageSize LineFiller::measureBox(const BaseElement& element) const {
    bool atPageTop = request.margin == MarginStatus::PageTop;
    ImageRoom room;
    room.width = area.width();
    room.height = area.bottom - (atPageTop ? std::max(area.top, request.top) : area.top);
    if (area.height() <= page.height / 2 && !(atPageTop && request.fullWidth))
        room.height = page.contentHeight;
    room.mustFit = true;
    room.isInline = true;
    const PictureEdges edges = findPictureEdges(element, area.width());
    room.sideEdges = edges.left + edges.right;
    room.width -= room.sideEdges;
    room.height -= edges.top + edges.bottom;
    if (element.getType() == ElementType::Image) {
        const auto& image = static_cast<const ImageElement&>(element);
        const std::optional<ImageSize> size = fitImage(image, *run->style, page, room);
        return size ? *size : fitAltText(image, *run->style, text.getFonts(), area.width());
    }
    if (element.getType() == ElementType::SVG)
        return fitDrawing(static_cast<const CSVGLabel&>(*element.getTagLabel()), page, room.width,
                          room.height);
    if (element.getType() == ElementType::Video)
        return fitVideo(static_cast<const VideoElement&>(element), *run->style, page, room);
    if (element.getType() != ElementType::TextInput)
        return fitControl(static_cast<const CFormElement&>(element), run->fontSize, room);
    int width = static_cast<const CTextInputElement&>(element).getPreferredWidth(area.width(), run->fontSize);
    return {std::min(static_cast<float>(width), area.width()), std::trunc(run->fontSize)};
}

void LineFiller::placeBox(int index) {
    const BaseElement& element = text.element(index);
    ImageSize size = measureBox(element);
    const PictureEdges edges = findPictureEdges(element, area.width());
    BoxReach reach = reachOf(*run, size.height + edges.top + edges.bottom);
    float top = request.top;
    bool insideBlock = request.margin == MarginStatus::InsideBlock;
    if (insideBlock) {
        const Rect& before = request.previousLine;
        if (top > before.top && top <= before.bottom) top = before.bottom;
        top += (run->lineHeight - run->fontSize) * 0.5f;
    }
    float boxBaseline = top + reach.above;
    claims.push_back({index, boxBaseline});
    x += edges.left;
    text.place(index) = {x, boxBaseline - reach.above + edges.top, x + size.width,
                         boxBaseline + reach.below - edges.bottom};
    x += size.width + edges.right;
    if (element.getType() == ElementType::Video) line.kind = LineKind::Video;
    if (element.getType() == ElementType::Image &&
        static_cast<const ImageElement&>(element).getFormat() == ImageFormat::Gif)
        line.kind = LineKind::AnimatedImage;
}

// Base and annotation go above each other as one piece. Answers the element after them, or the index itself
// when the line is full.
int LineFiller::placeRuby(int index) {
    const BaseLabel* ruby = run->ruby;
    auto belongs = [&](int i) { return i <= last && text.runOf(i).ruby == ruby; };
    auto isNote = [&](int i) { return text.runOf(i).isAnnotation || text.runOf(i).isParenthesis; };
    int notes = index;
    while (belongs(notes) && !isNote(notes))
        ++notes;
    int end = notes;
    while (belongs(end) && isNote(end))
        ++end;

    auto widthAt = [&](int i) {
        return text[i].isText() && !text.runOf(i).isParenthesis ? text[i].glyph->advance : 0;
    };
    auto widthOf = [&](int from, int to) {
        float width = 0;
        for (int i = from; i < to; ++i)
            width += widthAt(i);
        return width;
    };
    const bool startsLine = index == first;
    const bool tooWide = exceeds(x + std::max(widthOf(index, notes), widthOf(notes, end)), area.right);
    if (tooWide && !options.mayOverflow) {
        if (!startsLine || !request.fullWidth) return index;
        // One that is wider than the page goes on below. The note stands with the end of its base.
        if (const int fitting = findRubyBreak(index, notes); fitting < notes)
            notes = end = fitting;
        else
            end = findRubyBreak(notes, end);
    }
    const float baseWidth = widthOf(index, notes);
    const float noteWidth = widthOf(notes, end);
    const float width = std::max(baseWidth, noteWidth);
    const InlineRun* noteRun = notes < end ? &text.runOf(notes) : nullptr;
    for (int i = notes; i < end && noteRun->isParenthesis; ++i)
        noteRun = &text.runOf(i);

    float groupBaseline = runBaseline;
    if (noteRun) {
        float leading =
            request.margin == MarginStatus::PageTop ? 0 : (run->lineHeight - run->fontSize) * 0.5f;
        groupBaseline = std::max(groupBaseline, request.top + leading + noteRun->fontSize + run->fontSize);
    }
    if (isTooLow(groupBaseline)) return index;

    claims.push_back({index, groupBaseline});
    auto put = [&](int from, int to, float left) {
        for (int i = from; i < to; ++i) {
            text.place(i).left = left;
            left += widthAt(i);
            text.place(i).right = left;
        }
    };
    put(index, notes, x + (width - baseWidth) * 0.5f);
    put(notes, end, x + (width - noteWidth) * 0.5f);
    x += width + RubyGap * run->fontSize;
    previous = -1;
    afterRuby = true;
    return end;
}

// Of a base or a note that is wider than the line: the end of what fits, between words where there are any.
int LineFiller::findRubyBreak(int from, int end) {
    float right = x;
    int lastSpace = from;
    for (int i = from; i < end; ++i) {
        if (text[i].isText()) right += text[i].glyph->advance;
        if (exceeds(right, area.right)) return std::max(lastSpace > from ? lastSpace : i, from + 1);
        if (text[i].is(SpaceClass)) lastSpace = i + 1;
    }
    return end;
}

bool LineFiller::canBreakAfter(int index) {
    if (text.hasRubies() && index < last && text.runOf(index).ruby &&
        text.runOf(index).ruby == text.runOf(index + 1).ruby)
        return false;
    return text.canBreakAfter(index);
}

void LineFiller::breakLine(int overflowing) {
    wasBroken = true;
    float overflow = text.place(overflowing).right - area.right;
    if (canSqueeze(overflowing, overflow) && canBreakAfter(overflowing)) {
        line.next = overflowing + 1;
        line.end = LineEnd::Squeezed;
        return;
    }
    int textAlign = run->textAlign;
    bool justified = (textAlign == TextAlign::Justify || !keepsWords()) && !run->isCode;
    // The reader's even edges are not for pages that their maker has set.
    if (run->style->keepsPixelUnits()) justified = textAlign == TextAlign::Justify;
    line.end = justified ? LineEnd::Broken : LineEnd::LastOfRun;

    int end = run->isCode ? chooseCodeBreak(overflowing) : chooseBreak(overflowing);
    if (!run->isCode) end = hyphenate(end, overflowing);
    if (end < first) {
        // Alone on a full line, an element stays however wide it is; beside a float it goes below. The mark
        // behind a word that fills the line hangs over its edge.
        const bool isMark = overflowing > first && closesWord(overflowing);
        const bool stays = isMark || (overflowing == first && request.fullWidth);
        end = stays ? overflowing : overflowing - 1;
        if (isMark && end < last && isWhiteSpace(text.character(end + 1))) ++end;
    }
    line.next = end + 1;
}

// As the dot of a sentence does, but not that of an address.
bool LineFiller::closesWord(int index) const {
    constexpr std::u32string_view marks = U".,;:!?)]’”";
    const bool isMark = text[index].isText() && text[index].glyph->advance <= run->fontSize / 2 &&
                        marks.find(text.character(index)) != marks.npos;
    return isMark &&
           (index == last || text[index + 1].followsSpace || !isAsciiLetter(text.character(index + 1)));
}

// A closing mark stays on its line when the marks before it can give up the room.
bool LineFiller::canSqueeze(int overflowing, float overflow) const {
    int textAlign = run->textAlign;
    if (textAlign == TextAlign::Right || textAlign == TextAlign::Center) return false;
    const InlineItem& item = text[overflowing];
    if (item.isText()) {
        if (!item.is(LineStartForbiddenClass)) return false;
        if (item.is(CJKStopMarkClass)) overflow -= 0.75f * item.glyph->rightBlank;
    }
    float room = 0;
    for (const auto& [index, blank] : squeezable)
        room += blank;
    return overflow >= -LayoutTolerance && !exceeds(overflow, room);
}

int LineFiller::chooseCodeBreak(int overflowing) const {
    int end = overflowing - 1;
    while (end >= first && !hasCharacterClass(text.character(end), PunctuationOrSpaceClass) &&
           !text[end + 1].followsSpace)
        --end;
    return end;
}

int LineFiller::chooseBreak(int overflowing) {
    int end = overflowing - 1;
    int separator = -1;
    while (end >= first && !(canBreakAfter(end) && hasRoomForHyphen(end))) {
        if (separator < 0 && isUrlSeparator(text.character(end)) && !endsWord(text.character(end + 1)))
            separator = end;
        --end;
    }
    if (separator <= end) return end;
    if (end < first) return separator >= 1 ? separator : end;
    float left = text.place(first).left;
    float filled = text.place(end).left - left;
    float whole = text.place(overflowing).right - left;
    return filled < 0.5f * whole ? separator : end;
}

float LineFiller::widthOfHyphen(int index) const { return (*text.runOf(index).glyphs[true])['-'].advance; }

// Behind a soft hyphen; nothing else needs any.
bool LineFiller::hasRoomForHyphen(int index) const {
    if (text.character(index) != SoftHyphen) return true;
    return !exceeds(text.place(index).right + widthOfHyphen(index), area.right);
}

// Titles, and lines whose edge is uneven anyway, aren't stretched and part no words that the next line can
// hold.
bool LineFiller::keepsWords() const {
    if (run->textAlign == TextAlign::Right || run->textAlign == TextAlign::Center) return true;
    const BaseLabel* label = run->label;
    while (label && !isHeading(label->getKind()))
        label = label->getParent();
    return label;
}

int LineFiller::hyphenate(int lineEnd, int overflowing) {
    if (lineEnd >= first && text.character(lineEnd) == SoftHyphen) {
        line.hyphenated = true;
        hyphenWidth = widthOfHyphen(lineEnd);
        return lineEnd;
    }
    int wordStart = lineEnd + 1;
    if (!Hyphenator::isLoaded() || wordStart >= overflowing) return lineEnd;
    float room = area.right - text.place(wordStart).left;
    const bool fitsNoLine = wordStart == first && request.fullWidth;
    if (!fitsNoLine && (!exceeds(room, MinHyphenationRoom * run->fontSize) || keepsWords())) return lineEnd;

    // Of words that no-break spaces tie together, the last one that can be parted is.
    for (int start = overflowing - 1; start >= wordStart; --start) {
        if (start > wordStart && text.character(start - 1) != NoBreakSpace) continue;
        if (int end = hyphenateWord(start, overflowing); end >= 0) return end;
    }
    return lineEnd;
}

// The last letter before the hyphen, or -1.
int LineFiller::hyphenateWord(int wordStart, int overflowing) {
    const BaseLabel* label = text.runOf(wordStart).label;
    const bool fitsNoLine = wordStart == first && request.fullWidth; // any point is better than none
    std::string word;
    for (int i = wordStart; i <= last && word.size() < LongestHyphenated; ++i) {
        const char32_t character = text.character(i);
        const bool isOther = isOtherLetter(character);
        if (i > wordStart && text[i].followsSpace) break;
        if (isOther && !fitsNoLine) return -1; // the patterns know nothing of such words
        if (!(isOther || isAsciiLetter(character)) || text.runOf(i).label != label) break;
        word += isOther ? '.' : static_cast<char>(character);
    }
    int fitting = std::min(overflowing - wordStart, static_cast<int>(word.size()));
    if ((fitsNoLine ? static_cast<int>(word.size()) : fitting) < ShortestHyphenated) return -1;
    const int wordEnd = wordStart + static_cast<int>(word.size());
    const bool isInAddress = (wordStart > first && isUrlSeparator(text.character(wordStart - 1))) ||
                             (wordEnd < last && isUrlSeparator(text.character(wordEnd)) &&
                              isAsciiLetter(text.character(wordEnd + 1)));
    if (isInAddress) return -1; // a hyphen would change it

    std::vector<bool> points = Hyphenator::hyphenate(word);
    float hyphen = widthOfHyphen(wordStart);
    for (int letters = std::min(fitting, static_cast<int>(word.size()) - 2); letters >= 2; --letters) {
        int end = wordStart + letters - 1;
        if (!points[static_cast<size_t>(letters)]) continue;
        if (exceeds(text.place(end).right + hyphen, area.right)) continue;
        line.hyphenated = true;
        hyphenWidth = hyphen;
        return end;
    }
    return -1;
}

// Every element gets its place above or below the line's baseline, and the line its top and bottom.
void LineFiller::settleHeights() {
    float top = baseline;
    float bottom = baseline;
    float lowest = baseline;
    float blankLine = 0;
    const InlineRun* current = nullptr;
    float y = baseline;
    bool started = false;
    auto widen = [&](float from, float to) {
        top = started ? std::min(top, from) : from;
        bottom = started ? std::max(bottom, to) : to;
        started = true;
    };
    for (int i = first; i < line.next; ++i) {
        const InlineItem& item = text[i];
        const InlineRun& itemRun = text.runOf(i);
        if (&itemRun != current) {
            current = &itemRun;
            y = baseline + textShift(itemRun);
            if (itemRun.isAnnotation && itemRun.ruby) y = baseline - itemRun.surroundingSize;
            if (item.isText()) lowest = std::max(lowest, y);
        }
        Rect& at = text.place(i);
        if (item.isText()) {
            at.top = at.bottom = y;
            if (!itemRun.isAnnotation)
                widen(y - item.glyph->ascent, y + item.glyph->descent);
            else
                top = std::min(top, y);
            continue;
        }
        if (!isBox(item.type)) {
            at.top = at.bottom = baseline;
            if (item.type != ElementType::Br) continue;
            widen(baseline, baseline);
            if (static_cast<const BrElement&>(text.element(i)).hasBlankLine()) blankLine = itemRun.lineHeight;
            continue;
        }
        const PictureEdges edges = findPictureEdges(text.element(i), area.width());
        BoxReach reach = reachOf(itemRun, at.height() + edges.top + edges.bottom);
        at.top = baseline - reach.above + edges.top;
        at.bottom = baseline + reach.below - edges.bottom;
        widen(baseline - reach.above, baseline + reach.below);
        lowestBox = std::max(lowestBox, baseline + overhangOf(itemRun, reach));
    }
    line.baseline = std::max(lowest, lowestBox) + blankLine; // the text below keeps clear of both
    line.rect = {area.left, top, area.right, bottom};
}

}
