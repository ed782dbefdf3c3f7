#pragma once

#include <string>
#include <string_view>

namespace engine {

/// An XML document's text in UTF-8, whatever encoding it has by its byte-order mark or by its own words.
/// Leaves out what stands before the first tag. `storage` holds the text when it had to be converted.
std::string_view documentAsUtf8(std::string_view document, std::string& storage);

}
