#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

namespace engine {

class BaseLabel;

// What the selectors of a sheet ask of a label's place among its parent's children, such as ":first-child",
// ":last-child" and ":nth-child(2n+1)". Each different condition is one bit.
class ChildConditions {
public:
    // The bits of one selector's; nothing when there is anything else among them.
    std::optional<uint32_t> read(std::string_view text);
    uint32_t metBy(const BaseLabel& label) const;
    // Which child is the last one turns out only at the end of its parent.
    bool askForLast() const { return asksForLast; }

private:
    // The places step * n + first, n counting from 0; or the last place, or the first one of its tag.
    struct Condition {
        enum Kind { Place, Last, FirstOfTag } kind = Place;
        int step = 0;
        int first = 1;

        bool operator==(const Condition&) const = default;
    };
    static std::optional<Condition> parse(std::string_view name);
    static bool isMet(const Condition& condition, const BaseLabel& label);

    std::vector<Condition> conditions;
    bool asksForLast = false;
};

}
