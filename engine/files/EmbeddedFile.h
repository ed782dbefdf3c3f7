#pragma once

#include "engine/files/FileContent.h"

#include <string>
#include <string_view>

namespace engine {

/// Files that are written into a link, such as "data:image/png;base64,iVBO...". Each is kept under a short
/// path, by which it is read like any other.
bool isEmbeddedFile(std::string_view link);

/// The path; empty when the link is broken.
std::string keepEmbeddedFile(std::string_view link);

/// No content for the path of any other file.
FileContent findEmbeddedFile(std::string_view path);

void forgetEmbeddedFiles();

}
