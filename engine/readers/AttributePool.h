#pragma once

#include "engine/model/TagAttributes.h"

#include <string>
#include <string_view>
#include <unordered_map>

namespace engine {

// The attributes of one document's tags: equal ones give the same record.
class AttributePool {
public:
    // Names and values in turn, up to a null name. Of a name that comes twice the first value counts.
    // The name is that of a tag whose label has a kind of another name.
    SharedAttributes get(const char** attributes, std::string_view tagName = {});

private:
    std::unordered_map<std::string, SharedAttributes> records;
    std::string key;
};

}
