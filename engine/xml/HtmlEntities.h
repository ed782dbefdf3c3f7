#pragma once

#include <string_view>

namespace engine {

/// The character that HTML gives this name ("nbsp", "eacute"), or 0.
char32_t findHtmlEntity(std::string_view name);

}
