/*
 * Builds attribute records and looks values up in them. The `all` list stays sorted by name, so
 * that a lookup is a binary search. A change makes a new record, and labels that share the old one
 * keep what they had.
 */
#include "engine/model/TagAttributes.h"

#include <algorithm>

namespace engine {

SharedAttributes TagAttributes::withClass(std::string className) {
    auto attributes = std::make_shared<TagAttributes>();
    attributes->className = std::move(className);
    return attributes;
}

SharedAttributes TagAttributes::withTagName(std::string tagName) {
    auto attributes = std::make_shared<TagAttributes>();
    attributes->tagName = std::move(tagName);
    return attributes;
}

std::shared_ptr<TagAttributes> TagAttributes::with(std::string_view name, std::string_view value) const {
    auto changed = std::make_shared<TagAttributes>(*this);
    std::erase_if(changed->all, [&](const auto& attribute) { return attribute.first == name; });
    const std::pair<std::string, std::string> added(name, value);
    // The erase above took out any entry of that name, so the insertion at its sorted place keeps
    // names both ascending and single, as find needs.
    changed->all.insert(std::ranges::upper_bound(changed->all, added), added);
    return changed;
}

const std::string* TagAttributes::find(std::string_view name) const {
    auto found = std::ranges::lower_bound(all, name, {}, &std::pair<std::string, std::string>::first);
    return found != all.end() && found->first == name ? &found->second : nullptr;
}

}
