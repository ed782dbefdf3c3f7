#include "engine/readers/WrappedText.h"

#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"

#include <algorithm>
#include <vector>

namespace engine {

namespace {

constexpr size_t Sample = 1 << 16;
constexpr size_t NarrowestText = 50, WidestText = 100;

bool isMostlyLatin(std::string_view text) {
    const auto isForeign = [](char byte) { return static_cast<unsigned char>(byte) >= 0x80; };
    return std::ranges::count_if(text, isForeign) * 20 <= static_cast<long>(text.size());
}

// The ideographic space in UTF-8, GBK and BIG5.
bool beginsWithWideSpace(std::string_view text) {
    return text.starts_with("\xE3\x80\x80") || text.starts_with("\xA1\xA1") || text.starts_with("\xA1\x40");
}

// Chinese full stops, exclamation and question marks, in the same encodings.
bool endsWithStop(std::string_view text) {
    constexpr std::string_view marks[] = {"。",       "！",       "？",       "\xA1\xA3", "\xA3\xA1",
                                          "\xA3\xBF", "\xA1\x43", "\xA1\x49", "\xA1\x48"};
    return std::ranges::any_of(marks, [=](std::string_view mark) { return text.ends_with(mark); });
}

}

WrappedText::WrappedText(std::string_view all) : content(all) {
    const std::string_view sample = all.substr(0, Sample);
    if (std::ranges::count(sample, '\0') * 20 > static_cast<long>(sample.size())) return; // UTF-16
    isLatin = isMostlyLatin(sample.substr(0, 1024)) && isMostlyLatin(sample);
    isUtf8 = isSoundUtf8(sample.substr(0, sample.substr(0, 4096).rfind('\n')));
    struct Pair {
        size_t length;
        Line next;
    };
    std::vector<Pair> pairs;
    std::vector<size_t> lengths;
    size_t paragraphs = 0, indented = 0, longLines = 0, before = 0, alone = 0;
    bool wasWhole = false;
    for (size_t start = 0; start < sample.size();) {
        const Line line = lineAt(start);
        start = line.end + 1;
        if (line.length == 0) continue;
        if (!isLatin && line.length > WidestText && ++longLines == 3) return; // most Chinese files end here
        if (line.beginsParagraph) {
            ++paragraphs;
            indented += line.isIndented;
        } else {
            pairs.push_back({before, line});
            lengths.push_back(before);
            alone += wasWhole || line.beginsWithNumber;
        }
        before = line.length;
        wasWhole = line.endsSentence;
    }
    constexpr size_t fewest = 5;
    if (pairs.size() < fewest) return;
    // A few lines may be longer.
    const auto usual = lengths.begin() + static_cast<long>(lengths.size() * 9 / 10);
    std::ranges::nth_element(lengths, usual);
    width = *usual;
    const auto full = static_cast<size_t>(
        std::ranges::count_if(pairs, [this](const Pair& pair) { return isFull(pair.length, pair.next); }));
    const size_t others = pairs.size() - full;
    const auto small = std::ranges::count_if(pairs, [](const Pair& pair) { return pair.next.beginsSmall; });
    // Lines of verse begin with capitals, or end a sentence if they are Chinese; those of lists begin with a
    // number. Chinese lines that nothing parts may all be of one length.
    const bool isProse = isLatin ? small * 2 > static_cast<long>(pairs.size())
                                 : indented * 30 > pairs.size() && alone * 2 < pairs.size();
    const bool isWrapped =
        width >= NarrowestText && width <= WidestText && full >= 4 * others && paragraphs > others && isProse;
    if (!isWrapped) width = 0;
}

WrappedText::Line WrappedText::lineAt(size_t start) const {
    Line line;
    line.end = std::min(content.find_first_of("\n\r", start), content.size());
    const std::string_view text = content.substr(start, line.end - start);
    const std::string_view words = trimWhiteSpace(text);
    line.length = isLatin ? words.size() : columnsOf(text.substr(0, text.find_last_not_of(" \t") + 1));
    line.firstWord = std::min(words.find(' '), words.size());
    line.beginsSmall = !words.empty() && words.front() >= 'a' && words.front() <= 'z';
    line.beginsWithNumber = !words.empty() && words.front() >= '0' && words.front() <= '9';
    line.endsSentence = endsWithStop(words);
    line.isIndented = words.data() != text.data() || beginsWithWideSpace(text);
    line.beginsParagraph = !followsLine(start) || line.isIndented;
    return line;
}

// Whether nothing but one line's end parts it from the words before. Looks no further back than it must: a
// file may be all blank lines.
bool WrappedText::followsLine(size_t start) const {
    size_t feeds = 0, returns = 0;
    for (size_t i = start; i > 0 && feeds < 2 && returns < 2; --i) {
        const char before = content[i - 1];
        feeds += before == '\n';
        returns += before == '\r';
        if (std::string_view(" \t\r\n").find(before) == std::string_view::npos)
            return std::max(feeds, returns) == 1;
    }
    return false;
}

// Of letters one, of Chinese characters two; in GBK and BIG5 as many as bytes.
size_t WrappedText::columnsOf(std::string_view text) const {
    if (!isUtf8) return text.size();
    const auto begins = [](char byte, int from) {
        return (byte & 0xC0) != 0x80 && static_cast<unsigned char>(byte) >= from;
    };
    return static_cast<size_t>(std::ranges::count_if(text, [&](char byte) { return begins(byte, 0); }) +
                               std::ranges::count_if(text, [&](char byte) { return begins(byte, 0xE0); }));
}

// The next line's first word had no room in it. Some leave a little more. Chinese lines break before any
// character, but for marks that go over to the next line with it.
bool WrappedText::isFull(size_t length, const Line& next) const {
    if (!isLatin) return length + 4 >= width;
    return (length + 1 + next.firstWord) * 20 >= width * 17;
}

bool WrappedText::goesOn(size_t lengthBefore, size_t start) const {
    if (width == 0) return false;
    const Line line = lineAt(start);
    if (line.beginsParagraph) return false;
    return isFull(isLatin ? lengthBefore : lineAt(startOfLineBefore(start)).length, line);
}

size_t WrappedText::startOfLineBefore(size_t start) const {
    const std::string_view before = content.substr(0, start);
    const size_t last = before.find_last_not_of("\r\n");
    return last == before.npos ? 0 : before.find_last_of("\r\n", last) + 1;
}

}
