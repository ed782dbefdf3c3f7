#include "engine/model/TagKind.h"

#include <algorithm>
#include <array>
#include <cstddef>

namespace engine {

namespace {

// clang-format off
constexpr std::array<std::string_view, 80> names = {
    "body", "h1", "h2", "h3", "h4", "h5", "h6", "ul", "ol", "li", "p", "hr", "blockquote", "address", "pre",
    "dl", "dt", "dd", "table", "th", "tr", "td", "caption", "thead", "tbody", "tfoot", "form", "svg", "div",
    "br", "a", "span", "img", "label_text",
    "cite", "code", "dfn", "em", "kbd", "samp", "strong", "var", "b", "big", "i", "u", "small", "sub", "sup",
    "tt", "del", "ins", "audio", "video", "ruby", "rt", "rp", "font", "input", "label",
    "rect", "circle", "ellipse", "line", "polyline", "polygon", "path", "svg:image",
    "section", "article", "header", "footer", "aside", "nav", "main", "figure", "figcaption",
    "center", "details", "summary",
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

}

TagKind getTagKind(std::string_view name) {
    auto nameOf = [](uint8_t kind) { return names[kind]; };
    constexpr size_t longest = std::ranges::max(names, {}, &std::string_view::size).size();
    if (name.size() > longest) return TagKind::LabelText;
    auto found = std::ranges::lower_bound(kindsByName, name, {}, nameOf);
    if (found == kindsByName.end() || names[*found] != name) return TagKind::LabelText;
    return static_cast<TagKind>(*found);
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
        return kind >= TagKind::Cite && kind <= TagKind::Audio;
    }
}

}
