#pragma once

#include <string>
#include <string_view>

namespace engine {

struct TagAttributes;

// What a selector asks of a tag's attributes between brackets, such as [lang], [type="a"] or
// [epub|type~='toc']; with "!" before it, that this isn't so.
class AttributeCondition {
public:
    explicit AttributeCondition(std::string_view text);

    bool isMetBy(const TagAttributes& attributes) const;

private:
    bool isFound(const TagAttributes& attributes) const;

    bool isNegated;
    std::string name;
    std::string value;
    char kind = 0; // the character before "=", if there is any; 0 when the name is enough
};

}
