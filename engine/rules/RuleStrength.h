#pragma once

#include "engine/css/CSSStyleSheet.h"

#include <compare>
#include <string_view>

namespace engine {

// Rules with this mark hold for the alternate style alone.
constexpr std::string_view alternateMark = "-zq-pad-";

// Of the rules that declare a property for a label the strongest one wins.
struct RuleStrength {
    bool isOfBook = false;              // not only the reader's
    int ids = 0, classes = 0, tags = 0; // that its selector names
    bool isAlternate = false;
    int place = 0;

    static RuleStrength of(std::string_view selectorKey, const CSSRule& rule);
    auto operator<=>(const RuleStrength&) const = default;
};

struct RankedRule {
    RuleStrength strength;
    const CSSDeclarationMap* declarations = nullptr;
};

}
