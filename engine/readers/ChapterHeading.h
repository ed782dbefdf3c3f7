#pragma once

#include <string_view>

namespace engine {

// Whether a line of a plain text book looks like the heading of a chapter: "第一章 …", "Chapter 7: …", "3 …".
// The line comes with its blanks.
bool isChapterHeading(std::u16string_view line);

}
