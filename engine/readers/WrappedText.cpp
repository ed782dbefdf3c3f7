#include "engine/readers/WrappedText.h"

#include "engine/text/Strings.h"

#include <algorithm>
#include <vector>

namespace engine {

namespace {

constexpr size_t Sample = 1 << 16;
constexpr size_t NarrowestText = 50, WidestText = 100;

bool isLatin(std::string_view text) {
    const auto isForeign = [](char byte) { return byte == 0 || static_cast<unsigned char>(byte) >= 0x80; };
    return std::ranges::count_if(text, isForeign) * 20 <= static_cast<long>(text.size());
}

}

WrappedText::WrappedText(std::string_view all) : content(all) {
    const std::string_view sample = all.substr(0, Sample);
    if (!isLatin(sample.substr(0, 1024)) || !isLatin(sample)) return;
    struct Pair {
        size_t length;
        Line next;
    };
    std::vector<Pair> pairs;
    std::vector<size_t> lengths;
    size_t paragraphs = 0, before = 0;
    for (size_t start = 0; start < sample.size();) {
        const Line line = lineAt(start);
        start = line.end + 1;
        if (line.length == 0) continue;
        if (line.beginsParagraph) {
            ++paragraphs;
        } else {
            pairs.push_back({before, line});
            lengths.push_back(before);
        }
        before = line.length;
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
    const bool isProse = small * 2 > static_cast<long>(pairs.size()); // lines of verse begin with capitals
    const bool isWrapped =
        width >= NarrowestText && width <= WidestText && full >= 4 * others && paragraphs > others && isProse;
    if (!isWrapped) width = 0;
}

WrappedText::Line WrappedText::lineAt(size_t start) const {
    Line line;
    line.end = std::min(content.find_first_of("\n\r", start), content.size());
    const std::string_view text = content.substr(start, line.end - start);
    const std::string_view words = trimWhiteSpace(text);
    line.length = words.size();
    line.firstWord = std::min(words.find(' '), words.size());
    line.beginsSmall = !words.empty() && words.front() >= 'a' && words.front() <= 'z';
    const size_t lastBefore = content.substr(0, start).find_last_not_of(" \t\r\n");
    const std::string_view between =
        lastBefore == content.npos ? "" : content.substr(lastBefore + 1, start - lastBefore - 1);
    const long breaks = std::max(std::ranges::count(between, '\n'), std::ranges::count(between, '\r'));
    line.beginsParagraph = breaks != 1 || words.data() != text.data();
    return line;
}

// The next line's first word had no room in it. Some leave a little more.
bool WrappedText::isFull(size_t length, const Line& next) const {
    return (length + 1 + next.firstWord) * 20 >= width * 17;
}

bool WrappedText::goesOn(size_t lengthBefore, size_t start) const {
    if (width == 0) return false;
    const Line line = lineAt(start);
    return !line.beginsParagraph && isFull(lengthBefore, line);
}

}
