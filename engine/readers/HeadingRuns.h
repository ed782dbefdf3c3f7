#pragma once

#include "engine/readers/ChapterHeading.h"

#include <vector>

namespace engine {

// Which of these lines of a file are headings: the sure ones, and the others where they are counted with
// their neighbours. Where most are written without a blank, a wrong number makes no difference.
std::vector<bool> findTrueHeadings(const std::vector<ChapterHeading>& lines);

}
