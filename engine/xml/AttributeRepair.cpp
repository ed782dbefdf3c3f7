// The attributes of HTML pages, as strict parsers want them: each once, in lower case, with a value in
// quotes.
#include "engine/text/ByteSet.h"
#include "engine/text/Strings.h"
#include "engine/xml/MarkupRepair.h"
#include "engine/xml/TagSyntax.h"

#include <algorithm>

namespace engine {

namespace {

constexpr ByteSet nameEnds(" \t\r\n=/<>\"'");
constexpr ByteSet forbiddenInQuotes("<>");
// Bare values are put in double quotes, so a double quote in them must be escaped while a single
// one may stay.
constexpr ByteSet forbiddenBare("<>\"");
/// More in one tag are left out, or a tag of nothing else would take forever.
constexpr std::size_t mostAttributes = 500;

// Offsets count from the start of the text searched. The value's range leaves out its quotes,
// while `end` lies behind the closing one; without a value, only `name` and `end` are set.
struct Attribute {
    std::string_view name;
    std::size_t valueStart = 0;
    std::size_t valueEnd = 0;
    std::size_t end = 0;
    bool hasValue = false;
    bool isQuoted = false;
};

bool isCapital(char c) { return c >= 'A' && c <= 'Z'; }

/// `text` ends where the tag does.
Attribute attributeAt(std::string_view text, std::size_t start) {
    const auto limited = [&](std::size_t found) { return std::min(found, text.size()); };
    Attribute attribute;
    attribute.end = limited(nameEnds.findFirstOf(text, start));
    attribute.name = text.substr(start, attribute.end - start);

    // Spaces may stand on both sides of "=". If no "=" follows, `end` stays right behind the name.
    const std::size_t equals = xmlSpaces.findFirstNotOf(text, attribute.end);
    if (equals >= text.size() || text[equals] != '=') return attribute;
    attribute.hasValue = true;
    std::size_t value = limited(xmlSpaces.findFirstNotOf(text, equals + 1));
    // A quote that isn't closed within the tag counts as part of a bare value: alt="big cat gives
    // the value "big with its quote, and cat becomes an attribute of its own.
    const std::size_t close = value < text.size() && (text[value] == '"' || text[value] == '\'')
                                  ? text.find(text[value], value + 1)
                                  : text.npos;
    attribute.isQuoted = close != text.npos;
    attribute.valueStart = attribute.isQuoted ? value + 1 : value;
    attribute.valueEnd = attribute.isQuoted ? close : limited(xmlSpaces.findFirstOf(text, value));
    attribute.end = attribute.isQuoted ? close + 1 : attribute.valueEnd;
    return attribute;
}

}

// `end` is where the tag's attributes stop. The document is cut there before each search, so an
// open quote can't reach into the text behind the tag.
void MarkupRepair::readAttributes(std::size_t end) {
    attributeNames.clear();
    while (true) {
        const std::size_t before = position;
        position = std::min(xmlSpaces.findFirstNotOf(document, position), end);
        if (position == end) return;

        const Attribute attribute = attributeAt(document.substr(0, end), position);
        const auto isSame = [&](std::string_view name) { return equalsIgnoreCase(name, attribute.name); };
        // The first of several attributes with the same name stays, whatever their case: of href=x
        // HREF=y, the second is dropped.
        const bool isTooMuch =
            attributeNames.size() == mostAttributes || std::ranges::any_of(attributeNames, isSame);
        if (isTooMuch || !isHtmlName(attribute.name)) {
            // With an empty name, as at a stray quote, `end` can equal `position`; taking out at
            // least one character keeps the loop moving.
            replace(std::max<std::size_t>(attribute.end - position, 1), "");
            continue;
        }
        attributeNames.push_back(attribute.name);
        // No space was skipped, as between a="1" and b="2" written together, so one is put in.
        if (position == before) replace(0, " ");
        // In a drawing the name keeps its capitals, as case counts in SVG names such as viewBox.
        if (std::ranges::any_of(attribute.name, isCapital) && !isInDrawing())
            replace(attribute.name.size(), toLowerCase(attribute.name));
        if (!attribute.hasValue) {
            position = attribute.end;
            // An attribute without a value gets its own name as one: DISABLED becomes
            // disabled="disabled".
            replace(0, "=\"" + toLowerCase(attribute.name) + '"');
            continue;
        }
        position = attribute.valueStart;
        if (!attribute.isQuoted) replace(0, "\"");
        readValue(attribute.valueEnd, attribute.isQuoted);
        if (!attribute.isQuoted) replace(0, "\"");
        // Goes behind the closing quote, which readValue leaves unread because its range ends
        // before it.
        position = attribute.end;
    }
}

// Copies the value up to `end` and escapes what may not stand in it: a<b becomes a&lt;b. A quoted
// value keeps its own kind of quotes, so the double quotes in 'say "hi"' can stay.
void MarkupRepair::readValue(std::size_t end, bool isQuoted) {
    const ByteSet& forbidden = isQuoted ? forbiddenInQuotes : forbiddenBare;
    while (position < end) {
        readText(std::min(forbidden.findFirstOf(document.substr(0, end), position), end));
        if (position == end) return;
        const char mark = document[position];
        replace(1, mark == '<' ? "&lt;" : mark == '>' ? "&gt;" : "&quot;");
    }
}

}
