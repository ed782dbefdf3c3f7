/*
 * Finds names, the ends of tags and the start of the body in HTML that may have stray quotes and
 * any mix of capitals. The functions keep no state between calls; what they return are answers,
 * offsets or views into the caller's text.
 */
#include "engine/xml/TagSyntax.h"

#include "engine/text/ByteSet.h"

namespace engine {

namespace {

constexpr ByteSet tagNameEnds(" \t\r\n/>");
constexpr ByteSet nameParts("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ_:0123456789-.");
constexpr ByteSet laterParts("0123456789-.");
constexpr ByteSet tagMarks("\"'>");
constexpr NameSet voidElements({"hr", "br", "basefont", "base", "col", "embed", "frame", "area", "img",
                                "input", "keygen", "link", "meta", "param", "source", "track", "wbr"});

// Any other quote is one too many, as in `lang="en"" title="a"`.
bool opensValue(std::string_view text, std::size_t quote) {
    // Blanks may stand between the "=" and the quote, as in `a = "x"`.
    while (quote > 0 && xmlSpaces.contains(text[quote - 1]))
        --quote;
    return quote > 0 && text[quote - 1] == '=';
}

}

std::string_view nameAt(std::string_view text) { return text.substr(0, tagNameEnds.findFirstOf(text)); }

bool isHtmlName(std::string_view name) {
    return !name.empty() && !laterParts.contains(name.front()) && nameParts.findFirstNotOf(name) == name.npos;
}

std::size_t findTagEnd(std::string_view text) {
    std::size_t mark = 0;
    // In `<a title="x>y">` the quote at 9 opens a value that closes at 13, so the ">" at 11 is
    // passed over and the result is 15.
    while ((mark = tagMarks.findFirstOf(text, mark)) != text.npos) {
        if (text[mark] == '>') return mark + 1;
        if (!opensValue(text, mark)) {
            ++mark;
            continue;
        }
        const std::size_t value = mark + 1;
        // In `<a href="x>text</a><b c="y">` the next quote is the one behind "c=". A "</" follows
        // the first ">" between the two, so the tag ends there, at 11.
        const std::size_t close = std::min(text.find(text[mark], value), text.size());
        const std::string_view quoted = text.substr(value, close - value);
        const std::size_t end = quoted.find('>');
        const bool isClosed = close < text.size();
        // Whole tags in quotes: the quote was never closed, and this is the page's text.
        if (end != quoted.npos && (!isClosed || quoted.find("</", end) != quoted.npos))
            return value + end + 1;
        // Without a closing quote or a ">", mark is now the text's end, and the whole text counts
        // as the tag.
        mark = close + isClosed;
    }
    return text.size();
}

std::size_t findBodyTag(std::string_view page) {
    constexpr std::pair<std::string_view, std::string_view> hidden[] = {
        {"<!--", "-->"}, {"<script", "</script"}, {"<style", "</style"}};
    for (std::size_t at = page.find('<'); at != page.npos; at = page.find('<', at + 1)) {
        const std::string_view rest = page.substr(at);
        const bool mayBeBody = startsWithIgnoreCase(rest, "<body"); // or a "<bodymatter>"
        if (mayBeBody && equalsIgnoreCase(nameAt(rest.substr(1)), "body")) return at;
        const auto* part = std::ranges::find_if(
            hidden, [&](const auto& tags) { return startsWithIgnoreCase(rest, tags.first); });
        if (part == std::end(hidden)) continue;
        const std::size_t tagEnd = std::min(page.find('>', at), page.size());
        // `<script src="a"/>` has no end tag to look for, so only the tag itself is passed over.
        const bool isWhole = rest[1] != '!' && page[tagEnd - 1] == '/';
        const std::size_t end = isWhole ? tagEnd : page.find(part->second, at);
        // If the hidden part has no end, at stays where it is and the search goes on right behind
        // its "<", so a later body is still found.
        if (end != page.npos) at = std::min(end, page.size() - 1);
    }
    return page.npos;
}

bool isVoidElement(std::string_view name) { return voidElements.contains(name); }

bool isScript(std::string_view name) {
    return equalsIgnoreCase(name, "script") || equalsIgnoreCase(name, "style");
}

}
