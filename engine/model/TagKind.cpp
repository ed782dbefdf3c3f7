/*
 * Turns tag names into kinds and back with one table, in which a name's position is the value of
 * its TagKind. The table's indices are sorted by name and divided by first letter at compile time,
 * so that getTagKind looks only through names with the same initial. A new kind therefore needs
 * its name at the same position in the table.
 */
#include "engine/model/TagKind.h"

#include <algorithm>
#include <array>
#include <cstddef>

namespace engine {

namespace {

// clang-format off
constexpr std::array<std::string_view, 81> names = {
    "body", "h1", "h2", "h3", "h4", "h5", "h6", "ul", "ol", "li", "p", "hr", "blockquote", "address", "pre",
    "dl", "dt", "dd", "table", "th", "tr", "td", "caption", "thead", "tbody", "tfoot", "form", "svg", "div",
    "br", "a", "span", "img", "label_text",
    "cite", "code", "dfn", "em", "kbd", "samp", "strong", "var", "b", "big", "i", "u", "small", "sub", "sup",
    "tt", "del", "ins", "audio", "video", "ruby", "rt", "rp", "font", "input", "label",
    "rect", "circle", "ellipse", "line", "polyline", "polygon", "path", "svg:image",
    "section", "article", "header", "footer", "aside", "nav", "main", "figure", "figcaption",
    "center", "details", "summary", "q",
};
// clang-format on

using Order = std::array<uint8_t, names.size()>;

constexpr Order kindsByName = [] {
    Order kinds{};
    for (size_t i = 0; i < kinds.size(); ++i)
        kinds[i] = static_cast<uint8_t>(i);
    std::ranges::sort(kinds, {}, [](uint8_t kind) { return names[kind]; });
    return kinds;
}();

/// Where in that order the names of each letter begin, and where the last ones end.
constexpr std::array<const uint8_t*, 27> startsByLetter = [] {
    std::array<const uint8_t*, 27> starts{};
    // The 27th start is searched with the character after 'z', which no name reaches, so it is the
    // end of the order and closes the range of 'z'. A letter without names gets two equal starts,
    // an empty range.
    for (size_t i = 0; i < starts.size(); ++i)
        starts[i] = std::ranges::lower_bound(kindsByName, static_cast<char>('a' + i), {},
                                             [](uint8_t kind) { return names[kind].front(); });
    return starts;
}();

}

TagKind getTagKind(std::string_view name) {
    // Keeps the letter within 0 to 25 for the indexing below.
    if (name.empty() || name.front() < 'a' || name.front() > 'z') return TagKind::LabelText;
    const auto letter = static_cast<size_t>(name.front() - 'a');
    const uint8_t* end = startsByLetter[letter + 1];
    // For "pre" the letter is 15, and the scan passes "p", "path", "polygon" and "polyline" before
    // it matches.
    const uint8_t* found =
        std::ranges::find(startsByLetter[letter], end, name, [](uint8_t kind) { return names[kind]; });
    return found == end ? TagKind::LabelText : static_cast<TagKind>(*found);
}

std::string_view getTagName(TagKind kind) { return names[static_cast<size_t>(kind)]; }

bool isInlineStyleTag(TagKind kind) {
    switch (kind) {
    case TagKind::Span:
    case TagKind::Ruby:
    case TagKind::Rp:
    case TagKind::Font:
    case TagKind::Input:
    case TagKind::Label:
        return true;
    default:
        // Audio directly follows Ins, so the range takes it in and stops before Video.
        return kind >= TagKind::Cite && kind <= TagKind::Audio;
    }
}

}
