#pragma once

#include "engine/readers/BaseReader.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

// Opens one chapter; null when it can't be read.
using OpenChapter = std::function<std::unique_ptr<engine::BaseReader>()>;

// The chapters of an EPUB book or a plain text file, in reading order; none when it can't be opened.
std::vector<OpenChapter> openBook(const std::string& path, const std::string& styleSheet);
