#include "engine/css/CSSPropertyId.h"

#include "engine/text/Strings.h"

#include <unordered_map>

namespace engine {

CSSPropertyId cssPropertyId(std::string_view name) {
    static const std::unordered_map<std::string_view, CSSPropertyId> ids = {
#define PROPERTY(id, name, ...) {name, CSSPropertyId::id},
#define INHERITED PROPERTY
#define APPLIED PROPERTY
#define SHORTHAND PROPERTY
#include "engine/css/CSSProperties.inc"
    };
    const auto found = ids.find(toLowerCase(name));
    return found == ids.end() ? CSSPropertyId::None : found->second;
}

}
