#pragma once

#include "engine/base/WorkLimit.h"
#include "engine/css/CSSStyleSheet.h"
#include "engine/rules/ChildConditions.h"
#include "engine/rules/RuleStrength.h"

#include <cstdint>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine {

// The selectors that can't be looked up by a key, such as "div.note p", "ul li a", ".a.b" or "p:first-child".
// They are matched part by part on the way down a document, so all that a label needs to know of those above
// it is which parts they leave to match.
class LongSelectors {
public:
    // The places of parts, in ascending order.
    using Places = std::vector<uint32_t>;

    struct Subject {
        std::string_view tag;
        std::string_view previousSibling;
        const std::vector<std::string>& classesOfPrevious;
        const std::vector<std::string>& classes;
        const std::vector<std::string>& ids;
        const std::vector<std::string>& attributes; // the conditions that they meet
        uint32_t childConditions;                   // likewise
    };

    // One bit for each part: whether all before it have matched above a label, where its combinator wants
    // them.
    using Open = std::vector<uint64_t>;

    // The sheet, if there is one, must live on. A copy that is made before any use shares what was read of
    // it.
    explicit LongSelectors(const CSSStyleSheet* sheet);

    // At the top, nothing is open. After too much work, nothing matches any more.
    Places match(const Subject& subject, const Open* open);
    // For the children of a label that has matched these parts. Equal ones are one.
    const Open* openBelow(const Places& matched, const Open* open);

    ChildConditions& getChildConditions() { return childConditions; }
    const ChildConditions& getChildConditions() const { return childConditions; }

    // Adds those that hold for a label.
    void addRules(const Places& matched, std::vector<RankedRule>& rules) const;

private:
    struct Part {
        std::string_view path; // the selector up to its end
        std::string_view tag;  // empty for any
        std::string_view previousSibling;
        std::vector<std::string_view> classesOfPrevious, classes, ids, attributes;
        bool isAny = false; // written with "*"
        uint32_t childConditions = 0;
        uint32_t earlierSibling = 0; // the one of them that "~" stands for
        char combinator = 0;         // towards the part before it; 0 for the first one
        Places next;                 // the parts that may follow it
        RankedRule rule;             // of a selector's last part

        bool hasPrevious() const {
            return !previousSibling.empty() || !classesOfPrevious.empty() || earlierSibling;
        }
    };
    struct Selector;

    static bool fits(const Part& part, const Subject& subject);

    struct Index {
        std::vector<Part> parts;
        std::unordered_map<std::string_view, Places> placesByName; // each part under one of its names
        Open descendants;                                          // the parts that stay open further down
    };

    ChildConditions childConditions;
    std::shared_ptr<const Index> index;
    std::set<Open> known;
    WorkLimit work;
};

}
