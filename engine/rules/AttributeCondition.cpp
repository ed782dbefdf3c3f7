/*
 * Splits a selector's bracketed condition once, in the constructor, into a name, a value and one
 * character for the way to compare. After that isMetBy looks the name up through isFound and turns
 * the answer round if there was a "!".
 */
#include "engine/rules/AttributeCondition.h"

#include "engine/model/TagAttributes.h"
#include "engine/text/Strings.h"

#include <algorithm>

namespace engine {

AttributeCondition::AttributeCondition(std::string_view text) : isNegated(text.starts_with('!')) {
    if (isNegated) text.remove_prefix(1);
    const size_t equals = std::min(text.find('='), text.size());
    std::string_view written = text.substr(0, equals);
    if (equals < text.size()) {
        kind = '=';
        value = trimChar(trimChar(trimWhiteSpace(text.substr(equals + 1)), '"'), '\'');
        if (!written.empty() && std::string_view("~|^$*").find(written.back()) != std::string_view::npos) {
            kind = written.back();
            written.remove_suffix(1);
        }
    }
    // Both "epub|type" and "epub\:type" end up as "epub:type", the form in which the name is
    // looked up.
    name = replaceAll(replaceAll(trimWhiteSpace(written), "|", ":"), "\\:", ":");
}

bool AttributeCondition::isMetBy(const TagAttributes& attributes) const {
    return isFound(attributes) != isNegated;
}

bool AttributeCondition::isFound(const TagAttributes& attributes) const {
    const std::string* found = attributes.find(name);
    if (!found || kind == 0) return found;
    if (kind == '=') return *found == value;
    // Without this an empty value would meet "^", "$" and "*" whatever the attribute holds.
    if (value.empty()) return false;
    if (kind == '^') return found->starts_with(value);
    if (kind == '$') return found->ends_with(value);
    if (kind == '*') return found->find(value) != found->npos;
    if (kind == '|') return *found == value || found->starts_with(value + '-');
    // Only "~" is left here: "toc" is found in "main toc" but not in "toc2".
    const auto words = splitString(*found, " ");
    return std::ranges::find(words, value) != words.end();
}

}
