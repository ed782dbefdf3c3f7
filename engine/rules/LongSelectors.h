#pragma once

#include "engine/css/CSSStyleSheet.h"

#include <cstdint>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine {

// The selectors that can't be looked up by a key, such as "div.note p", "ul li a" or ".a.b". They are matched
// part by part on the way down a document, so all that a label needs to know of those above it is which parts
// they have matched.
class LongSelectors {
public:
    // The places of parts, in ascending order.
    using Places = std::vector<uint32_t>;

    struct Subject {
        std::string_view tag;
        std::string_view previousSibling;
        const std::vector<std::string>& classes;
        const std::vector<std::string>& ids;
    };

    // What stands above a label has matched these.
    struct Context {
        Places byParent, byAny;
        auto operator<=>(const Context&) const = default;
    };

    // The sheet, if there is one, must live on.
    explicit LongSelectors(const CSSStyleSheet* sheet);

    // At the top, there is no context.
    Places match(const Subject& subject, const Context* above) const;
    // For the children of a label that has matched these parts. Equal contexts are one.
    const Context* contextBelow(const Places& matched, const Context* above);

    enum class Rank { Tags, ClassesAndIds };
    // Adds the rules of that rank that hold for a label, the weaker ones first.
    void addRules(const Places& matched, Rank rank, std::vector<const CSSDeclarationMap*>& rules) const;

private:
    struct Part {
        std::string_view tag; // empty for any
        std::string_view previousSibling;
        std::vector<std::string_view> classes, ids;
        char combinator = 0;                             // towards the part before it; 0 for the first one
        const CSSDeclarationMap* declarations = nullptr; // of a selector's last part
        Rank rank = Rank::Tags;
    };
    struct Selector;

    static bool fits(const Part& part, const Subject& subject);

    std::vector<Part> parts;
    std::unordered_map<std::string_view, Places> placesByName; // each part under one of its names
    std::set<Context> contexts;
};

}
