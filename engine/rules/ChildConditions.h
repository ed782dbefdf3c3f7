#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine {

class BaseLabel;

// What the selectors of a sheet ask of a label's place among its parent's children, such as ":first-child",
// ":last-child" and ":nth-child(2n+1)", or of those before it, as "h1 ~ p" does. Each different condition is
// one bit.
class ChildConditions {
public:
    // The bits of one selector's; nothing when there is anything else among them.
    std::optional<uint32_t> read(std::string_view text);
    // For a sibling with these somewhere before the label; 0 when there are too many conditions.
    uint32_t addEarlierSibling(std::string_view tag, const std::vector<std::string_view>& classes);
    uint32_t metBy(const BaseLabel& label);
    // Which child is the last one, or that of its tag, turns out only at the end of its parent.
    bool askForLast() const { return asksForLast; }

private:
    // The places step * n + first, n counting from 0; or the last place, the first or last one of its tag, or
    // one behind a sibling with that tag and all these classes.
    struct Condition {
        enum Kind { Place, Last, FirstOfTag, LastOfTag, BehindSibling } kind = Place;
        int step = 0;
        int first = 1;
        std::string tag;
        std::vector<std::string> classes;
        bool isNegated = false;

        bool operator==(const Condition&) const = default;
    };
    static std::optional<Condition> parse(std::string_view name);
    static bool isMet(const Condition& condition, const BaseLabel& label);
    uint32_t add(const Condition& condition);
    uint32_t metBehindSiblings(const BaseLabel& label);

    // Of a parent's first children, which conditions hold behind them.
    struct Passed {
        int count = 0;
        uint32_t bits = 0;
    };

    std::vector<Condition> conditions;
    bool asksForLast = false;
    uint32_t siblingBits = 0;
    std::unordered_map<const BaseLabel*, Passed> passed; // by parent
};

}
