/*
 * Counts the ids, classes and tags that a selector key names, so that two rules can be compared
 * member by member in the order that RuleStrength declares.
 */
#include "engine/rules/RuleStrength.h"

#include <algorithm>

namespace engine {

RuleStrength RuleStrength::of(std::string_view selectorKey, const CSSRule& rule) {
    RuleStrength strength;
    strength.isOfBook = rule.isOfBook;
    strength.place = rule.place;
    strength.isAlternate = selectorKey.starts_with(alternateMark);
    if (strength.isAlternate) selectorKey.remove_prefix(alternateMark.size());
    const auto isOneOf = [](std::string_view marks, char c) { return marks.find(c) != marks.npos; };
    bool startsPart = true;
    for (size_t i = 0; i < selectorKey.size(); ++i) {
        const char c = selectorKey[i];
        const bool isCombinator = isOneOf("@>+~", c);
        strength.ids += c == '#';
        strength.classes += isOneOf(".[:", c);
        // A tag can stand only at the start of a part: "div.note@p" counts two tags and one class.
        strength.tags += startsPart && !isCombinator && !isOneOf("#.[:*", c);
        startsPart = isCombinator;
        // Jumps to the closing bracket, so marks inside a condition don't count; without one the
        // loop ends.
        if (c == '[' || c == '(') i = std::min(selectorKey.find(c == '[' ? ']' : ')', i), selectorKey.size());
    }
    return strength;
}

}
