#pragma once

#include "engine/layout/ImageFit.h"
#include "engine/layout/InlineText.h"
#include "engine/layout/LineTypes.h"

namespace engine {

// Where a paragraph begins in the area of its first line, whose first element is given: indented as its style
// says, unless it is a title or the like, and never so far that its text has no room.
float findParagraphStart(const InlineText& text, int first, const PageRoom& page, const LineRequest& request);

}
