#include "engine/svg/SVGLetters.h"

#include "engine/model/BaseLabel.h"
#include "engine/model/TextElement.h"

#include <algorithm>
#include <span>
#include <string>
#include <string_view>

namespace engine {

namespace {

// Programs that write pages as drawings know glyphs: letters that their font joins have one place together.
// The number of those that have none of their own.
size_t findJoinedLetters(std::u32string_view text, std::span<const std::u32string_view> joined,
                         std::vector<bool>& isJoined) {
    isJoined.assign(text.size(), false);
    size_t count = 0;
    for (size_t i = 0; i < text.size(); ++i)
        for (const std::u32string_view letters : joined) {
            if (!text.substr(i).starts_with(letters)) continue;
            for (size_t more = letters.size() - 1; more > 0; --more, ++count)
                isJoined[++i] = true;
            break;
        }
    return count;
}

}

std::vector<std::optional<float>> spreadOverLetters(const BaseLabel& words, const ElementList& elements,
                                                    const std::vector<float>& lefts) {
    static constexpr std::u32string_view known[] = {U"Th", U"ffi", U"ffl", U"ff", U"fi", U"fl", U"fj"};
    static constexpr std::span<const std::u32string_view> all(known), capital = all.first(1),
                                                                      small = all.subspan(1);
    // At most three letters share a place. So texts inside texts cost no more than their places.
    const size_t enough = lefts.size() > 1 ? 3 * lefts.size() + 1 : 0;
    std::u32string text;
    for (int i = words.getStartIndex(); text.size() < enough && i <= words.getEndIndex(); ++i)
        if (const BaseElement* element = getElementAt(elements, i); element && element->isText())
            text += getCharacter(*element);
    // A space at the end has a place, but no element. Then only the room behind joined letters tells of them.
    std::vector<bool> isJoined;
    if (text.size() == lefts.size() && lefts.size() > 1 && findJoinedLetters(text, all, isJoined) > 0) {
        const float usual = (lefts.back() - lefts.front()) / static_cast<float>(lefts.size() - 1);
        for (size_t i = 1; i < text.size() && text.size() == lefts.size(); ++i)
            if (isJoined[i] && lefts[i] - lefts[i - 1] > 2 * usual) text += U' ';
    }

    isJoined.clear();
    for (const auto joined : {capital, small, all}) {
        if (text.size() <= lefts.size()) break;
        if (findJoinedLetters(text, joined, isJoined) == text.size() - lefts.size()) break;
        isJoined.clear();
    }
    std::vector<std::optional<float>> places;
    places.reserve(std::max(lefts.size(), text.size()));
    size_t letter = 0;
    for (const float left : lefts) {
        places.push_back(left);
        while (++letter < isJoined.size() && isJoined[letter])
            places.push_back({});
    }
    std::ranges::reverse(places);
    return places;
}

}
