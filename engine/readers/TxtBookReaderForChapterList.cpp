#include "engine/readers/TxtBookReaderForChapterList.h"

#include "engine/readers/HeadingRuns.h"
#include "engine/text/Blanks.h"
#include "engine/text/Unicode.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

constexpr size_t longestPiece = 102400;
// What comes behind is cut by its length alone: no novel has more, but a list of anything may.
constexpr size_t mostHeadings = 20000;
// A long chapter is cut at the last break of these bytes, which end just behind the longest piece.
constexpr size_t windowSize = 2048;
constexpr size_t windowOverhang = 2;
constexpr std::u16string_view sentenceEnds = u".!?:;\"'”’…)*—-_。！？：；」』）～";

}

void TxtBookReaderForChapterList::beginDocument(std::string_view content) {
    chapters.clear();
    wrapped = WrappedText(content);
    headings.clear();
    headed.clear();
    isBelowText = true;
    lastItem = 0;
    isInSentence = false;
}

void TxtBookReaderForChapterList::addLine(std::u16string_view line, uint32_t offset) {
    std::u16string_view title = line.substr(countLeadingBlanks(line));
    title.remove_suffix(countTrailingBlanks(title));
    // A list of contents may name all of them before.
    if (title.empty() || headings.size() >= 2 * mostHeadings) return;
    const size_t lengthAbove = std::exchange(lastLength, title.size());
    ChapterHeading heading = findHeading(line);
    const bool isSureHeading = heading.kind != HeadingKind::None && !heading.isUnsure && !isInSentence;
    const bool goesOn = isBelowText && !isSureHeading && wrapped.goesOn(lengthAbove, offset);
    if (goesOn) heading = {};
    const bool isHeading = heading.kind != HeadingKind::None;
    if (!goesOn) {
        const int itemAbove = std::exchange(lastItem, heading.item);
        heading.isListed = itemAbove > 0 && heading.item == itemAbove + 1;
        if (heading.isListed && !isBelowText) headings.back().isListed = true;
    }
    heading.isIndented = countLeadingBlanks(line) > 0;
    heading.isInSentence = isBelowText && isInSentence;
    isInSentence = sentenceEnds.find(title.back()) == title.npos;
    heading.isBelowText = std::exchange(isBelowText, !isHeading);
    if (!isHeading) return;
    headings.push_back(heading);
    headed.push_back({offset, offset, utf16ToUtf8(title), {}});
}

void TxtBookReaderForChapterList::makeChapters() {
    const std::vector<bool> areTrue = findTrueHeadings(headings);
    HeadingKind above = HeadingKind::None;
    for (size_t i = 0; i < headings.size() && chapters.size() < mostHeadings; ++i) {
        if (headings[i].isBelowText) above = HeadingKind::None;
        if (!areTrue[i] && headings[i].counted == ChapterHeading::bareNumber) continue;
        const bool isName = above == HeadingKind::Chapter && headings[i].isNamed && headings[i - 1].isBare;
        if (isName) {
            chapters.back().title += ' ' + headed[i].title;
            continue;
        }
        above = areTrue[i] ? addHeading(headings[i].kind, above, std::move(headed[i])) : HeadingKind::None;
    }
    headings.clear();
    headed.clear();
}

// Of headings in a row, as in a list of contents, the last one heads the text. A volume's belongs to the
// chapter below it, and a chapter's first section to the chapter. Many files have each title twice, the first
// time maybe without its name: only the second belongs to a chapter. Answers what then stands above the text.
HeadingKind TxtBookReaderForChapterList::addHeading(HeadingKind kind, HeadingKind above, CChapter chapter) {
    if (above == HeadingKind::None) {
        chapters.push_back(std::move(chapter));
        return kind;
    }
    if (above == HeadingKind::Chapter && kind == HeadingKind::Section) return above;
    if (above == HeadingKind::Volume && kind != above) {
        chapter.startByte = chapters.back().startByte;
        chapter.endByte = chapters.back().endByte;
        chapter.title = chapters.back().title + ' ' + chapter.title;
    }
    const CChapter& last = chapters.back();
    if (last.title.size() > chapter.title.size() && last.title.ends_with(chapter.title)) return kind;
    if (chapter.title.starts_with(last.title)) chapter.endByte = last.endByte;
    chapters.back() = std::move(chapter);
    return kind;
}

void TxtBookReaderForChapterList::endDocument(const std::string& path, std::string_view content) {
    makeChapters();
    if (chapters.empty() || !isBlank(content.substr(0, chapters.front().endByte)))
        chapters.insert(chapters.begin(), CChapter());

    std::vector<CChapter> pieces;
    for (size_t i = 0; i < chapters.size(); ++i) {
        const bool isLast = i + 1 == chapters.size();
        chapters[i].endByte = isLast ? uint32_t(content.size()) : chapters[i + 1].endByte;
        chapters[i].filePath = path;
        addPieces(chapters[i], content, pieces);
    }
    chapters = std::move(pieces);
    wrapped = WrappedText();
}

bool TxtBookReaderForChapterList::isBlank(std::string_view bytes) {
    return decode(bytes).find_first_not_of(u"\n\r \uFEFF\u3000") == std::u16string::npos;
}

void TxtBookReaderForChapterList::addPieces(const CChapter& chapter, std::string_view content,
                                            std::vector<CChapter>& pieces) const {
    CChapter piece = chapter;
    while (chapter.endByte - piece.startByte > longestPiece) {
        piece.endByte = uint32_t(findCut(content, piece.startByte));
        pieces.push_back(piece);
        piece.startByte = piece.endByte;
    }
    piece.endByte = chapter.endByte;
    if (piece.endByte > piece.startByte) pieces.push_back(piece);
}

// Behind a line end near the longest piece's end, else behind a sentence, else between two characters.
size_t TxtBookReaderForChapterList::findCut(std::string_view content, size_t start) const {
    const size_t windowStart = start + longestPiece + windowOverhang - windowSize;
    const std::string_view window = content.substr(windowStart, windowSize);
    const std::u16string_view sentenceMarks = unitWidth() == 1 ? u" ,." : u" ,.\u3000\u3002";
    for (std::u16string_view marks : {std::u16string_view(u"\n\r"), sentenceMarks})
        if (const size_t cut = findBreak(window, marks)) return windowStart + cut;
    return characterStart(content, start, start + longestPiece);
}

// The offset behind the last of these marks; 0 when there is none.
size_t TxtBookReaderForChapterList::findBreak(std::string_view window, std::u16string_view marks) const {
    const size_t width = unitWidth();
    const size_t low = encoding == TextEncoding::Utf16BE ? 1 : 0;
    for (size_t end = window.size() / width * width; end > 0; end -= width) {
        char16_t unit = uint8_t(window[end - width + low]);
        if (width == 2) unit |= char16_t(uint8_t(window[end - 1 - low]) << 8);
        if (marks.find(unit) != marks.npos) return end;
    }
    return 0;
}

// The last place at or before an offset where no character is cut; the start is such a place.
size_t TxtBookReaderForChapterList::characterStart(std::string_view content, size_t start, size_t at) const {
    const auto byteAt = [&](size_t i) { return i < content.size() ? uint8_t(content[i]) : 0; };
    switch (encoding) {
    case TextEncoding::Utf16LE:
    case TextEncoding::Utf16BE: {
        at -= (at - start) % 2;
        const bool splitsPair = (byteAt(encoding == TextEncoding::Utf16LE ? at + 1 : at) & 0xFC) == 0xDC;
        return splitsPair ? at - 2 : at;
    }
    case TextEncoding::Utf8:
    case TextEncoding::Utf8WithMark:
        for (int i = 0; i < 3 && (byteAt(at) & 0xC0) == 0x80; ++i)
            --at;
        return at;
    default: {
        size_t position = start;
        while (position + 1 < at)
            position += byteAt(position) >= 0x80 ? 2 : 1;
        return position;
    }
    }
}

}
