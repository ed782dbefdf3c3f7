/*
 * Fills one line: elements are set side by side from the left edge while x moves on, until one has
 * no room or the range ends. Each run of text, box and ruby that is met leaves a claim on the
 * baseline. Only when it is settled which elements stay do findBaseline() and settleHeights() turn
 * the claims of those into heights, for what was pushed to the next line must not count. A line
 * that lies too low is refused as a whole; any other is then aligned and, for text from the right,
 * reordered. The helpers share x, run, previous, squeezable and line, so they rely on the order in
 * which fill() calls them.
 */
#include "engine/layout/LineFiller.h"

#include "engine/css/CSSStyle.h"
#include "engine/forms/CFormElement.h"
#include "engine/layout/Tolerance.h"
#include "engine/layout/WidePages.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/ImageElement.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/text/Characters.h"

#include <algorithm>
#include <limits>

namespace engine {

namespace {

constexpr float RubyGap = 0.2f;         // in em
constexpr float SuperscriptLift = 0.5f; // in em
// How far a box reaches above and below the baseline.
struct BoxReach {
    // Both are measured away from the baseline, so a negative one means that the box ends before
    // it reaches the baseline.
    float above;
    float below;
};

// In each case the two parts add up to the height, which settleHeights() counts on: it gets the
// height back from a place and asks again. In the middle, with letters of 20 and a box of 40, they
// are 27 above and 13 below.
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
    // Letters are taken to hang 0.15 em below the baseline. A box that reaches 13 below beside
    // letters of 20 is thus 10 deeper; one that is no deeper than they are counts as 0.
    return std::max(reach.below - 0.15f * run.fontSize, 0.0f);
}

}

// What is added to the line's baseline to get that of the run; y grows downwards, so raised text
// has a negative shift. A superscript of 10 in text of 16 gets -0.85 * 6 - 0.25 * 10 = -7.6.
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

float findTextShift(BaseLabel* label) { return textShift(makeRun(label)); }

// Before a box or a ruby that has no room in the line any more.
LineEnd LineFiller::endBeforeWhole() const {
    // align() may stretch a line that is Broken over its whole width, while one that is LastOfRun
    // is only shifted. Centered and right lines and code must therefore not end as Broken.
    const bool isSpread = run->textAlign != TextAlign::Center && run->textAlign != TextAlign::Right;
    return isSpread && !run->isCode ? LineEnd::Broken : LineEnd::LastOfRun;
}

// Both ends of the range belong to it. Claims and squeezable aren't emptied here and the line is
// moved out at the end, so the call needs them fresh.
LaidLine LineFiller::fill(int from, int to) {
    first = from;
    last = to;
    line.next = first;
    x = area.left;
    for (int index = first; index <= last; ++index) {
        const InlineRun& next = text.runOf(index);
        if (&next != run) startRun(next);
        if (index == first && request.paragraphStart) x = findParagraphStart();
        // The space is no element of its own but a mark on the one behind it, and at the start of
        // a line it takes no room. Without a previous element, punctuation on both sides of a
        // space doesn't share its blanks.
        if (text[index].followsSpace && index > first) {
            x += text.getSpaceWidth(index);
            previous = -1;
        }
        // This has to come before frameBefore() and place(), which ask how far the boxes reach
        // that stay whole. line.next still points at the box, as the element before it left it.
        if (next.box && leavesNoRoomForBox(index)) {
            wasBroken = true;
            line.end = endBeforeWhole();
            break;
        }

        // A base takes its note along. A note that turns up here without its base, such as the
        // rest of one that was parted, is set like any other text.
        if (next.ruby && !next.isAnnotation) {
            int after = placeRuby(index);
            if (after < 0) return refuse(first);
            if (after == index) {
                wasBroken = true;
                line.end = endBeforeWhole();
                break;
            }
            line.next = after;
            // The loop adds one again, which leads to the element behind the ruby.
            index = after - 1;
            continue;
        }
        if (text.hasFramedRuns()) x += frameBefore(index);
        Placed placed = place(index);
        if (placed == Placed::No) return refuse(first);
        if (placed == Placed::LineFull) break;
        if (text[index].isText()) index = placeLettersBehind(index);
    }

    // Nothing may be left, as when breakLine() sends a word below a float. The steps from here on
    // look at the element before line.next, so they need at least one.
    line.laid = line.next > first;
    if (!line.laid) return line;
    findBaseline();
    settleHeights();
    // isTooLow() lets everything pass at the top of a page. Beside a float that would be wrong, as
    // there is more room below it, so a deep box is refused there too.
    const bool isTooHighBesideFloat =
        !request.fullWidth && !options.anyHeight && exceeds(lowestBox, area.bottom);
    if (isTooLow(lowestBox) || isTooHighBesideFloat) return refuse(first);
    // After settleHeights(), since relative offsets widen the top and bottom which that has
    // written. The places are taken last, when nothing moves them any more.
    align();
    if (text.hasRightToLeft()) orderByDirection();
    line.places = text.getPlaces(first, line.next);
    return std::move(line);
}

void LineFiller::startRun(const InlineRun& next) {
    // Punctuation shares its blanks only with a neighbor in the same style.
    if (!run || next.style != run->style) previous = -1;
    run = &next;
    line.gap = next.halfLeading;
    if (next.isInAnswerBox) line.kind = LineKind::Answer;
    runBaseline = baselineOf(next);
}

// Of the run's text, if nothing on the line is taller.
float LineFiller::baselineOf(const InlineRun& textRun) const {
    // Half of what the line height leaves beside the letters. With letters of 20 in a line of 30
    // it is 5, and the baseline lies 25 below the top; inside a block it is 30, at the top of a
    // page 20, or 5 + 18 = 23 where the page is fixed. What the run needs above is added each
    // time.
    const float leading = (textRun.lineHeight - textRun.fontSize) * 0.5f;
    switch (request.margin) {
    case MarginStatus::PageTop:
        // On a fixed page there is nothing to save above the first line.
        if (textRun.style->keepsPixelUnits())
            return request.top + leading + 0.9f * textRun.fontSize + textRun.above;
        return request.top + textRun.fontSize + textRun.above + (textRun.box ? leading : 0);
    case MarginStatus::InsideBlock:
        return request.top + textRun.lineHeight + textRun.above;
    default:
        return request.top + leading + textRun.fontSize + textRun.above;
    }
}

// At the top of a page nothing is refused: the next one has no more room.
bool LineFiller::isTooLow(float y) const {
    return exceeds(y, area.bottom) && request.margin != MarginStatus::PageTop && !options.anyHeight;
}

// No: nothing of the line fits here.
LineFiller::Placed LineFiller::place(int index) {
    // On LineFull, line.next already says where the line ends, which may be before this element.
    // The element gets its place before its room is tested, because breakLine() measures the
    // overflow from that place.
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
        // One claim is enough for a run, as its letters share a baseline.
        if (run != claimingRun) claimBaseline(index);
        placeText(index);
    } else if (isBox(item.type)) {
        placeBox(index);
    } else {
        // What isn't seen takes no width, but still needs a place, as later steps go through all
        // of them.
        at.left = at.right = x;
    }

    // Going beyond this limit doesn't break the line but refuses all of it.
    if (options.rightMost && exceeds(at.right, *options.rightMost)) return Placed::No;
    const bool mayBeFramed = text.hasFramedRuns();
    // The frame has to fit with its element, so it is added before the test. The margin behind it
    // is added after the test and may reach over the edge.
    if (mayBeFramed) x += frameAfter(index, x);
    bool fits = options.mayOverflow || !exceeds(x, area.right);
    if (!fits) {
        // A space that no longer fits stays at the end of this line, where align() takes its width
        // away, rather than beginning the next one.
        bool endsWithSpace = isWhiteSpace(text.character(index)) && (index == last || canBreakAfter(index));
        if (endsWithSpace) {
            line.next = index + 1;
            wasBroken = index < last;
            line.end = wasBroken ? LineEnd::Broken : LineEnd::LastOfRun;
            return Placed::LineFull;
        }
        breakLine(index);
        if (!run->isUnwrappedCode) return Placed::LineFull;
        // Code that isn't wrapped goes on over the edge, and so does all that follows in the line.
        // The end that breakLine() chose is overwritten below.
        options.mayOverflow = true;
        wasBroken = false;
    }
    if (mayBeFramed) x += text.getMarginAfter(index);
    if (run->isInAudio) line.kind = LineKind::Audio;
    if (run->isUnwrappedCode) line.kind = LineKind::Code;
    line.next = index + 1;
    line.end = LineEnd::LastOfRun;
    // Remembered in the order of the line, since squeeze() walks through the elements and these
    // side by side.
    if (item.is(CJKStopMarkClass) && item.isText()) squeezable.emplace_back(index, item.glyph->rightBlank);
    previous = index;
    afterRuby = false;
    if (leavesNoRoomForWords(index)) {
        // The end remains LastOfRun, so the picture is shifted but not spread.
        wasBroken = true;
        return Placed::LineFull;
    }
    // In such a column a character that isn't Western fills its line alone, while Western ones go
    // on beside each other.
    return run->isOneEmColumn && !item.is(WesternClass) ? Placed::LineFull : Placed::Yes;
}

// Wide pages have signatures and the like far to the right. Here they stand as far as leaves them whole.
float LineFiller::frameBefore(int index) const {
    const float wanted = text.getFrameBefore(index);
    // leavesNoRoomForBox() has measured these boxes with their full frames, so nothing needs to be
    // cut from them.
    const bool isInWholeBox = text.runOf(index).box && index <= wholeBoxes;
    if (isInWholeBox || wanted <= WidePages::usualFrame(area.width())) return wanted;
    int end = index;
    const auto mayFit = static_cast<int>(area.width()); // no visible letter is narrower than a pixel
    while (end < last && end - index <= mayFit && text[end + 1].type != ElementType::Br)
        ++end;
    const float before = x - area.left;
    return std::min(wanted,
                    WidePages::mostFrame(area.width(), before + text.widthOf(index, end), index == first));
}

// Behind an element that ends there.
float LineFiller::frameAfter(int index, float right) const {
    return std::min(text.getFrameAfter(index), WidePages::mostFrame(area.width(), right - area.left, false));
}

// A high picture that fills its line but for a letter or two: a caption begins below it.
bool LineFiller::leavesNoRoomForWords(int index) const {
    // Only the picture itself or one space behind it can be the case. With letters of 16 it must
    // be higher than 48 and leave less than 32 beside it.
    if (index > first + 1) return false;
    const bool isSpace = text[index].isText() && isWhiteSpace(text.character(index));
    const int picture = isSpace ? index - 1 : index;
    if (picture != first || text[picture].type != ElementType::Image || index == last) return false;
    const bool isWordNext =
        text[index + 1].isText() && !hasCharacterClass(text.character(index + 1), PunctuationOrSpaceClass);
    return isWordNext && text.place(picture).height() > 3 * run->fontSize &&
           area.right - x < 2 * run->fontSize;
}

// A box stays whole wherever a line has room for it.
bool LineFiller::leavesNoRoomForBox(int index) {
    const int end = text.findBoxEnd(index);
    // No box to be measured begins here when its end lies before the element.
    if (end < index || options.mayOverflow) return false;
    float width = text.widthWithFrames(index, end) - text.getMarginAfter(end);
    // One that is wider than a whole line gains nothing by going to the next. It isn't entered in
    // wholeBoxes, so canBreakAfter() lets it be parted.
    if (exceeds(width, area.width())) return false;
    // The margin may hang over the edge, but a box with a width of its own counts with it, though
    // never as wider than the line.
    if (isBoxWithWidth(end)) width = std::min(width + text.getMarginAfter(end), area.width());
    // With 50 left in a line of 300, a box of 100 goes below. The first in the line stays, as the
    // next one has no more room for it.
    if (index > first && exceeds(x + width, area.right)) return true;
    wholeBoxes = end;
    return false;
}

// A superscript asks for less than its run would alone, so it doesn't push down the text beside
// it. Text raised by a length first uses up the leading: with letters of 16 in a line of 24, a
// raise of 8 costs nothing and one of 12 moves the baseline down by 4.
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
    // Claims lie in the order of their elements, so the first beyond the line ends the search. A
    // subscript's shift is added to the level and not to the baseline, so several don't add up: at
    // a level of 100, any number of them in letters of 12 give 103.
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
    // This takes back the lift that claimBaseline() granted.
    if (isAllRaised && lastRun.verticalAlign == VerticalAlign::Super)
        baseline = std::max(baseline, baselineOf(lastRun));
}

void LineFiller::placeText(int index) {
    const InlineItem& item = text[index];
    Rect& at = text.place(index);
    // The gap behind a ruby keeps it from another ruby or a box. Text right behind it takes the
    // gap back.
    if (afterRuby) x -= RubyGap * run->fontSize;
    // The blank in front of an opening bracket goes over the edge, so that its ink stands flush
    // with the lines around it. measureSides() adds it again.
    if (index == first && item.is(LineEndForbiddenClass)) x -= item.glyph->leftBlank;

    // Punctuation side by side shares the blank between.
    if (item.is(CJKPunctuationClass) && previous >= 0 && text[previous].is(CJKPunctuationClass)) {
        // Blanks of 8 and 8 become one of 8: the place before gives up 8 and this one begins 8
        // earlier. A stop mark that has given up its blank leaves squeezable, or squeeze() would
        // take it a second time.
        float half = (text[previous].glyph->rightBlank + item.glyph->leftBlank) * 0.5f;
        if (text[previous].is(CJKStopMarkClass) && !squeezable.empty()) squeezable.pop_back();
        text.place(previous).right -= half;
        x -= half;
    }
    const float advance = text.getAdvance(index, x - area.left);
    at.left = x;
    at.right = x += advance;
}

// Letters behind one of their run need nothing but room. Answers the last one that has it.
int LineFiller::placeLettersBehind(int index) {
    // A short way for plain letters, past all that place() does. It is open only where frames, a
    // limit at the right or added spacing can't matter, and it ends before whatever needs more
    // than its advance.
    const InlineRun& its = *run;
    if (text.hasFramedRuns() || options.rightMost || its.letterSpacing != 0 || its.wordSpacing != 0)
        return index;
    const InlineItem* item = &text[index];
    Rect* place = &text.place(index);
    const int runIndex = item->run;
    // x follows only when a letter was kept, so after a break it is still the right edge of the
    // last one. The letter that didn't fit is left to place(), which breaks the line at it.
    float right = x;
    for (const InlineItem* end = item + (last - index); item != end; x = right) {
        ++item;
        const bool isPlain = item->run == runIndex && item->isText() && !item->followsSpace && !item->isTab &&
                             !item->is(CJKPunctuationClass | CJKStopMarkClass);
        if (!isPlain) break;
        right += item->glyph->advance;
        if (exceeds(right, area.right)) break;
        ++place;
        place->left = x;
        place->right = right;
        ++index;
    }
    previous = index;
    line.next = index + 1;
    return index;
}

ImageSize LineFiller::measureBox(const BaseElement& element) const {
    bool atPageTop = request.margin == MarginStatus::PageTop;
    ImageRoom room;
    room.width = area.width();
    if (const float width = run->box ? run->box->getComputedStyle()->getWidth(request.blockWidth) : 0;
        width > 0)
        room.width = std::min(room.width, width);
    room.height = area.bottom - (atPageTop ? std::max(area.top, request.top) : area.top);
    // With no more than half a page left, a box is measured for a full page. Otherwise it would
    // shrink into the remainder instead of going to the next page at a useful size.
    if (area.height() <= page.height / 2 && !(atPageTop && request.fullWidth))
        room.height = page.contentHeight;
    room.mustFit = true;
    room.isInline = true;
    const PictureEdges edges = findPictureEdges(element, area.width());
    // Frame and margins of the picture come off the room first, as placeBox() adds them around the
    // size again.
    room.sideEdges = edges.left + edges.right;
    room.width -= room.sideEdges;
    room.height -= edges.top + edges.bottom;
    if (element.getType() == ElementType::Image || element.getType() == ElementType::Video) {
        const std::optional<ImageSize> size = fitImage(element, *run->style, page, room);
        // A picture without a size is given the room of its alternative text.
        return size ? *size
                    : fitAltText(static_cast<const ImageElement&>(element), *run->style, text.getFonts(),
                                 area.width());
    }
    if (element.getType() == ElementType::SVG)
        return fitDrawing(static_cast<const CSVGLabel&>(*element.getTagLabel()), page, room.width,
                          room.height);
    if (element.getType() != ElementType::TextInput)
        return fitControl(static_cast<const CFormElement&>(element), run->fontSize, page, room);
    int width = static_cast<const CTextInputElement&>(element).getPreferredWidth(area.width(), run->fontSize);
    return {std::min(static_cast<float>(width), area.width()), std::trunc(run->fontSize)};
}

// The heights set here are for the time being. settleHeights() keeps only the distance between top
// and bottom and moves both to the line's final baseline.
void LineFiller::placeBox(int index) {
    const BaseElement& element = text.element(index);
    ImageSize size = measureBox(element);
    const PictureEdges edges = findPictureEdges(element, area.width());
    BoxReach reach = reachOf(*run, size.height + edges.top + edges.bottom);
    float top = topOfPicture(request);
    if (request.margin == MarginStatus::InsideBlock) top += (run->lineHeight - run->fontSize) * 0.5f;
    float boxBaseline = top + reach.above;
    claims.push_back({index, boxBaseline});
    const float width = edges.left + size.width + edges.right;
    // In a line from 0 to 300 with an indent of 32, a box of 290 begins at 10, and one of 320 at
    // 0.
    if (index == first) x = std::min(x, std::max(area.right - width, area.left)); // its indent gives way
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
    constexpr int longest = 500; // no line has so many, and each looks at them anew
    const BaseLabel* ruby = run->ruby;
    const int lastSeen = std::min(last, index + longest);
    auto belongs = [&](int i) { return i <= lastSeen && text.runOf(i).ruby == ruby; };
    auto isNote = [&](int i) { return text.runOf(i).isAnnotation; };
    // The base goes from the index up to notes, its note from there up to end; either end is the
    // element behind the last.
    int notes = index;
    while (belongs(notes) && !isNote(notes))
        ++notes;
    int end = notes;
    while (belongs(end) && isNote(end))
        ++end;

    auto widthOf = [&](int from, int to) { return text.widthOf(from, to - 1); };
    const bool startsLine = index == first;
    const bool tooWide = exceeds(x + std::max(widthOf(index, notes), widthOf(notes, end)), area.right);
    if (tooWide && !options.mayOverflow) {
        // Another line or the room below the float may hold it whole, so it is parted only where
        // neither would help.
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

    float groupBaseline = runBaseline;
    if (noteRun) {
        float leading =
            request.margin == MarginStatus::PageTop ? 0 : (run->lineHeight - run->fontSize) * 0.5f;
        // The note needs its own height above the base. With a note of 8 over letters of 16 in a
        // line of 24, that is 4 + 8 + 16 = 28 below the top, where the base alone would stand at
        // 20.
        groupBaseline = std::max(groupBaseline, request.top + leading + noteRun->fontSize + run->fontSize);
    }
    if (isTooLow(groupBaseline)) return -1; // with all of its line

    claims.push_back({index, groupBaseline});
    auto put = [&](int from, int to, float left) {
        for (int i = from; i < to; ++i) {
            if (i > from && text[i].followsSpace) left += text.getSpaceWidth(i);
            text.place(i).left = left;
            left += text.getAdvance(i, 0);
            text.place(i).right = left;
        }
    };
    // The narrower of the two is centered: a base of 32 below a note of 40 begins 4 further in.
    put(index, notes, x + (width - baseWidth) * 0.5f);
    put(notes, end, x + (width - noteWidth) * 0.5f);
    x += width + RubyGap * run->fontSize;
    previous = -1;
    afterRuby = true;
    return end;
}

// Of a base or a note that is wider than the line: the end of what fits, between words where there are any.
int LineFiller::findRubyBreak(int from, int end) {
    // From element 10, with the edge crossed at 18 and a space at 14, the answer is 15; without a
    // space it is 18. At least one element is taken, even if it is too wide by itself.
    float right = x;
    int lastSpace = from;
    for (int i = from; i < end; ++i) {
        right += text.getAdvance(i, 0);
        if (exceeds(right, area.right)) return std::max(lastSpace > from ? lastSpace : i, from + 1);
        if (text[i].is(SpaceClass)) lastSpace = i + 1;
    }
    return end;
}

// Every element gets its place above or below the line's baseline, and the line its top and bottom.
void LineFiller::settleHeights() {
    float top = baseline;
    float bottom = baseline;
    float lowest = baseline;
    float blankLine = 0;
    const InlineItem* nextItem = &text[first];
    Rect* nextPlace = &text.place(first);
    const InlineRun* itemRun = nullptr;
    int runIndex = -1;
    constexpr float none = std::numeric_limits<float>::lowest();
    float y = baseline, ascent = none, descent = none; // of the run's letters so far
    bool started = false;
    // The first call replaces the values from the start, so a line whose contents all stand above
    // the baseline doesn't reach down to it.
    auto widen = [&](float from, float to) {
        top = started ? std::min(top, from) : from;
        bottom = started ? std::max(bottom, to) : to;
        started = true;
    };
    for (int i = first; i < line.next; ++i) {
        const InlineItem& item = *nextItem++;
        Rect& at = *nextPlace++;
        if (item.run != runIndex) {
            runIndex = item.run;
            itemRun = &text.runOf(i);
            // Each run has its own y, so the tallest letter of the one before says nothing about
            // this one.
            ascent = descent = none;
            y = baseline + textShift(*itemRun);
            if (itemRun->isAnnotation && itemRun->ruby) y = baseline - itemRun->surroundingSize;
            if (item.isText()) lowest = std::max(lowest, y);
            if (itemRun->box) {
                line.boxRoom.above = std::max(line.boxRoom.above, itemRun->above);
                line.boxRoom.below = std::max(line.boxRoom.below, itemRun->below);
                lowestBox = std::max(lowestBox, y + itemRun->below);
            }
        }
        if (item.isText()) {
            at.top = at.bottom = y;
            // A note adds only its baseline to the top of the line, not the height of its letters.
            if (itemRun->isAnnotation) {
                top = std::min(top, y);
            } else if (item.glyph->ascent > ascent || item.glyph->descent > descent) {
                ascent = std::max(ascent, item.glyph->ascent);
                descent = std::max(descent, item.glyph->descent);
                widen(y - ascent, y + descent);
            }
            continue;
        }
        if (!isBox(item.type)) {
            at.top = at.bottom = baseline;
            if (item.type != ElementType::Br) continue;
            widen(baseline, baseline);
            if (static_cast<const BrElement&>(text.element(i)).hasBlankLine())
                blankLine = itemRun->lineHeight;
            continue;
        }
        const PictureEdges edges = findPictureEdges(text.element(i), area.width());
        // The height is the one that placeBox() has set; now that the baseline is known, the box
        // is hung up on it anew.
        BoxReach reach = reachOf(*itemRun, at.height() + edges.top + edges.bottom);
        at.top = baseline - reach.above + edges.top;
        at.bottom = baseline + reach.below - edges.bottom;
        widen(baseline - reach.above, baseline + reach.below);
        // fill() tests this depth against the area's bottom, so a box that hangs too far down
        // sends the whole line on.
        lowestBox = std::max(lowestBox, baseline + overhangOf(*itemRun, reach));
    }
    line.baseline = std::max(lowest, lowestBox) + blankLine; // the text below keeps clear of both
    // The sides are those of the area for now; align() narrows them to what the line holds.
    line.rect = {area.left, top - line.boxRoom.above, area.right, bottom + line.boxRoom.below};
}

}
