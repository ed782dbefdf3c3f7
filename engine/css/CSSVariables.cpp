/*
 * Replaces var() by plain text substitution, before any rule is parsed from the result. One pass
 * collects the declarations and a second fills in the references. Selectors play no part, so a
 * value declared in one rule serves the whole text, even above its declaration.
 */
#include "engine/css/CSSVariables.h"

#include "engine/text/Strings.h"

#include <algorithm>
#include <map>

namespace engine {

namespace {

using Variables = std::map<std::string_view, std::string>;

std::string replaceIn(std::string_view text, const Variables& known, int depth = 0) {
    constexpr std::string_view mark = "var(";
    constexpr int deepest = 10;
    std::string plain;
    for (size_t place; (place = text.find(mark)) != text.npos;) {
        plain.append(text.substr(0, place));
        text.remove_prefix(place + mark.size());
        size_t end = 0;
        // Brackets are counted so that "var(--ink, rgb(0,0,0))" ends at its own bracket; an
        // unclosed one ends with its declaration.
        for (int open = 1; end < text.size() && text[end] != ';' && text[end] != '}'; ++end) {
            open += text[end] == '(' ? 1 : text[end] == ')' ? -1 : 0;
            if (open == 0) break;
        }
        const std::string_view asked = text.substr(0, end);
        const size_t comma = asked.find(',');
        const auto value = known.find(trimWhiteSpace(asked.substr(0, comma)));
        if (value != known.end())
            plain.append(value->second);
        else if (comma != asked.npos && depth < deepest)
            plain.append(replaceIn(asked.substr(comma + 1), known, depth + 1));
        // A ";" or "}" that ended the search stays, as it still closes the declaration.
        text.remove_prefix(text.substr(end).starts_with(')') ? end + 1 : end);
    }
    return plain.append(text);
}

// A value may name variables that stand above it.
Variables findVariables(std::string_view text) {
    constexpr size_t longest = 200; // they may be made of each other
    Variables found;
    for (size_t place = text.find("--"); place != text.npos; place = text.find("--", place + 2)) {
        const size_t before = place == 0 ? text.npos : text.find_last_not_of(" \t\n\r", place - 1);
        // Only a name at the start of a declaration counts, not the one in "var(--ink)" or
        // ".box--wide".
        if (before != text.npos && text[before] != '{' && text[before] != ';') continue;
        const size_t colon = std::min(text.find_first_of(":;}", place), text.size());
        const size_t end = std::min(text.find_first_of(";}", colon), text.size());
        if (colon == end) continue;
        std::string value = replaceIn(trimWhiteSpace(text.substr(colon + 1, end - colon - 1)), found);
        // Without the limit, values that each name an earlier one twice would double in length
        // every time. try_emplace keeps the first declaration.
        if (value.size() <= longest)
            found.try_emplace(trimWhiteSpace(text.substr(place, colon - place)), std::move(value));
    }
    return found;
}

}

std::string withoutVariables(std::string text) {
    return text.find("var(") == text.npos ? text : replaceIn(text, findVariables(text));
}

}
