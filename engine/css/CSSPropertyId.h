#pragma once

#include <cstdint>
#include <string_view>

namespace engine {

enum class CSSPropertyId : int32_t {
    None,
#define PROPERTY(id, ...) id,
#define INHERITED PROPERTY
#define APPLIED PROPERTY
#define SHORTHAND PROPERTY
#include "engine/css/CSSProperties.inc"
    Count
};

// None for a name that the engine doesn't know. Its case makes no difference.
CSSPropertyId cssPropertyId(std::string_view name);

}
