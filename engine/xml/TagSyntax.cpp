#include "engine/xml/TagSyntax.h"

#include "engine/text/ByteSet.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <array>

namespace engine {

std::string_view nameAt(std::string_view text) {
    constexpr ByteSet ends(" \t\r\n/>");
    return text.substr(0, ends.findFirstOf(text));
}

bool isOneOf(std::span<const std::string_view> names, std::string_view name) {
    return std::ranges::any_of(names, [&](std::string_view known) {
        return name.size() == known.size() && (name[0] | 0x20) == known[0] && equalsIgnoreCase(name, known);
    });
}

bool isHtmlName(std::string_view name) {
    auto isLetter = [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_' || c == ':';
    };
    auto isNamePart = [&](char c) { return isLetter(c) || (c >= '0' && c <= '9') || c == '-' || c == '.'; };
    return !name.empty() && isLetter(name.front()) && std::ranges::all_of(name, isNamePart);
}

std::size_t findTagEnd(std::string_view text) {
    char quote = 0;
    std::size_t firstInQuotes = 0; // a ">"
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (quote) {
            if (c == quote) quote = 0;
            if (c == '>' && !firstInQuotes) firstInQuotes = i + 1;
            // Whole tags in quotes: the quote was never closed, and this is the page's text.
            if (c == '<' && firstInQuotes && text.substr(i).starts_with("</")) return firstInQuotes;
        } else if (c == '"' || c == '\'') {
            quote = c;
            firstInQuotes = 0;
        } else if (c == '>') {
            return i + 1;
        }
    }
    return quote && firstInQuotes ? firstInQuotes : text.size();
}

bool isVoidElement(std::string_view name) {
    constexpr std::array<std::string_view, 17> names = {
        "hr",    "br",     "basefont", "base", "col",   "embed",  "frame", "area", "img",
        "input", "keygen", "link",     "meta", "param", "source", "track", "wbr"};
    return isOneOf(names, name);
}

}
