// How a LineFiller places what runs from right to left, as Hebrew and Arabic do. The line is filled and
// aligned as any other; then it is turned as a whole, and what runs the other way in it once more.

#include "engine/layout/LineFiller.h"

#include <algorithm>
#include <string>

#include <unicode/ubidi.h>

namespace engine {

namespace {

// How often each element is turned. One unit stands for each, and one for a space that has no element.
std::vector<UBiDiLevel> findLevels(const InlineText& text, int first, int end) {
    constexpr char16_t object = 0xFFFC;
    std::u16string units;
    std::vector<size_t> unitOf;
    for (int i = first; i < end; ++i) {
        if (i > first && text[i].followsSpace) units += u' ';
        unitOf.push_back(units.size());
        const char32_t character = text.character(i);
        units += text[i].isText() && character <= 0xFFFF ? static_cast<char16_t>(character) : object;
    }
    std::vector<UBiDiLevel> levels(unitOf.size(), text.startsAtRight() ? 1 : 0);
    UErrorCode error = U_ZERO_ERROR;
    UBiDi* order = ubidi_open();
    ubidi_setPara(order, units.data(), static_cast<int32_t>(units.size()), levels.front(), nullptr, &error);
    if (const UBiDiLevel* found = ubidi_getLevels(order, &error); U_SUCCESS(error))
        std::ranges::transform(unitOf, levels.begin(), [&](size_t unit) { return found[unit]; });
    ubidi_close(order);
    return levels;
}

}

void LineFiller::orderByDirection() {
    const std::vector<UBiDiLevel> levels = findLevels(text, first, line.next);
    const auto levelOf = [&](int index) { return levels[static_cast<size_t>(index - first)]; };
    const UBiDiLevel highest = *std::ranges::max_element(levels);
    line.hasTurned = highest > 0;
    for (UBiDiLevel level = 1; level <= highest; ++level) {
        for (int start = first, end = first; start < line.next; start = end + 1) {
            for (end = start; end < line.next && levelOf(end) >= level; ++end) {
            }
            if (end == start) continue;
            Rect part = text.place(start);
            for (int i = start; i < end; ++i)
                part = united(part, text.place(i));
            if (level == 1 && text.startsAtRight()) part = area;
            for (int i = start; i < end; ++i) {
                Rect& place = text.place(i);
                place = {part.left + part.right - place.right, place.top, part.left + part.right - place.left,
                         place.bottom};
            }
        }
    }
    if (text.startsAtRight())
        line.rect = {area.left + area.right - line.rect.right, line.rect.top,
                     area.left + area.right - line.rect.left, line.rect.bottom};
}

}
