#pragma once

#include "engine/readers/CEBookParams.h"

#include <string>
#include <vector>

// The chapters of an EPUB book or a plain text file, in reading order; none when it can't be opened.
std::vector<engine::CEBookParams> openBook(const std::string& path);
