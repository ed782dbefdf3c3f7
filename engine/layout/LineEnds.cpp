// Where a LineFiller ends its line.

#include "engine/css/CSSStyle.h"
#include "engine/hyphens/Hyphenator.h"
#include "engine/layout/LineFiller.h"
#include "engine/layout/Tolerance.h"
#include "engine/model/BaseLabel.h"
#include "engine/text/Characters.h"

#include <algorithm>

#include <unicode/uchar.h>

namespace engine {

namespace {

constexpr int LongestHyphenated = 60;
constexpr int ShortestHyphenated = 5;
constexpr float MinHyphenationRoom = 2; // in em

// Before it no address is parted: the dot of "(etc.)" is none of an address.
bool endsWord(char32_t character) {
    return hasCharacterClass(character, PunctuationOrSpaceClass | LineStartForbiddenClass) &&
           !isUrlSeparator(character);
}

// Such as "ä", its two dots alone, or "ﬁ".
bool isOtherLetter(char32_t character) {
    return (character >= 0xC0 && character < 0x2000) || (character >= 0xFB00 && character <= 0xFB06);
}

// What is typed into a machine has no hyphens but its own.
bool isTyped(const InlineRun& words) {
    if (words.isCode || words.style->whiteSpace == WhiteSpace::Pre) return true;
    for (const BaseLabel* label = words.label; label && !isBlockTag(label->getKind());
         label = label->getParent()) {
        const TagKind kind = label->getKind();
        if (kind == TagKind::Code || kind == TagKind::Kbd || kind == TagKind::Samp || kind == TagKind::Tt)
            return true;
    }
    return false;
}

}

bool LineFiller::canBreakAfter(int index) {
    if (text.hasRubies() && index < last && text.runOf(index).ruby &&
        text.runOf(index).ruby == text.runOf(index + 1).ruby)
        return false;
    if (text.isInsideBox(index) && index < wholeBoxes) return false;
    const bool isBesideBlank = text.runOf(index).box && text.getMarginAfter(index) > 0;
    return isBesideBlank || text.canBreakAfter(index);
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
    const bool isStop = overflowing > first && closesWord(overflowing);
    const int sign = end < first && request.fullWidth && !isStop ? findSign(overflowing) : -1;
    if (sign >= 0)
        end = sign;
    else if (!run->isCode)
        end = hyphenate(end, overflowing);
    if (end < first) {
        // Alone on a full line, an element stays however wide it is, and a word is parted; beside a float
        // both go below. The stop behind a word that fills the line hangs over its edge.
        const bool stays = isStop || (overflowing == first && request.fullWidth);
        end = stays ? overflowing : request.fullWidth ? overflowing - 1 : first - 1;
        if (isStop && end < last && isWhiteSpace(text.character(end + 1))) ++end;
    }
    line.next = end + 1;
}

// Where a word that no line can hold is parted best, such as a formula or a name in a program. -1 when it has
// no sign.
int LineFiller::findSign(int overflowing) {
    const auto is = [&](int i, uint32_t categories) {
        return text[i].isText() && (U_GET_GC_MASK(static_cast<UChar32>(text.character(i))) & categories) != 0;
    };
    const auto isSign = [&](int i) {
        const char32_t character = text.character(i);
        return is(i, U_GC_P_MASK | U_GC_S_MASK) && !text[i].is(LineEndForbiddenClass) && character != U'\'' &&
               character != U'’';
    };
    constexpr uint32_t letters = U_GC_L_MASK | U_GC_N_MASK;
    for (int i = overflowing - 1; i > first; --i)
        if (is(i, U_GC_Z_MASK) || (isSign(i) && is(i + 1, letters) && !is(i - 1, U_GC_Z_MASK))) return i;
    return -1;
}

// As the dot of a sentence does, but not that of an address.
bool LineFiller::closesWord(int index) const {
    constexpr std::u32string_view stops = U".,;:!?)]’”";
    const bool isStop = text[index].isText() && text[index].glyph->advance <= run->fontSize / 2 &&
                        stops.find(text.character(index)) != stops.npos;
    return isStop &&
           (index == last || text[index + 1].followsSpace || !isAsciiLetter(text.character(index + 1)));
}

// Closing punctuation stays on its line when that before it can give up the room.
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
    return findOutwards(run->label, [](const BaseLabel& label) { return isHeadingTag(label.getKind()); });
}

int LineFiller::hyphenate(int lineEnd, int overflowing) {
    if (lineEnd >= first && text.character(lineEnd) == SoftHyphen) {
        line.hyphenated = true;
        line.hyphenWidth = widthOfHyphen(lineEnd);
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

// Whether it is not the word itself that is too long, but a name or an address that begins with it.
bool LineFiller::isFollowedByMore(int wordEnd, int overflowing) {
    const auto isLetter = [&](int i) { return u_isalnum(static_cast<UChar32>(text.character(i))) != 0; };
    for (int i = wordEnd + 1; i < overflowing; ++i)
        if (isLetter(i)) return !isLetter(wordEnd);
    return false;
}

// The last letter before the hyphen, or -1.
int LineFiller::hyphenateWord(int wordStart, int overflowing) {
    const BaseLabel* label = text.runOf(wordStart).label;
    if (!label || isTyped(text.runOf(wordStart))) return -1;
    const bool fitsNoLine = wordStart == first && request.fullWidth; // any point is better than none
    const std::string_view language =
        Hyphenator::languageOfWord(text.character(wordStart), label->findLanguage());
    const bool isEnglish = Hyphenator::usesEnglish(language);
    std::u32string word;
    for (int i = wordStart; i <= last && word.size() < LongestHyphenated; ++i) {
        const char32_t character = text.character(i);
        const bool isOther = isOtherLetter(character);
        if (i > wordStart && text[i].followsSpace) break;
        if (isOther && isEnglish && !fitsNoLine) return -1; // the patterns know nothing of such words
        const bool isApostrophe = !isEnglish && i > wordStart && (character == U'\'' || character == U'’');
        if (!(isOther || isApostrophe || isAsciiLetter(character)) || text.runOf(i).label != label) break;
        word += isApostrophe ? U'\'' : character;
    }
    int fitting = std::min(overflowing - wordStart, static_cast<int>(word.size()));
    if ((fitsNoLine ? static_cast<int>(word.size()) : fitting) < ShortestHyphenated) return -1;
    const int wordEnd = wordStart + static_cast<int>(word.size());
    const bool isInAddress = (wordStart > first && isUrlSeparator(text.character(wordStart - 1))) ||
                             (wordEnd < last && isUrlSeparator(text.character(wordEnd)) &&
                              isAsciiLetter(text.character(wordEnd + 1)));
    if (isInAddress) return -1; // a hyphen would change it

    if (fitsNoLine && isFollowedByMore(wordEnd, overflowing)) return -1;

    const std::vector<bool> points =
        isEnglish ? Hyphenator::hyphenate(word) : Hyphenator::hyphenate(word, language);
    float hyphen = widthOfHyphen(wordStart);
    int most = static_cast<int>(word.size()); // two letters stay for the next line, with their accents
    for (int kept = 0; kept < 2 && most > 0;)
        kept += u_charType(static_cast<UChar32>(word[static_cast<size_t>(--most)])) != U_NON_SPACING_MARK;
    for (int letters = std::min(fitting, most); letters >= 2; --letters) {
        int end = wordStart + letters - 1;
        if (!points[static_cast<size_t>(letters)]) continue;
        if (exceeds(text.place(end).right + hyphen, area.right)) continue;
        line.hyphenated = true;
        line.hyphenWidth = hyphen;
        return end;
    }
    return -1;
}

}
