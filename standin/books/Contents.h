#pragma once

#include "standin/core/World.h"

// The tables of contents.
namespace standin {
namespace Books {
constexpr qint64 heroes = 1960000004;    // 三侠五义: a running serial of 250 chapters; su has bought one
constexpr qint64 mountains = 1970000003; // 山海经: a running serial comic of 24 chapters
constexpr qint64 jingwei = 1900000049;   // 精卫填海: a comic in one EPUB; su has it
}

// Of a row of `books`.
QStringList chapterTitlesOf(const Row& book);

// A chapter's id tells its book, and its place there, counted from 1.
inline qint64 chapterIdOf(qint64 book, qint64 place) { return book * 1000 + place; }
inline qint64 bookOfChapter(qint64 chapterId) { return chapterId / 1000; }
inline qint64 placeOfChapter(qint64 chapterId) { return chapterId % 1000; }
bool isFreeChapter(const Row& serial, qint64 chapterId);
}
