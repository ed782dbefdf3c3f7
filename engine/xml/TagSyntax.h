#pragma once

#include <cstddef>
#include <span>
#include <string_view>

/// How tags are written.
namespace engine {

/// Up to a blank or the end of the tag.
std::string_view nameAt(std::string_view text);

/// Whether the name, in any case, is one of these in lower case.
bool isOneOf(std::span<const std::string_view> names, std::string_view name);

/// In HTML a name is made of ASCII letters, digits and few other characters. Anything else in angle brackets
/// is text, such as "<注>" or an e-mail address.
bool isHtmlName(std::string_view name);

/// Where the tag that begins the text ends, behind its ">"; one in quotes does not count.
std::size_t findTagEnd(std::string_view text);

/// HTML's elements without an end.
bool isVoidElement(std::string_view name);

}
