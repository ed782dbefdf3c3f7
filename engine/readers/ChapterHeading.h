#pragma once

#include <string_view>

namespace engine {

// What a line of a plain text book heads, the smaller first.
enum class HeadingKind { None, Section, Chapter, Volume };

// By the look of the line, which comes with its blanks: "第一章 …", "Chapter 7: …", "3 …", "楔子".
HeadingKind findHeadingKind(std::u16string_view line);

inline bool isChapterHeading(std::u16string_view line) { return findHeadingKind(line) != HeadingKind::None; }

}
