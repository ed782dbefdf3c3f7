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

const std::string* TagAttributes::find(std::string_view name) const {
    auto found = std::ranges::lower_bound(all, name, {}, &std::pair<std::string, std::string>::first);
    return found != all.end() && found->first == name ? &found->second : nullptr;
}

}
