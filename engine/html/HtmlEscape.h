#pragma once

#include <string>
#include <string_view>

namespace engine {

// For an attribute's value in double quotes.
std::string escapeHtmlAttribute(std::string_view text);

// As a CSS text in single quotes that ends where it should, in an attribute or a style element.
std::string quoteForCSS(std::string_view text);

}
