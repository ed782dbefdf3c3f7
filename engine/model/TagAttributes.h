#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

// What a tag says about itself. Tags of a document that say the same share one record, so that comparing
// two labels' attributes is comparing two pointers.
struct TagAttributes {
    // For labels that no tag of a file made.
    static std::shared_ptr<const TagAttributes> withClass(std::string className);
    static std::shared_ptr<const TagAttributes> withTagName(std::string tagName);

    std::string className;
    std::string style;
    std::string id;
    std::string tagName; // for rules, where the label's kind has another: "mark"; empty for most
    // All attributes, these three included, in ascending order of their names; each name once.
    std::vector<std::pair<std::string, std::string>> all;

    // Null when the tag has no such attribute.
    const std::string* find(std::string_view name) const;
    // A copy that has the attribute, too.
    std::shared_ptr<TagAttributes> with(std::string_view name, std::string_view value = {}) const;
};

using SharedAttributes = std::shared_ptr<const TagAttributes>;

}
